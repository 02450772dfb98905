using System.Numerics;
using Velmor.Players;
using Velmor.Rules.Definitions;
using Velmor.Rules.Fight.Arenas;
using Velmor.Rules.LaneFight;
using Zurazar;

namespace Velmor.Rules.Tests.LaneFight;

/// <summary>A match with plain units on open ground, and everything that its players heard.</summary>
internal sealed class TestMatch : ILaneLine
{
    public const int Fighter = 6104;
    public const int Trio = 6115;
    public const int Tower = 6119;

    private static GameContent Content => ContentFolder.Game;

    private readonly Dictionary<int, Unit_Conf> _units = new()
    {
        [Fighter] = Unit(Fighter, energy: 3),
        [Trio] = Unit(Trio, energy: 3, count: 3),
        [Tower] = Unit(Tower, energy: 5, speed: 0),
    };

    public TestMatch(int fight = LaneFightKinds.Arena, bool hasGuest = false, Func<LaneFightSetup, LaneFightSetup>? change = null)
    {
        var arena = new Arena
        {
            Name = "open",
            Theme = "meadow",
            HalfLength = 15,
            HalfDepth = 8,
            LeftGate = new(new(-14, 0), 5, ""),
            RightGate = new(new(14, 0), 5, ""),
            LeftDrops = Drops(1),
            RightDrops = Drops(-1),
            OpponentArea = new(3, 9, -5, 5),
            CameraLeft = -17,
            CameraRight = 17,
        };
        var setup = new LaneFightSetup
        {
            FightId = fight,
            Arena = arena,
            Unit = kind => _units.GetValueOrDefault(kind),
            Spell = kind => Content.Spells.GetValueOrDefault(kind),
            HasGuest = hasGuest,
        };
        Match = new(change == null ? setup : change(setup), this);
        foreach (var side in Match.Sides)
        {
            new[] { Fighter, Trio, Tower, Fighter }.CopyTo(side.Deck, 0);
            side.SpellKinds[0] = (int)SpellTypeE.Heal;
        }
    }

    public MatchController Match { get; }

    /// <summary>What side 0 was told, in order.</summary>
    public List<NetworkAction> Heard { get; } = [];

    public static Unit_Conf Unit(int id, int energy, int count = 1, float speed = 2) => new()
    {
        id = id,
        energy = energy,
        numberofunits = count,
        maxlevel = 1,
        maxhp = 100,
        damage = 10,
        attackspeed = 1,
        attackrange = 3,
        agrorange = 0.6f,
        projectilespeed = 20,
        movespeed = speed,
    };

    private static DropLines Drops(int way)
    {
        Line At(float x) => new(new(x * way, -8), new(x * way, 8));
        return new([At(-6), At(1), At(6)], At(9.5f), 0);
    }

    public void Send(int side, byte[] action)
    {
        if (side == 0)
            Heard.Add(NetworkAction.FromBytes(action));
    }

    public void Ready()
    {
        Match.Start();
        Ask(0, NetworkActionUtil.CreateClientReadyAction(0));
        Ask(1, NetworkActionUtil.CreateClientReadyAction(1));
    }

    public void Ask(int side, byte[] action) => Match.Apply(side, NetworkAction.FromBytes(action));

    public void Play(int side, byte card, float x, float z = 0) =>
        Ask(side, NetworkActionUtil.CreateCardPlayAction(side, card, new(x, -1.6f, z)));

    public void Cast(int side, SpellTypeE spell, Vector2 at) =>
        Ask(side, NetworkActionUtil.CreateSpellAction(side, 0, spell, new(at.X, -1.6f, at.Y)));

    public void Pass(float seconds)
    {
        for (int i = (int)MathF.Round(seconds / MatchController.Step); i > 0; i--)
            Match.StepOnce();
    }

    public int Count(NetworkActionE type) => Heard.Count(a => a.ActionType == type);
}
