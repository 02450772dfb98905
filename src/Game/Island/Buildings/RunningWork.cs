using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Island;

public enum WorkKind { Construction, Upgrade, Research, Production }

/// <summary>Work of a building that ends at a known time: all that countdowns and speed-ups show.</summary>
/// <param name="Subject">What is made: the building itself, a tech or an item.</param>
/// <param name="End">In epoch seconds.</param>
/// <param name="Whole">Of an order, one piece.</param>
public sealed record RunningWork(Building Building, WorkKind Kind, int Subject, int End, TimedWork Whole)
{
    public bool IsTroop => EntityKinds.Of(Subject) == ItemTypeE.UNIT;

    /// <summary>How many are made by the end, one after another.</summary>
    public int Pieces { get; init; } = 1;

    /// <summary>When the piece in work is ready, which is what rubies finish.</summary>
    public int PieceEnd { get; init; } = End;

    /// <summary>When the last piece of the order is ready.</summary>
    public int OrderEnd { get; init; } = End;

    /// <summary>Seconds from the end of the piece in work to that of the order: hourglasses move both, so only another piece has others.</summary>
    public int SecondsBehind => OrderEnd - PieceEnd;

    /// <summary>Key of the picture of what is made; a building shows as it stands.</summary>
    public string Picture => Subject == Building.Id ? $"{Subject}-{Math.Max(1, Building.FinishedLevels)}" : $"{Subject}";

    /// <summary>Only one work of a kind goes on at a time; the notice leads to ways to have it sooner.</summary>
    public static Refusal Blocks(WorkKind kind, string textKey) =>
        BuildingsController.spawnedBuildings.Select(static building => building.Work).FirstOrDefault(work => work?.Kind == kind)?.Blocks(textKey)
            ?? new(textKey);

    /// <summary>This very work has to end first.</summary>
    public Refusal Blocks(string textKey) =>
        new(textKey, Building.Id) { Hurry = () => SpeedUpPanel.OpenFor(Building), IsOver = () => Building.Work is null };

    /// <summary>Seconds that the whole work takes.</summary>
    public float Duration => Whole.Duration * Pieces;

    public int SecondsLeft => Math.Max(0, End - GameTime.GetEpochSeconds());

    /// <summary>What long work counts in its last minute are seconds; goods, which rarely take longer, always look like a time.</summary>
    public string TimeLeft => Kind == WorkKind.Production && !IsTroop ? Countdown.Long(SecondsLeft) : Countdown.Text(SecondsLeft);

    /// <summary>From 0 to 1.</summary>
    public float Progress => Duration <= 0 ? 1 : Math.Clamp(1 - SecondsLeft / Duration, 0, 1);

    /// <summary>Rubies that finish it now, or the piece in work.</summary>
    public int RubyPrice => Whole.RubiesToFinish(PieceEnd - GameTime.GetEpochSeconds());
}
