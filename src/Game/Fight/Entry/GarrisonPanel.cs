using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Reports;
using Velmor.Rules.Fight;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>Chooses the units and the spell for a fight, with five decks to keep.</summary>
public sealed class GarrisonPanel : Panel
{
    private const float CardWidth = 84;
    private const int CardsInRow = 9;

    private static readonly TextLook s_count = Theme.Heading with { Size = 14 };

    private readonly Decks _decks;
    private readonly Row _chosen = new() { Gap = 9, Pack = Align.Center };
    private readonly Dictionary<int, Card> _units = [];
    private readonly Dictionary<int, Card> _spells = [];
    private readonly Dictionary<int, Label> _counts = [];
    private readonly Button[] _deckButtons = new Button[Decks.Count];
    private readonly Button _fight;
    private bool _isStarting;

    private GarrisonPanel(Decks decks) : base(Vars.read_lok(TitleOf(FightLaunch.Current.Type)))
    {
        _decks = decks;
        (Width, Height, Gap) = (960, 640, 10);
        Add(new Box(BoxLook.Inset) { Padding = (10, 16, 10, 12), Children = { _chosen } });
        var pages = new Tabs
        {
            // The cards show what was trained, which counts for nothing between players.
            { Vars.read_lok("fight_units"), "Cards", Page(AddUnits(), PhSelectFight.MayMeetPlayer ? "fight_equal_levels" : null) },
        };
        if (Garrison.CanChooseSpell)
            pages.Add(Vars.read_lok("fight_spells"), "6005", Page(AddSpells(), SpellHint));
        pages.Grow = 1;
        Add(pages);

        var bar = new Row { Gap = 8 };
        for (int i = 0; i < Decks.Count; i++)
        {
            int deck = i;
            bar.Add(_deckButtons[i] = new Button($"{i + 1}", ButtonKind.Quiet)
            {
                Name = $"Deck {i + 1}",
                MinWidth = 56,
                MinHeight = 50,
                Clicked = () => Change(deck),
            });
        }
        bar.Add(new Spacer());
        _fight = new Button(Vars.read_lok("fight_battle"), ButtonKind.Fight)
        {
            Name = GuideNames.Battle,
            Icon = "Swords",
            MinWidth = 240,
            MinHeight = 58,
            FontSize = 23,
            Sound = "arenafightclick",
            Clicked = () => Fight().LogFailure(),
        };
        bar.Add(_fight);
        Add(bar);
        Fill();
        if (PhSelectFight.spFightId == FightIds.FirstGuidedFight)
            Closed = GiveUp;
        else if (FightLaunch.Current.Type == FightTypeEnum.FriendlyFight)
            Closed = FriendlyFights.TurnBack;
        else if (FightLaunch.Current.IsInLanes)
            Closed = LeaveLanes;
    }

    /// <summary>A fight of two friends costs nothing. Should the friend not come, there is none.</summary>
    private static bool IsBetweenFriends => PhSelectFight.MayMeetPlayer && FightLaunch.Current.Friend > 0;

    /// <summary>What becomes of the spell.</summary>
    private static string SpellHint =>
        FightLaunch.Current.IsInLanes ? "lane_rule_spells" : IsBetweenFriends ? "fight_spell_kept" : "fight_spell_used";

    /// <summary>Opens as soon as the decks are there.</summary>
    public static void Prepare() => LoadAndOpen().LogFailure();

    private static string TitleOf(FightTypeEnum fight) => fight switch
    {
        FightTypeEnum.UndergroundOne or FightTypeEnum.UndergroundTwo => "txtBattleTitleBoss",
        FightTypeEnum.UnlockIsland or FightTypeEnum.TutorialOne => "txtBattleTitleUnlcokIslandFight",
        _ => "txtBattleTitlePrepareForFight",
    };

    private static async Task LoadAndOpen()
    {
        var hub = UIController.uic;
        var decks = await Decks.Init();
        if (!hub.Exists())
            return;
        if (decks is null)
        {
            if (FightLaunch.Current.Type == FightTypeEnum.FriendlyFight)
                FriendlyFights.TurnBack();
            FightLaunch.Current.IsInLanes = false;
            Refusal.Raise(Refusal.Server);
            return;
        }
        // A beginner has nothing to choose yet.
        if (Vars.tutorialMode && !Garrison.CanChoose && Garrison.AllUnitsSellected)
            await PhSelectFight.PrepeareFight();
        else
            hub.Show(() => new GarrisonPanel(decks));
    }

    private static Column Page(Grid cards, string? hint = null)
    {
        var page = new Column { Gap = 4 };
        if (hint is not null)
            page.Add(new Label(Vars.read_lok(hint), Theme.Body) { Wraps = true, TextAlign = Align.Center, Margin = (12, 8, 12, 0) });
        page.Add(new ScrollView { Grow = 1, Padding = (12, 12, 18, 10), Children = { cards } });
        return page;
    }

    private async Task Fight()
    {
        if (_isStarting)
            return;
        if (Garrison.IsEmpty)
        {
            UIController.uic!.ConfirmationPanelOn(Vars.read_lok("txtConfirmationPanelContent"), () =>
            {
                Garrison.FillUp();
                Fill();
            });
            return;
        }
        bool isSpellGone = Garrison.AllUnitsSellected && !FightLaunch.Current.IsInLanes && !IsBetweenFriends;
        if (isSpellGone && Garrison.selectedSpells[0] is > 0 and var spell)
            await GuardQuestion.Ask([(spell, 1)], () => Begin().LogFailure(), gap: "defence_gap_spell");
        else
            await Begin();
    }

    private async Task Begin()
    {
        // The look at the guards takes a moment, in which the player may have pressed once more, or gone.
        if (_isStarting || !this.Exists())
            return;
        _isStarting = true;
        _decks.Save();
        _isStarting = await PhSelectFight.PrepeareFight();
    }

    private void GiveUp()
    {
        if (!_isStarting)
            ReportBug.SendTutorialManual("2");
    }

    /// <summary>Back on the island, spells are explained by the usual rules again.</summary>
    private void LeaveLanes()
    {
        if (!_isStarting)
            FightLaunch.Current.IsInLanes = false;
    }

    private void Change(int deck)
    {
        if (!_decks.ToggleDeck(deck))
            Refusal.Raise(new("txtReminderMissing_24"));
        Fill();
    }

    private void Fill(string sound)
    {
        UiRoot.Sound?.Invoke(sound);
        Fill();
    }

    private void Fill()
    {
        foreach (var (deck, button) in _deckButtons.Index())
            (button.Kind, button.Grey) = (deck == _decks.Active ? ButtonKind.Chosen : ButtonKind.Quiet, deck != _decks.Active && !Garrison.CanChoose);
        _fight.Grey = !Garrison.AllUnitsSellected;

        _chosen.DestroyChildren();
        foreach (int unit in Garrison.selectedUnits)
            _chosen.Add(unit == 0 ? new EmptyPlace(CardWidth) : UnitCard(unit, () => Return(unit)));
        _chosen.Add(new Spacer { Width = 8 });
        int spell = Garrison.selectedSpells[0];
        _chosen.Add(spell == 0 ? new EmptyPlace(CardWidth, "6005") : SpellCard(spell, Garrison.CanChooseSpell ? ReturnSpell : () => Tiles.Explain(spell)));

        foreach (var (unit, card) in _units)
            Show(unit, card, isTaken: Garrison.selectedUnits.Contains(unit));
        foreach (var (id, card) in _spells)
            Show(id, card, isTaken: id == spell);
    }

    /// <summary>What is chosen is no longer in store.</summary>
    private void Show(int id, Card card, bool isTaken)
    {
        card.IsTaken = isTaken;
        int left = PlayerData.GetValueForID(id) - (isTaken ? 1 : 0);
        // Whoever was trained with the last of his kind still fights.
        _counts[id].Text = left <= 0 ? Vars.read_lok("fight_no_spares")
            : isTaken ? string.Format(Vars.read_lok("fight_in_store"), left.Grouped())
            : $"×{left.Grouped()}";
    }

    /// <summary>Says below a card how many the player has.</summary>
    private Column Counted(int id, Card card) => new()
    {
        Gap = 3,
        Children = { card, (_counts[id] = new Label("", s_count) { Name = "Count", TextAlign = Align.Center }) },
    };

    private Grid AddUnits()
    {
        var cards = new Grid(CardsInRow) { Name = GuideNames.OwnUnits, Gap = 10 };
        foreach (int unit in Garrison.GarrisonAvailableUnitIds)
            cards.Add(Counted(unit, _units[unit] = UnitCard(unit, () => Take(unit))));
        return cards;
    }

    private Grid AddSpells()
    {
        var cards = new Grid(CardsInRow) { Gap = 10 };
        foreach (int spell in Garrison.AvailableSpells)
            cards.Add(Counted(spell, _spells[spell] = SpellCard(spell, () => TakeSpell(spell))));
        return cards;
    }

    private void Take(int unit)
    {
        if (Garrison.selectedUnits.Contains(unit))
            Return(unit);
        else if (Garrison.PickUnit(unit))
            Fill("card_select");
        else
        {
            UiRoot.Sound?.Invoke("failclick");
            Notices.Show(Vars.read_lok("fight_deck_full"));
        }
    }

    private void Return(int unit)
    {
        if (Garrison.UnpickUnit(unit))
            Fill("MinusAudio");
        else
            Refusal.Raise(new("txtReminderMissing_23"));
    }

    private void TakeSpell(int spell)
    {
        if (Garrison.selectedSpells[0] == spell)
        {
            ReturnSpell();
            return;
        }
        Garrison.PickSpell(spell);
        Fill("card_select");
    }

    private void ReturnSpell()
    {
        Garrison.UnPickSpell();
        Fill("MinusAudio");
    }

    private static Card UnitCard(int unit, Action clicked)
    {
        var card = TroopCards.OfOwn(unit, CardWidth);
        (card.Name, card.Clicked, card.Held) = ($"Unit {unit}", clicked, () => Tiles.Explain(unit));
        return card;
    }

    private static Card SpellCard(int spell, Action clicked)
    {
        var card = TroopCards.OfOwn(spell, CardWidth);
        (card.Name, card.Clicked, card.Held) = ($"Spell {spell}", clicked, () => Tiles.Explain(spell));
        return card;
    }
}
