using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Zurazar;

namespace Velmor.Startup;

/// <summary>Signs the player in and loads what the game needs.</summary>
public partial class LoginFlow : Component
{
    /// <summary>The flow of the sign-in scene.</summary>
    public static LoginFlow? instance { get; private set; }

    /// <summary>The session token; kept for the next run in protected storage only.</summary>
    public static string mainJwt
    {
        get => ProtectedStorage.Get(PlayerData.saveUserJwt) ?? "";
        set
        {
            ProtectedStorage.Set(PlayerData.saveUserJwt, value);
            HttpClient.Token = value;
        }
    }

    /// <summary>The sign-in scene's own notice of a lost connection.</summary>
    public Node? lostConnectionObj { get; set; }

    protected override void OnCreated() => instance = this;
}
