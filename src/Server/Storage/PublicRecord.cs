using Velmor.Rules.World;
using Velmor.Server.Domain;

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

    internal static PublicRecord Of(PlayerState state) =>
        new PublicRecord(state.Id, state.Name, state.FriendCode, state.Statistics.Points, state.Statistics.Won, state.Statistics.Lost).With(state);

    /// <summary>The same with what the player's own record says.</summary>
    internal PublicRecord With(PlayerState state) => this with
    {
        Level = state.Level,
        Avatar = state.Guards.GetValueOrDefault(Formations.AvatarPlace)?.Item ?? 0,
        Village = state.VillageId,
        Docks = state.Ships.Keys.Aggregate(0, static (docks, dock) => docks | 1 << dock),
    };
}
