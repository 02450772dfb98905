using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Xml.Linq;
using Microsoft.Build.Framework;

/// <summary>
/// A step of publishing: writes down under which licences the packages stand that leave with the game, as they say it
/// themselves. One that says nothing stops it. The build compiles this file by itself, for an older version of C#.
/// </summary>
public sealed class WriteLicences : Microsoft.Build.Utilities.Task
{
    private const string Line = "--------------------------------------------------------------------------------";

    /// <summary>Many packages of one house come with the same long text: which of them had it first.</summary>
    private readonly Dictionary<string, string> _told = new Dictionary<string, string>();

    /// <summary>The files, with the package that each of them comes from.</summary>
    [Required]
    public ITaskItem[] Shipped { get; set; }

    /// <summary>The folder of all packages.</summary>
    [Required]
    public string Packages { get; set; }

    /// <summary>The folder with the licences that packages only name, and with what some of them leave out.</summary>
    [Required]
    public string Texts { get; set; }

    [Required]
    public string Target { get; set; }

    public override bool Execute()
    {
        var named = new SortedSet<string>(StringComparer.Ordinal);
        // The game's own parts count as packages, too, but lie elsewhere.
        var packages = Shipped.Where(file => file.GetMetadata("FullPath").StartsWith(Packages, StringComparison.OrdinalIgnoreCase))
            .Select(file => (Id: file.GetMetadata("NuGetPackageId"), Version: file.GetMetadata("NuGetPackageVersion")))
            .Where(package => package.Id.Length > 0).Distinct().OrderBy(package => package.Id, StringComparer.OrdinalIgnoreCase);
        using (var target = new StreamWriter(Target))
        {
            target.WriteLine("This game contains the work of others, under the following licences. Those of its typefaces lie beside them, in \"fonts\".");
            foreach (var package in packages)
                Describe(package.Id, package.Version, target, named);
            foreach (string name in named)
                target.WriteLine($"{Line}\n{name}\n\n{File.ReadAllText(TextOf(name))}");
        }
        return !Log.HasLoggedErrors;
    }

    private void Describe(string id, string version, TextWriter target, ISet<string> named)
    {
        string folder = Path.Combine(Packages, id.ToLowerInvariant(), version.ToLowerInvariant());
        // Given the path, it would take that for an address.
        var about = XDocument.Parse(File.ReadAllText(Directory.GetFiles(folder, "*.nuspec").Single())).Descendants()
            .ToLookup(part => part.Name.LocalName, part => part.Value);
        string name = about["license"].FirstOrDefault() ?? "";
        string[] files = Directory.GetFiles(folder).Where(IsLicence).OrderBy(file => file, StringComparer.Ordinal).ToArray();
        bool isNamed = File.Exists(TextOf(name));
        if (!isNamed && files.Length == 0)
            Log.LogError($"{id} {version} leaves with the game, but nothing tells under which licence (\"{name}\"). Its text belongs into {TextOf(name)}.");
        if (isNamed)
            named.Add(name);

        target.WriteLine($"{Line}\n{id} {version}{(isNamed ? $": {name}" : "")}\n{about["copyright"].Concat(about["authors"]).First()}\n");
        foreach (string file in files.Append(TextOf(id)).Where(File.Exists))
        {
            string text = File.ReadAllText(file).Replace("\r", "").Trim('\n');
            bool isKnown = _told.TryGetValue(text, out string first);
            target.WriteLine(isKnown ? $"({Path.GetFileName(file)} is that of {first}.)\n" : text + "\n");
            if (!isKnown)
                _told.Add(text, id);
        }
    }

    private string TextOf(string name) => Path.Combine(Texts, name + ".txt");

    private static bool IsLicence(string file)
    {
        string name = Path.GetFileName(file).ToUpperInvariant();
        return name.StartsWith("LICEN", StringComparison.Ordinal) || name.Contains("NOTICE");
    }
}
