using System.Numerics;
using System.Runtime.InteropServices;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Arenas;
using Zurazar;

namespace Velmor.Rules.LaneFight;

/// <summary>
/// The authority of one lane fight: it takes what both sides ask for, moves and strikes with every unit, and tells both
/// what happened. It runs at a fixed step and knows neither window nor clock.
/// </summary>
public sealed partial class MatchController
{
    public const float Step = 1 / 30f;

    /// <summary>A side's most energy, and so the price of the dearest card.</summary>
    public const int MaxPlayerEnergy = 5;

    /// <summary>Said instead of the losing side when nobody lost.</summary>
    public const int Draw = 9;

    /// <summary>Height of the ground in what is sent.</summary>
    internal const float GroundHeight = -1.6f;

    private const float EnergyStartsAfter = 0.1f;
    private const float ClockStartsAfter = 3.1f;

    private readonly ILaneLine _line;
    private readonly List<IFieldEffect> _effects = [];
    private readonly List<IFieldEffect> _newEffects = [];
    private readonly Crowd _crowd = new(UnitObject.Room);
    private readonly List<UnitObject> _inCrowd = [];
    private int _nextUnit;

    public MatchController(LaneFightSetup setup, ILaneLine line)
    {
        Setup = setup;
        _line = line;
        Random = new(setup.Seed);
        Sides = [new(0, new(this, 0, setup.Arena.LeftGate)), new(1, new(this, 1, setup.Arena.RightGate))];
        if (setup.HasBossGate)
            Sides[1].Gate.BossFightvalues();
        Booster = new(this);
        FightDuration = LaneFightKinds.Duration(setup.FightId);
        if (setup.FightId == FightIds.FirstGuidedFight)
            Sides[0].Energy = 3;
    }

    public LaneFightSetup Setup { get; }

    public IReadOnlyList<LaneSide> Sides { get; }

    public EnergyBooster Booster { get; }

    /// <summary>Seconds since the clock started; before that, less than none.</summary>
    public float MatchTimer { get; private set; } = -ClockStartsAfter;

    public float FightDuration { get; }

    public bool IsOver { get; private set; }

    /// <summary>Both players are ready.</summary>
    public bool IsCounting { get; private set; }

    /// <summary>The lesson of the first fight waits for a healing spell, though not for ever: until then nobody of the enemy dies.</summary>
    public bool CastedHeal { get; set; }

    internal FightRandom Random { get; }

    internal Schedule Later { get; } = new();

    internal Navigation Ways => Setup.Arena.Ways;

    /// <summary>Asks the players whether they are ready, which the host then says once more, and lets the scripted enemies come.</summary>
    public void Start()
    {
        Broadcast(NetworkActionE.ServerReady, new());
        StartScript();
    }

    public void StepOnce()
    {
        Pass(Step);
        if (IsOver)
            return;
        Later.Step(Step);
        Booster.Step(Step);
        foreach (var side in Sides)
        {
            for (int i = 0; i < side.Units.Count && !IsOver; i++)
                side.Units[i].StepOnce(Step);
        }

        _inCrowd.Clear();
        foreach (var side in Sides)
            _inCrowd.AddRange(side.Units);
        _crowd.KeepApart<UnitObject>(CollectionsMarshal.AsSpan(_inCrowd));
        _effects.AddRange(_newEffects);
        _newEffects.Clear();
        _effects.RemoveAll(effect => IsOver || !effect.Step(Step));
    }

    /// <summary>Lets time go by in which nothing moved. The players' clocks have gone on, so the end does not wait for it.</summary>
    public void Pass(float seconds)
    {
        if (IsOver || !IsCounting)
            return;
        MatchTimer += seconds;
        if (MatchTimer > FightDuration)
            DecideWinner();
    }

    /// <summary>
    /// Does what a player asks for. Who speaks for the other side, or asks for what he has not got, is not heard.
    /// </summary>
    /// <param name="side">The side that the message came from.</param>
    public void Apply(int side, NetworkAction action)
    {
        var asked = action.PObject;
        if (IsOver || (asked.PlayerID != side && action.ActionType != NetworkActionE.OpponentDisconnected))
            return;

        switch (action.ActionType)
        {
            case NetworkActionE.PlayerUnits:
                TakeDeck(side, asked.PlayerUnits);
                break;
            case NetworkActionE.PlayerSpells:
                for (int i = 0; i < LaneSide.Spells && !Sides[side].IsReady; i++)
                    Sides[side].SpellKinds[i] = (int)asked.PlayerSpells[i];
                break;
            case NetworkActionE.ClientReady:
                BecomeReady(side);
                break;
            case NetworkActionE.CardPlay when IsOnField(asked.SpawnPosition):
                PlayCard(side, asked.CardID, asked.SpawnPosition);
                break;
            case NetworkActionE.CardMove when IsOnField(asked.SpawnPosition):
                if (asked.AttackEnemy)
                    AttackSpecificEnemy(side, asked.CardID, asked.EnemyUnitID);
                else
                    NewCheckpoints(side, asked.CardID, Ground(asked.SpawnPosition));
                break;
            case NetworkActionE.Spell when IsOnField(asked.SpellPosition):
                CastSpell(side, asked.SpellID, (int)asked.SpellType, asked.SpellPosition);
                break;
            case NetworkActionE.Surrender:
                End(side);
                break;
            case NetworkActionE.SendEmoji or NetworkActionE.PlayerAvatar:
                Broadcast(action.ActionType, asked);
                break;
        }
    }

    /// <summary>A player is gone for good: the other one has won.</summary>
    public void Leave(int side)
    {
        if (IsOver)
            return;
        Send(1 - side, NetworkActionE.OpponentDisconnected, new());
        End(side);
    }

    internal void Broadcast(NetworkActionE type, PacketObject packet)
    {
        var bytes = NetworkAction.ToBytes(type, packet);
        _line.Send(0, bytes);
        _line.Send(1, bytes);
    }

    /// <summary>Ends the match, once: what happens afterwards changes nothing.</summary>
    internal void End(int loser)
    {
        if (IsOver)
            return;
        IsOver = true;
        Broadcast(NetworkActionE.GameOver, new() { PlayerID = loser });
    }

    internal void Add(IFieldEffect effect) => _newEffects.Add(effect);

    internal void UpdateEnergyNetwork(LaneSide side) =>
        Broadcast(NetworkActionE.Energy, new() { PlayerID = side.Number, Energy = (byte)side.Energy });

    internal static Vector2 Ground(Vector3 position) => new(position.X, position.Z);

    internal static Vector3 Position(Vector2 ground) => new(ground.X, GroundHeight, ground.Y);

    private static bool IsOnField(Vector3 position) =>
        float.IsFinite(position.X) && float.IsFinite(position.Y) && float.IsFinite(position.Z);

    private void Send(int side, NetworkActionE type, PacketObject packet) => _line.Send(side, NetworkAction.ToBytes(type, packet));

    private void TakeDeck(int side, CardTypeE[] units)
    {
        var deck = Sides[side].Deck;
        for (int i = 0; i < deck.Length && !Sides[side].IsReady; i++)
            deck[i] = Setup.Unit((int)units[i]) == null ? 0 : (int)units[i];
    }

    private void BecomeReady(int side)
    {
        Sides[side].IsReady = true;
        if (IsCounting || !Sides.All(s => s.IsReady))
            return;
        IsCounting = true;
        Broadcast(NetworkActionE.ServerReady, new());
        Later.After(EnergyStartsAfter, WaitForEnergy);
    }

    private void WaitForEnergy() => Later.After(Setup.EnergyTime, () =>
    {
        foreach (var side in Sides)
        {
            if (side.Energy >= Setup.MostEnergy)
                continue;
            side.Energy++;
            UpdateEnergyNetwork(side);
        }

        WaitForEnergy();
    });

    /// <summary>Time is up: in an even fight the weaker gate loses, else the attacker, who has not taken the gate.</summary>
    private void DecideWinner()
    {
        float first = Sides[0].Gate.HP, second = Sides[1].Gate.HP;
        End(!LaneFightKinds.IsEven(Setup.FightId) || first < second ? 0 : second < first ? 1 : Draw);
    }
}
