namespace Velmor.Server.Storage;

/// <summary>What every player may know of another one.</summary>
public sealed record PublicRecord(int Id, string Name, string FriendCode, int Points, int Won, int Lost);
