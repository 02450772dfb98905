namespace Velmor.Server.Storage;

/// <summary>What every player may know of another one.</summary>
public sealed record PublicRecord(int Id, string Name, string FriendCode, int Points, int Won, int Lost)
{
    public int Level { get; init; }

    /// <summary>0 for none.</summary>
    public int Avatar { get; init; }

    /// <summary>0 for none.</summary>
    public int Village { get; init; }

    /// <summary>A bit for each dock with a ship.</summary>
    public int Docks { get; init; }
}
