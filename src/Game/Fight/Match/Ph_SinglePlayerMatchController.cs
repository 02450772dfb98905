using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Reports;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Arenas;

namespace Velmor.Fight;

/// <summary>
/// The fight that runs in this scene. Whoever launches one calls <see cref="StartFight"/> once the scene is loaded
/// and hears of its end by <see cref="Decided"/>; scripts lead it through the other members.
/// </summary>
public sealed class Ph_SinglePlayerMatchController : Component
{
    static Ph_SinglePlayerMatchController() => GameLoop.OnReset(() => instance = null);

    public static Ph_SinglePlayerMatchController? instance { get => field.IfExists(); private set; }

    /// <summary>The fight has its field, cards and opponent; nothing has moved yet.</summary>
    public event Action<Battle>? Prepared;

    /// <summary>Once, at the moment at which the fight is decided.</summary>
    public event Action<FightResult>? Decided;

    public Battle? Battle { get; private set; }

    public bool matchstarted => Battle?.Phase == BattlePhase.Running;

    public bool matchOver => Battle?.Phase == BattlePhase.Over;

    public bool canDragCards
    {
        get => Battle?.CanPlayCards == true;
        set
        {
            Running.CanPlayCards = value;
            Log.Info($"CanDragCards {value}");
        }
    }

    /// <summary>Before anything that shows the fight.</summary>
    public override int Order => -10;

    private Battle Running => Battle ?? throw new InvalidOperationException("No fight was started");

    /// <param name="seed">The same seed and the same moves give the same fight; null takes a new one.</param>
    /// <exception cref="FightException">The fight's definition cannot be played.</exception>
    public Battle StartFight(FightRequest request, ulong? seed = null)
    {
        ulong number = seed ?? (ulong)Random.Shared.NextInt64();
        var definitions = new FightDefinitions(Vars.MetaUnitsD, Vars.MetaSpellsD, Vars.MetaFightD);
        var setup = FightPlanner.Plan(request, definitions, new(number), report => Log.Error(report));
        return StartFight(setup with { EnergyTime = Vars.IncreaseEnergyTime }, definitions, number);
    }

    public Battle StartFight(FightSetup setup, FightDefinitions definitions, ulong seed)
    {
        if (Battle is not null)
            throw new InvalidOperationException("Each fight has a scene of its own");
        var arena = Arena.Load(Path.Combine(GameResources.Folder, "arenas"), ArenaNames.For(setup.Type, setup.FightId));
        Battle = new(definitions, arena, setup, seed);
        Battle.Happened += Tell;
        Prepared?.Invoke(Battle);
        return Battle;
    }

    /// <param name="pId">The side whose gate is hit.</param>
    public void BaseGetHit(int pDamage, int pId, FightUnit? pAttacker = null)
    {
        if (pId is 0 or 1)
            Running.HitGate(pId, pDamage, pAttacker);
        else
            Log.Error($"tried to set base hp for illegal base id {pId}");
    }

    public void PlayerSurrender() => Running.Surrender(0);

    protected override void OnCreated() => instance = this;

    protected override void OnDestroyed()
    {
        if (instance == this)
            instance = null;
    }

    protected override void OnFrame()
    {
        if (Battle is not { } battle)
            return;
        if (battle.Phase == BattlePhase.Waiting && PreFightLoadingPanel.TappedToContinue)
            battle.Begin();
        battle.Advance(Time.Delta);
    }

    private void Tell(in FightEvent happened)
    {
        if (happened.Kind != FightEventKind.Ended)
            return;
        if (happened.Id == (int)FightResult.WON && Battle!.Setup.FightId == FightIds.FirstGuidedFight)
            ReportBug.SendTutorialManual("e9");
        Decided?.Invoke((FightResult)happened.Id);
    }
}
