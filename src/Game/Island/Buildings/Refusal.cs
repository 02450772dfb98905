using Velmor.Model;
using Velmor.Rules.Entities;

namespace Velmor.Island;

/// <summary>Why something cannot be done now.</summary>
/// <param name="TextKey">The notice's text.</param>
/// <param name="Missing">The entity that is missing, so that a notice can lead to it; 0 for none.</param>
public sealed record Refusal(string TextKey, int Missing = 0)
{
    /// <summary>The way leads to the ruby shop.</summary>
    public static readonly Refusal Rubies = new("txtTimersInsuficient", EntityIds.Rubies);

    /// <summary>The server said no, or nothing; the island shows its record again.</summary>
    public static readonly Refusal Server = new("txtReportMessageWrong");

    /// <summary>Work that has to end first; the notice leads to ways to have it sooner.</summary>
    public Building? Busy { get; init; }

    /// <summary>Only one work of a kind goes on at a time.</summary>
    public static Refusal While(WorkKind kind, string textKey)
    {
        var busy = BuildingsController.spawnedBuildings.FirstOrDefault(building => building.Work?.Kind == kind);
        return new(textKey, busy?.Id ?? 0) { Busy = busy };
    }

    public static Refusal? UnlessRubies(int price) => PlayerData.GetValueForID(EntityIds.Rubies) < price ? Rubies : null;
}
