using System.Numerics;
using SkiaSharp;
using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.Model;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Startup;
using Zurazar;

namespace Velmor.Gallery;

/// <summary>
/// Fights that play themselves, for pictures and for measuring speed. "FightDemo" has thirty units and two spells on the
/// field; the others show an arena each, or a moment that is hard to meet by playing.
/// </summary>
public static class FightGallery
{
    private static readonly int[] s_deck = [6101, 6104, 6110, 6105, 6114, 6121, 6102, 6122];

    public static void Register()
    {
        Register("FightDemo", 9403, battle => new Armies(battle));
        Register("FightDemoVillage", 3, battle => new Armies(battle));
        Register("FightDemoShip", 5, battle => new Armies(battle));
        Register("FightDemoBridge", 9502, battle => new Armies(battle));
        Register("FightDemoCellar", 9601, battle => new Armies(battle));
        Register("FightDemoLava", 9801, battle => new Armies(battle));
        Register("FightDemoPlay", 9403, battle => new Player(battle));
        Register("FightDemoStart", 9601, _ => null);
        Register("FightDemoWon", 9601, battle => new Ending(battle, loser: 1));
        Register("FightDemoGeneral", FightIds.FirstGeneral, battle =>
        {
            // The next general is named only to whoever has the town hall for him.
            GameEntityStorage.Instance.AddUnknowItem(BuildingIds.Headquarters, 2);
            return new Ending(battle, loser: 1);
        });
        Register("FightDemoStatistics", 9403, battle => new Figures(battle));
        Register("FightDemoLost", 9403, battle => new Ending(battle, loser: 0));
        Register("FightDemoLate", 9504, battle => new TooSlow(battle));
        Register("FightDemoDrag", 9403, battle => new Drag(battle, new(440, 300)));
        Register("FightDemoOrder", 9403, battle => new Order(battle));
        Register("FightDemoSurrender", 9403, _ => new Coward());
        Register("FightDemoRefused", 9403, battle => new Drag(battle, new(900, 250)));
        SceneManager.Register("FightDemoLoading", scene =>
        {
            UseOwnContent();
            scene.Add(new Node("Opener") { Components = { new Opener() } });
        });
        Register("FightDemoMarks", 9403, battle => new FarAway(battle));
        Register("FightDemoSpells", 9403, battle => new AllSpells(battle));
    }

    /// <summary>Fills the definitions from the game's own content, as sign-in would.</summary>
    public static void UseOwnContent()
    {
        Localization.ReadXml();
        var content = GameContent.Load(GameResources.Folder);
        foreach (var (id, unit) in content.Units)
            Vars.MetaUnitsD.TryAdd(id, unit);
        foreach (var (id, spell) in content.Spells)
            Vars.MetaSpellsD.TryAdd(id, spell);
        foreach (var (id, fight) in content.Fights)
            Vars.MetaFightD.TryAdd(id, fight);
    }

    private static void Register(string name, int fightId, Func<Battle, Component?> lead) => SceneManager.Register(name, scene =>
    {
        UseOwnContent();
        PlayerData.PlayerName = "Marmalade";
        PlayerData.AvatarId = 3501;
        FightScene.Build(scene);
        scene.Add(new Node("Starter") { Components = { new Starter(fightId, lead) } });
    });

    private sealed class Opener : Component
    {
        protected override void OnStarted() => PreFightCanvas.instance.OpenPreFightLoadingScreen(FightTypeEnum.Arena, 9403);
    }

    private sealed class Starter(int fightId, Func<Battle, Component?> lead) : Component
    {
        protected override void OnStarted()
        {
            var battle = Ph_SinglePlayerMatchController.instance!.StartFight(new FightRequest
            {
                FightId = fightId,
                Cards = s_deck,
                CardLevels = [.. s_deck.Select(_ => 4)],
                SpellId = 6015,
                EnemyUnits = [.. s_deck.Select(kind => (kind, 4))],
            }, seed: 7);
            if (lead(battle) is not { } leader)
                return;
            battle.StartMatch();
            Node.Add(leader);
        }
    }

    /// <summary>Keeps fifteen units a side and two spells on the field.</summary>
    private sealed class Armies(Battle battle) : Component
    {
        private const int UnitsOfSide = 15;
        private static readonly int[] s_kinds = [6110, 6101, 6104, 6126, 6114, 6103, 6105, 6122, 6109, 6102, 6107, 6128, 6112];
        private readonly FightRandom _random = new(3);
        private int _next;

        protected override void OnStarted()
        {
            InvokeLater("Reinforce", Reinforce, 0, repeatEvery: 0.5);
            InvokeLater("Enchant", Enchant, 2.5, repeatEvery: 6);
        }

        private void Reinforce()
        {
            for (int side = 0; side < 2; side++)
            {
                battle.SetGateHp(side, MathF.Max(battle.Side(side).GateHp, 300));
                while (battle.Side(side).UnitCount < UnitsOfSide && battle.Phase == BattlePhase.Running)
                {
                    float x = _random.Between(1.5f, 9) * (side == 0 ? -1 : 1);
                    battle.Spawn(side, s_kinds[_next++ / 2 % s_kinds.Length], 5, battle.Arena.Ways.Nearest(new(x, _random.Between(-5, 5))));
                }
            }
            battle.SetEnergy(0, 7);
        }

        private void Enchant()
        {
            battle.CastFreely(6015, 0, Crowd(1));
            battle.CastFreely(6005, 0, Crowd(0));
        }

        private Vector2 Crowd(int side)
        {
            foreach (var unit in battle.Units)
            {
                if (unit.Side == side && unit.IsReady)
                    return unit.Ground;
            }
            return default;
        }
    }

    /// <summary>Plays the hand as somebody would who plays for the first time.</summary>
    private sealed class Player(Battle battle) : Component
    {
        private readonly FightRandom _random = new(5);

        protected override void OnStarted() => InvokeLater("Look", Look, 0.5, repeatEvery: 1);

        private void Look()
        {
            int slot = _random.Below(Deck.HandSize);
            for (int tries = 0; tries < 10 && !battle.PlayCard(0, slot, new(_random.Between(-9, -2), _random.Between(-4, 4))); tries++)
                slot = (slot + 1) % Deck.HandSize;
            foreach (var unit in battle.Units)
            {
                if (unit.Side == 1 && battle.CastSpell(0, unit.Ground))
                    break;
            }
        }
    }

    /// <summary>Holds a card over the field, as a player does who is still thinking.</summary>
    private sealed class Drag(Battle battle, SKPoint place) : Component
    {
        protected override void OnStarted()
        {
            battle.SetEnergy(0, 8);
            battle.Spawn(1, 6103, 3, new(5, 3));
            InvokeLater("Grip", () =>
            {
                var card = PvpEnvironmentControll.instance!.Hand.cardHolder[0].ScreenBounds;
                Send(InputKind.PointerDown, new(card.MidX, card.MidY));
                Send(InputKind.PointerMove, new(card.MidX, card.MidY - 30));
                Send(InputKind.PointerMove, place);
            }, 2);
        }

        private static void Send(InputKind kind, SKPoint point)
        {
            float pixels = UiRoot.PixelsPerUnit;
            UiRoot.Handle(new(kind, X: point.X * pixels, Y: point.Y * pixels, Button: PointerButton.Left));
        }
    }

    /// <summary>Draws the way of a unit, and has not let go yet.</summary>
    private sealed class Order(Battle battle) : Component
    {
        protected override void OnStarted()
        {
            battle.Spawn(0, 6102, 3, new(-6, 2)).IsFrozen = true;
            InvokeLater("Draw", static () =>
            {
                var unit = SceneManager.FindComponent<phUnitVisual>()!.Middle;
                Send(InputKind.PointerDown, unit);
                Send(InputKind.PointerMove, unit + new Vector3(9, 0, 3));
            }, 2);
        }

        private static void Send(InputKind kind, Vector3 place)
        {
            var pixel = Camera.Main!.WorldToScreen(place);
            WorldInput.Send(new(kind, X: pixel.X, Y: pixel.Y, Button: PointerButton.Left));
        }
    }

    private sealed class Ending(Battle battle, int loser) : Component
    {
        protected override void OnStarted()
        {
            PvpEnvironmentControll.instance!.Gains = Task.FromResult<List<GameEntity>>(loser == 0
                ? []
                : [new(CounterIds.CounterPowerPoints, 600), new(PlayerData.goldID, 250)]);
            foreach (int kind in s_deck)
                battle.Spawn(1 - loser, kind, 5, new(loser == 1 ? 9 : -9, 0.5f * (kind % 10) - 2));
            InvokeLater("Fall", () => battle.HitGate(loser, 100000), 5);
        }
    }

    /// <summary>What both sides have done in half a minute.</summary>
    private sealed class Figures(Battle battle) : Component
    {
        private const int Seconds = 30;

        protected override void OnStarted()
        {
            foreach (var (place, kind) in s_deck.Index())
            {
                foreach (int side in new[] { 0, 1 })
                    battle.Spawn(side, kind, 5, new(side == 0 ? -3 : 3, place - 4));
            }
            for (int second = 0; second < Seconds; second++)
                battle.Advance(1);
            var figures = new MatchStats(battle, Seconds);
            figures.Open();
            figures.SelfAndDescendants().OfType<IconButton>().Single(static button => button.Name == "Next").Click();
        }
    }

    /// <summary>Reaches for the white napkin.</summary>
    private sealed class Coward : Component
    {
        protected override void OnStarted() => InvokeLater("Ask", () => PvpEnvironmentControll.instance!.Surrender.btnSurrenderClicked(), 2);
    }

    /// <summary>Lets the clock run out on a player who never got through.</summary>
    private sealed class TooSlow(Battle battle) : Component
    {
        protected override void OnStarted()
        {
            while (battle.TimeLeft > 2)
            {
                battle.SetGateHp(0, 1400);
                battle.Advance(1);
            }
        }
    }

    /// <summary>Units at both ends, for narrow windows.</summary>
    private sealed class FarAway(Battle battle) : Component
    {
        protected override void OnStarted()
        {
            foreach (var (kind, x, z) in new[] { (6110, -13, 3), (6102, -13, -3), (6104, 13, 3), (6104, 13, 2), (6128, 13, -2), (6122, 12, -4) })
                battle.Spawn(x < 0 ? 0 : 1, kind, 5, new(x, z)).IsFrozen = true;
        }
    }

    private sealed class AllSpells(Battle battle) : Component
    {
        protected override void OnStarted()
        {
            int number = 0;
            foreach (int spell in Vars.MetaSpellsD.Keys.Order())
            {
                var place = new Vector2(-10.5f + number % 6 * 4.2f, 4.2f - number / 6 * 4.2f);
                int side = Vars.MetaSpellsD[spell].friend ? 0 : 1;
                var unit = battle.Spawn(side, 6110, 10, battle.Arena.Ways.Nearest(place));
                unit.IsFrozen = true;
                InvokeLater($"Spell{spell}", () => battle.CastFreely(spell, 0, unit.Ground), 1.2);
                number++;
            }
        }
    }
}
