using Velmor.Art;
using Velmor.Engine;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules.Entities;
using Velmor.Rules.Underground;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Fight;

/// <summary>A series of fights below the island: the way down on the left, whoever waits there on the right.</summary>
public sealed class UndergroundUI : Panel
{
    private readonly UndergroundSeries _series;
    private readonly CakeShaft _shaft;
    private readonly StarRoad _road;
    private readonly UnderPanel _page;
    private readonly ScrollView _view;
    private readonly RecordWatch _watch = new();
    private readonly OneAtATime _opening = OneAtATime.Of("cellar chest");
    private UnderFight _chosen;

    /// <param name="justWon">The fight that the player comes from; 0 for none.</param>
    public UndergroundUI(UndergroundSeries series, int justWon = 0) : base(Vars.read_lok(series == UndergroundSeries.One ? "under_title_1" : "under_title_2"))
    {
        _series = series;
        _shaft = new CakeShaft(series, Garrison.GarrisonAvailableUnitIds.FirstOrDefault((int)CardTypeE.CookieSquadBody), Choose);
        _road = new StarRoad(series, Press);
        _page = new UnderPanel(StartFight);
        _view = new ScrollView { Width = CakeShaft.PageWidth, Height = 470, Grow = 0, Padding = 0, Children = { _shaft } };
        Add(new Row
        {
            Gap = 16,
            Children = { new Column { Gap = 8, Children = { new Box(BoxLook.Inset) { Padding = 5, Children = { _view } }, _road } }, _page },
        });
        // Whoever has gone back for more stars stays where he was; only the deepest fight leads on to the next.
        var won = _shaft.Fights.FirstOrDefault(fight => fight.id == justWon);
        bool leadsOn = _shaft.Next.lastAvailable && _shaft.Next.id == justWon + 1;
        _chosen = won is null || leadsOn ? _shaft.Next : won;
        Choose(_chosen);
        Motion.Run(this, _ =>
        {
            if (_watch.HasNews && !HoldsPress)
            {
                _watch.HasNews = false;
                Refresh();
            }
            return true;
        }, "watch");
        // He comes once the way down has come to rest, and stands clear of whoever is next.
        if (StoredSettings.GetInt(Vars.prefGeneralFirst) == 0)
            Motion.Run(this, 0.5f, static _ => { }, Welcome);
        // What is new is seen best from where the player was before.
        Motion.Run(this, justWon == 0 ? 0.01f : 0.05f, static _ => { }, () =>
        {
            _view.BringIntoView(won ?? _chosen);
            _shaft.Celebrate(justWon);
            if (leadsOn)
                Motion.Run(this, 1.2f, static _ => { }, () => _view.BringIntoView(_chosen));
        });
    }

    /// <summary>The server opens a chest once, for whoever has the stars.</summary>
    private async Task OpenChest(UndergroundChest chest)
    {
        if (!_road.IsReady(chest))
            return;
        if ((await HttpClient.BuyToken(chest.Token, 1)).IsRefusal())
        {
            Refusal.Raise(Refusal.Server);
            return;
        }
        UIController.AtHome(home => home.SetNewCards("", chest.Contents.Select(static content => new GameEntity(content.Id, content.Amount)),
            pWait: false, chest: EntityIds.FirstChest));
        await PlayerData.SyncEntitesWithServerData("underground chest");
    }

    /// <summary>On the first visit the general explains, from a safe place.</summary>
    private void Welcome()
    {
        StoredSettings.Set(Vars.prefGeneralFirst, 1);
        var words = Speaker.Of(Character.GeneralGreen).Remark(Vars.read_lok("under_welcome"));
        bool isAbove = _chosen.ScreenBounds.MidY > _view.ScreenBounds.MidY;
        (words.Floats, words.AlignX) = (true, Align.Start);
        (words.AlignY, words.Margin) = isAbove ? (Align.Start, (30, 46, 0, 0)) : (Align.End, (30, 0, 0, 84));
        words.Next = words.Destroy;
        Add(words);
        words.PopIn();
    }

    private void Press(UndergroundChest chest)
    {
        if (_road.IsReady(chest))
        {
            _opening.DoInTurn(() => OpenChest(chest)).LogFailure();
            return;
        }
        _chosen.IsSelected = false;
        _page.Show(chest, _road.Stars);
    }

    private void Choose(UnderFight fight)
    {
        _chosen.IsSelected = false;
        _chosen = fight;
        _chosen.IsSelected = true;
        _page.Show(fight, _series);
    }

    private void StartFight(int fight)
    {
        Close();
        FightEntries.PredefinedFight(fight);
    }

    private void Refresh()
    {
        _shaft.Refresh();
        _road.Refresh();
        if (_chosen.IsSelected)
            _page.Show(_chosen, _series);
    }
}
