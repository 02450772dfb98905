/*
 * Shows the talents and spends points on the chosen one. A click on a fruit arrives in Choose, a
 * press on the button goes through UpgradeSkillCard to Learn, which asks the server and then syncs
 * PlayerData. Refresh brings tree, counter and card up to date from PlayerData and two fields:
 * _chosen, whose talent fills the card, and _refusal, which stands in for the title. A watch
 * started in the constructor also calls Refresh when there is news.
 */
using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules.Entities;
using Zurazar;

namespace Velmor.Ui;

/// <summary>The talents: the tree on the left page, the chosen fruit and the way to spend points on it on the right one.</summary>
public sealed class SkillTreeController : Panel
{
    private readonly Espalier _tree;
    private readonly CounterPill _points = new($"{EntityIds.SkillPoints}", PlayerData.PlayerSkillPoints)
    {
        Floats = true,
        AlignX = Align.Start,
        AlignY = Align.Start,
        Margin = (34, 12, 0, 0),
    };
    private readonly Column _card = new() { Width = 292, AlignY = Align.Stretch, Gap = 12, Padding = (6, 10) };
    private readonly RecordWatch _watch = new();
    private readonly OneAtATime _spending = OneAtATime.Of("talents");
    /// <summary>
    /// One of the tree's own fruits, as Refresh finds the selected one by comparing with it. It
    /// must be set before the first Refresh, which fills the card from it.
    /// </summary>
    private SkillTreeElement _chosen;
    /// <summary>
    /// Outlasts a Refresh; it goes when Choose sets it back to null.
    /// </summary>
    private string? _refusal;

    public SkillTreeController() : base(Vars.read_lok("txtTalents"))
    {
        _tree = new Espalier(Choose);
        _points.Tip = Vars.read_lok("txtTalentPoints");
        _tree.Add(_points);
        Add(new Row { Gap = 18, Children = { _tree, _card } });
        _chosen = _tree.Next;
        Refresh();
        Motion.Run(this, _ =>
        {
            // Refresh destroys the card and its button, so it waits while a press is held. HasNews
            // stays set meanwhile, and a later turn picks it up.
            if (_watch.HasNews && !HoldsPress)
            {
                _watch.HasNews = false;
                Refresh();
            }
            return true;
        }, "watch");
    }

    /// <summary>Spends a point on the chosen talent. The server counts it; nothing changes here unless it has.</summary>
    public Task UpgradeSkillCard() => Learn(_chosen.Talent);

    /// <summary>
    /// The talent is handed in, so choosing another fruit during the wait does not change where the
    /// point goes.
    /// </summary>
    private Task Learn(Talent talent) => _spending.Do(async () =>
    {
        // Known from PlayerData, so this is refused without asking the server; the reason appears
        // in place of the title.
        if (talent.IsLearned || PlayerData.PlayerSkillPoints < 1)
        {
            _refusal = Vars.read_lok(talent.IsLearned ? "txtSkillMaxed" : "txtPointsSpent");
            UiRoot.Sound?.Invoke("failclick");
            Refresh();
            return;
        }
        if ((await HttpClient.UserAddSkillPoints(talent.Id, 1)).IsRefusal())
        {
            Refusal.Raise(Refusal.Server);
            return;
        }
        // Talent reads its points and level from PlayerData, so the sync has to come before the
        // celebration and the second look at IsLearned.
        await PlayerData.SyncEntitesWithServerData("Skill unlock");
        // The panel may be gone after the two waits. What the talent teaches is announced at home
        // all the same.
        if (this.Exists())
            Celebrate(_tree[talent.Id]);
        // It was not learned when this began, so being learned now means that this point completed
        // it. A talent without techs gives an empty array and announces nothing.
        if (talent.IsLearned && talent.Techs.Select(tech => new GameEntity(tech, 1)).ToArray() is { Length: > 0 } taught)
            UIController.AtHome(home => home.SetNewCards(talent.Title, taught, pWait: false));
    }, talent.Id);

    private void Celebrate(SkillTreeElement fruit)
    {
        UiRoot.Sound?.Invoke("talenttreeppgrade");
        // First the new stage and points, then the bounce, so that the fruit moves in its new
        // look.
        Refresh();
        fruit.Bounce();
        var talent = fruit.Talent;
        if (!talent.IsLearned)
            return;
        Confetti.Burst(_tree, new SKPoint(fruit.Bounds.MidX, fruit.Bounds.MidY), 22, 0.6f);
        if (_tree.IsInBlossom(talent.Id))
        {
            UiRoot.Sound?.Invoke("UnlockSpecial");
            // Goes through the whole bough, including the fruit that has just bounced.
            foreach (int other in Bough.Of(talent.Id).Fruits.Keys)
                _tree[other].Bounce(0.3f);
        }
    }

    private void Choose(SkillTreeElement fruit)
    {
        UiRoot.Sound?.Invoke("defaultclick");
        _chosen = fruit;
        // Cleared before Refresh, or the card would show the old refusal over the new talent.
        _refusal = null;
        Refresh();
    }

    private void Refresh()
    {
        _tree.Refresh();
        _points.Amount = PlayerData.PlayerSkillPoints;
        foreach (int id in Bough.All.SelectMany(static bough => bough.Fruits.Keys))
            _tree[id].IsSelected = _tree[id] == _chosen;
        FillCard(_chosen.Talent);
    }

    private void FillCard(Talent talent)
    {
        // The card is built anew each time, so no reference to one of its widgets may be kept.
        _card.DestroyChildren();
        _card.Add(new Icon(talent.Building == 0 ? $"{EntityIds.SkillPoints}" : $"{talent.Building}", 190) { AlignX = Align.Center });
        var title = Theme.Heading with { Size = 24, Color = _refusal is null ? Theme.Heading.Color : Theme.Missing };
        _card.Add(new Label(_refusal ?? talent.Title, title) { Wraps = true, TextAlign = Align.Center });
        _card.Add(new Label(talent.Description, Theme.Body with { Size = 17 }) { Wraps = true, TextAlign = Align.Center });
        if (talent.Percentage > 0)
            AddPercentage(talent);
        _card.Add(new Spacer());
        if (!talent.IsOpen)
        {
            string before = string.Join(", ", talent.Before.Select(static id => Vars.read_lok($"skill_title_{id}")));
            _card.Add(new Label(string.Format(Vars.read_lok("txtGrowsAfter"), before), Theme.Body with { Size = 16, Color = Theme.Missing })
            {
                Wraps = true,
                TextAlign = Align.Center,
            });
            // A closed talent names what it grows after and gets neither bar nor button.
            return;
        }
        // The cast keeps the fraction: 2 of 5 points fill 0.4 of the bar, where whole numbers
        // would give 0.
        _card.Add(new ProgressBar(talent.Points / (float)talent.MaxPoints, Bough.Of(talent.Id).Color)
        {
            Height = 26,
            Parts = talent.MaxPoints,
            Text = $"{talent.Points}/{talent.MaxPoints}",
        });
        // Grey follows the same test as the refusal in Learn. The button has no sound of its own,
        // since Learn and Celebrate play one that fits the outcome.
        _card.Add(new Button(Vars.read_lok("btnSpendPoint"))
        {
            Name = "Learn",
            Icon = $"{EntityIds.SkillPoints}",
            IconSize = 36,
            MinHeight = 58,
            FontSize = 19,
            Sound = null,
            Grey = talent.IsLearned || PlayerData.PlayerSkillPoints < 1,
            Clicked = () => UpgradeSkillCard().LogFailure(),
        });
    }

    /// <summary>The single points bring nothing yet: until the last one it is a promise.</summary>
    private void AddPercentage(Talent talent)
    {
        var look = talent.IsLearned ? Theme.Large with { Color = Bough.Of(talent.Id).Color.Lighter(0.3f) } : Theme.Heading;
        _card.Add(new Label($"{talent.Percentage} %", look with { Size = 38 }) { TextAlign = Align.Center });
        if (!talent.IsLearned)
            _card.Add(new Label(string.Format(Vars.read_lok("txtWorksWhenLearned"), talent.MaxPoints), Theme.Body with { Size = 16 })
            {
                Wraps = true,
                TextAlign = Align.Center,
            });
    }
}
