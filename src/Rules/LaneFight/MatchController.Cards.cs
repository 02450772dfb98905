using System.Numerics;
using Zurazar;

namespace Velmor.Rules.LaneFight;

public sealed partial class MatchController
{
    /// <summary>The number instead of a card's for units that other units let out.</summary>
    public const int KamikazeCardID = 20;

    private const float BetweenMinis = 1.4f;
    private const float BallLives = 20, NinjaLives = 15;

    internal void DecreaseEnergy(LaneSide side, int cost)
    {
        side.Energy = Math.Max(side.Energy - cost, side.HasBoost ? 1 : 0);
        UpdateEnergyNetwork(side);
    }

    internal void RemoveUnit(UnitObject unit) => Sides[unit.PlayerID].Units.Remove(unit);

    /// <summary>Lets small units out of a large one, one after the other. None of them lives long.</summary>
    internal void SpawnMiniUnit(UnitObject parent, int kind, Vector2 place)
    {
        if (Setup.Unit(kind).Train(Setup.Level, parent.PlayerID, KamikazeCardID) is not { } mini)
            return;
        for (int i = 0; i < mini.Numberofunits; i++)
        {
            Later.After(i * BetweenMinis, parent, () =>
            {
                Announce(parent.PlayerID, (byte)parent.CardId, kind, place);
                var unit = new UnitObject(this, mini, Sides[parent.PlayerID], _nextUnit++, KamikazeCardID, place, mini.spawn_time);
                Appear(unit);
                Later.After(kind == (int)CardTypeE.TomatoTank ? BallLives : NinjaLives, unit, unit.Die);
            });
        }
    }

    private void PlayCard(int number, int card, Vector3 position)
    {
        var side = Sides[number];
        if (card >= LaneSide.Cards || Setup.Unit(side.Deck[card]) is not { } kind)
            return;

        // The lesson's player may drop cards whose price it has just given him; a guest pays what he plays, once a card.
        bool isAllowed = !side.Played[card] && kind.energy <= side.Energy;
        if (!isAllowed && Setup.HasGuest)
        {
            Send(number, NetworkActionE.CardReset, new() { PlayerID = number, CardID = (byte)card });
            UpdateEnergyNetwork(side);
            return;
        }

        side.Played[card] = true;
        SpawnCard(side, card, Ground(position));
        DecreaseEnergy(side, kind.energy);
        // Programs at the other end expect it once more when a card is done.
        UpdateEnergyNetwork(side);
    }

    private void SpawnCard(LaneSide side, int card, Vector2 place)
    {
        if (Setup.Unit(side.Deck[card]).Train(Setup.Level, side.Number, card) is not { } kind)
            return;
        place = kind.flying ? Ways.KeepInside(place) : Ways.Nearest(place);
        for (int i = 0; i < kind.Numberofunits; i++)
        {
            Announce(side.Number, (byte)card, kind.id, place);
            Appear(new(this, kind, side, _nextUnit++, card, place, kind.energy));
            FormGroup(side, card, null);
        }
    }

    private void Announce(int side, byte card, int kind, Vector2 place) => Broadcast(
        NetworkActionE.UnitSpawnServer,
        new() { PlayerID = side, UnitID = _nextUnit, CardID = card, CardType = (CardTypeE)kind, SpawnPosition = Position(place) });

    private void Appear(UnitObject unit)
    {
        Sides[unit.PlayerID].Units.Add(unit);
        unit.SetUnit();
    }
}
