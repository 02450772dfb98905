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

    public static Refusal? UnlessRubies(int price) => PlayerData.GetValueForID(EntityIds.Rubies) < price ? Rubies : null;
}
