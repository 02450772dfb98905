using System.Reflection;
using System.Security.Cryptography;
using Velmor.Startup;

namespace Velmor.Developer;

/// <summary>The program that provides the player's platform account. On a computer that is the game itself.</summary>
/// <param name="Code">Rises with each version.</param>
/// <param name="Signature">Tells whether it is what was published.</param>
internal sealed record PlatformPackage(int Code, string Name, string Signature)
{
    public static PlatformPackage Find()
    {
        var program = typeof(PlatformAccount).Assembly;
        var version = program.GetName().Version ?? new();
        string name = program.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion ?? version.ToString();
        // One file that holds everything has no place for each part.
        string file = program.Location.Length > 0 ? program.Location : Environment.ProcessPath!;
        using var content = File.OpenRead(file);
        return new((version.Major * 100 + version.Minor) * 100 + Math.Max(0, version.Build), name, Convert.ToHexString(SHA256.HashData(content)));
    }

    public string Describe() =>
        $"VersionBreCode: {Code}\nVersionBreName: {Name}\nsignature hash = {Signature}\nthreads: {TaskScheduler.Default.MaximumConcurrencyLevel}";
}
