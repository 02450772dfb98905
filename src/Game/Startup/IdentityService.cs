using System.Security.Cryptography;
using Velmor.Engine.Scenes;
using Velmor.Model;

namespace Velmor.Startup;

/// <summary>Tells who plays without asking for a name or password.</summary>
public interface IIdentityService
{
    /// <summary>A proof of identity for the game server, or nothing when the service is not there. A secret: not for the log.</summary>
    Task<string?> SignInAnonymously();
}

public static class IdentityService
{
    static IdentityService() => GameLoop.OnReset(() => Current = new DeviceIdentity());

    public static IIdentityService Current { get; set; } = new DeviceIdentity();

    /// <summary>Each installation is somebody: it proves that by a secret that it drew once.</summary>
    private sealed class DeviceIdentity : IIdentityService
    {
        public Task<string?> SignInAnonymously()
        {
            string secret = PlayerData.GetUserCode();
            if (secret == PlayerData.NoUserCode)
                PlayerData.SaveUserCode(secret = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(32)));
            return Task.FromResult<string?>(secret);
        }
    }
}
