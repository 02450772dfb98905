/*
 * Measures how fast a lane match steps and how many messages it sends, once per arena. Run gives
 * both sides the same deck, reports them ready and plays cards through the same network actions
 * that a client would send. Play then advances the match, and Line stands at the receiving end and
 * only counts.
 */
using System.Diagnostics;
using System.Globalization;
using Velmor.Rules.Definitions;
using Velmor.Rules.Fight.Arenas;
using Velmor.Rules.LaneFight;
using Zurazar;

namespace Velmor.Benchmarks;

/// <summary>Sixty units of both sides in a lane fight that nobody can win.</summary>
internal static class LaneFightSpeed
{
    private const int Seconds = 170;

    public static void Run()
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        foreach (string name in ArenaNames.All)
        {
            var line = new Line();
            var match = new MatchController(
                new()
                {
                    FightId = LaneFightKinds.Arena,
                    Arena = Arena.Load(Path.Combine(ContentFolder.Path, "arenas"), name),
                    Unit = Kind,
                    Spell = _ => null,
                },
                line);
            for (int side = 0; side < 2; side++)
            {
                for (int card = 0; card < LaneSide.Cards; card++)
                    match.Sides[side].Deck[card] = 1 + card;
                match.Apply(side, NetworkAction.FromBytes(NetworkActionUtil.CreateClientReadyAction(side)));
                // One card of the deck stays unplayed. Side 0 stands at negative x, side 1 mirrors
                // it: card 2 of side 0 lands at x = -6, z = -1.
                for (byte card = 0; card < LaneSide.Cards - 1; card++)
                {
                    float x = (side == 0 ? -1 : 1) * (4 + card % 5);
                    match.Apply(side, NetworkAction.FromBytes(NetworkActionUtil.CreateCardPlayAction(side, card, new(x, 0, card - 3))));
                }
            }

            // Five seconds pass before the clock starts, and the messages sent until then are
            // dropped from the count.
            Play(match, 5);
            var watch = Stopwatch.StartNew();
            line.Messages = 0;
            Play(match, Seconds);
            // Messages are halved to give a figure per side, in whole numbers: 3400 in 170 seconds
            // print as 10.
            Console.WriteLine(
                $"{name,-22} {match.Sides.Sum(s => s.Units.Count)} units  {line.Messages / Seconds / 2} "
                + $"messages a second  {Seconds / watch.Elapsed.TotalSeconds,6:0} times real time");
        }
    }

    private static void Play(MatchController match, int seconds)
    {
        for (int i = 0; i < seconds / MatchController.Step; i++)
            match.StepOnce();
    }

    /// <summary>
    /// Tiny damage against huge hit points keeps the number of units steady. The id varies the
    /// rest: 1, 2 and 3 reach 4, 6 and 2 far, odd ids strike an area, and 4 flies. Id 0 has no
    /// unit.
    /// </summary>
    private static Unit_Conf? Kind(int id) => id == 0 ? null : new()
    {
        id = id,
        maxlevel = 1,
        numberofunits = id < 3 ? 5 : 4,
        maxhp = int.MaxValue,
        damage = 0.001f,
        attackspeed = 1,
        projectilespeed = 12,
        attackrange = 2 + id % 3 * 2,
        agrorange = 0.6f,
        movespeed = 2,
        aoe = id % 2,
        flying = id == 4,
    };

    private sealed class Line : ILaneLine
    {
        public int Messages { get; set; }

        /// <summary>
        /// Called for either side; the content is ignored, so the cost of a real connection is not
        /// measured.
        /// </summary>
        public void Send(int side, byte[] action) => Messages++;
    }
}
