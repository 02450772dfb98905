namespace Velmor.Server.Storage;

/// <summary>Who somebody is at a service that vouches for them. The subject is a fingerprint, never the code itself.</summary>
public sealed record Identity(string Provider, string Subject);
