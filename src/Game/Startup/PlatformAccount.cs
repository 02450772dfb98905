using System.Security.Cryptography;
using Velmor.Engine;
using Velmor.Engine.Scenes;

namespace Velmor.Startup;

/// <param name="Name">By which others know the player on the platform; empty where it has none for them.</param>
/// <param name="Code">A secret: not for the log.</param>
public sealed record PlatformProof(string Name, string Code);

/// <summary>The account that a player has with the platform the game runs on.</summary>
public interface IPlatformAccount
{
    /// <summary>Nothing when the player has no such account or keeps it to themselves.</summary>
    Task<PlatformProof?> Authenticate();
}

public static class PlatformAccount
{
    static PlatformAccount() => GameLoop.OnReset(() => Current = new ComputerAccount());

    public static IPlatformAccount Current { get; set; } = new ComputerAccount();

    /// <summary>On a computer the platform's account is that of the computer's user. What he calls himself there is nobody's business.</summary>
    private sealed class ComputerAccount : IPlatformAccount
    {
        private const string CodeKey = "platform_account";

        public Task<PlatformProof?> Authenticate()
        {
            string code = ProtectedStorage.Get(CodeKey) ?? "";
            if (code.Length == 0)
                ProtectedStorage.Set(CodeKey, code = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(32)));
            return Task.FromResult<PlatformProof?>(new("", code));
        }
    }
}
