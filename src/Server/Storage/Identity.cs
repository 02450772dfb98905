namespace Velmor.Server.Storage;

/// <summary>Who somebody is at a service that vouches for them. The subject is a fingerprint, never the code itself.</summary>
public sealed record Identity(string Provider, string Subject)
{
    /// <summary>The provider of those who prove themselves by a secret of their device.</summary>
    public const string Device = "device";
}
