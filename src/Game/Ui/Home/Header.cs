using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;

namespace Velmor.Ui;

/// <summary>Who the player is and what the player has, along the upper edge.</summary>
public sealed class Header : Row
{
    private static readonly int[] s_goods = [201, 202, 203];

    private readonly Label _level = new("1", Theme.Large with { Size = 18, Outline = Theme.Rgb(0x1C4A78) })
    {
        AlignX = Align.Center,
        AlignY = Align.Center,
        Margin = (0, 3, 0, 0),
    };
    private readonly ProgressBar _experience = new(0, Theme.Rgb(0x5AB4F0))
    {
        Width = 172,
        Height = 23,
        Margin = (26, 9, 0, 0),
        // The star of the level lies over its beginning.
        Padding = (20, 0, 6, 0),
    };
    private readonly Label _power = new("", Theme.Bright with { Size = 15.5f });
    /// <summary>The other upper corner is the star's.</summary>
    private readonly Badge _talentPoints = new() { AlignX = Align.Start, Margin = (-5, -5, 0, 0) };
    private readonly CounterPill _gold = Explained(EntityIds.Gold);
    private readonly CounterPill _rubies;
    private readonly CounterPill[] _stock = [.. s_goods.Select(static id => Explained(id, 96))];

    public Header(Action openProfile, Action openRanks, Action openLeague, Action openShop)
    {
        _rubies = new($"{EntityIds.Rubies}", PlayerData.GetValueForID(EntityIds.Rubies), Aloud(openShop))
        {
            Name = "Rubies",
            Tip = Vars.read_lok("resource_3002"),
        };
        (AlignX, AlignY) = (Align.Start, Align.Start);
        Margin = (14, 10, 70, 0);
        Gap = 4;
        Face = new Face(PlayerData.AvatarId, 68) { Name = "Avatar", Clicked = openProfile };
        Face.Add(_talentPoints);
        (Medal.Clicked, _power.Clicked, League.Clicked) = (Aloud(openRanks), Aloud(openRanks), Aloud(openLeague));
        // What lies behind is not meant by a press on a number.
        _experience.Solid = true;
        Add(Face);
        Add(new Column
        {
            Gap = 0,
            AlignY = Align.Start,
            Margin = (-12, 0, 0, 0),
            Children =
            {
                new Overlay
                {
                    _experience,
                    new Overlay
                    {
                        Width = 46,
                        Height = 42,
                        AlignX = Align.Start,
                        AlignY = Align.Start,
                        Children = { new Icon($"{EntityIds.Experience}", 60) { Margin = (-7, -10) }, _level },
                    },
                },
                new Row { Gap = 5, Margin = (20, -4, 0, 0), Children = { Medal, _power, League } },
            },
        });
        foreach (var pill in (CounterPill[])[_gold, _rubies, .. _stock])
        {
            pill.AlignY = Align.Start;
            Add(pill);
        }
        Refresh();
    }

    /// <summary>Like the other ways from the home screen into a window.</summary>
    private static Action Aloud(Action open) => () =>
    {
        UiRoot.Sound?.Invoke("MainUIAudio");
        open();
    };

    /// <summary>Begins with what is held: whoever comes home from a fight has not become poor for a moment.</summary>
    private static CounterPill Explained(int id, float width = 112) =>
        new($"{id}", PlayerData.GetValueForID(id)) { MinWidth = width, Tip = EntityNames.Of(id), Clicked = () => Tiles.Explain(id) };

    public Face Face { get; }

    public RankSign Medal { get; } = new(RankKind.Medal, 30);

    public RankSign League { get; } = new(RankKind.League, 28);

    /// <summary>Where gold that flies to the player lands.</summary>
    public CounterPill Gold => _gold;

    public CounterPill Rubies => _rubies;

    /// <summary>Where something that flies to the player lands; nothing for what is not counted here.</summary>
    public SKPoint? PlaceOf(int id) => id switch
    {
        EntityIds.Gold => _gold.Target,
        EntityIds.Rubies => _rubies.Target,
        EntityIds.Experience => new(_level.ScreenBounds.MidX, _level.ScreenBounds.MidY),
        _ => Array.IndexOf(s_goods, id) is >= 0 and var place ? _stock[place].Target : null,
    };

    /// <summary>"7 999/8 000": power points and the next medal's threshold.</summary>
    public string Power { get => _power.Text; set => _power.Text = value; }

    public void Refresh()
    {
        _gold.Amount = PlayerData.PlayerGolds;
        _gold.Limit = StoreRules.CapacityOf(PlayerHoldings.Now, Vars.MetaBuildingD, BuildingIds.Bank);
        _rubies.Amount = PlayerData.GetValueForID(EntityIds.Rubies);
        for (var i = 0; i < s_goods.Length; i++)
            _stock[i].Amount = PlayerData.GetValueForID(s_goods[i]);
        // During the lessons one thing is enough.
        _talentPoints.Count = Vars.tutorialMode ? 0 : PlayerData.PlayerSkillPoints;
        _level.Text = $"{PlayerData.ShownLevel}";
        _experience.Value = PlayerData.LevelShare;
        int experience = PlayerData.Experience, next = PlayerData.ExperienceOfNextLevel;
        // At the last level there is nothing to compare with, and two millions have no room beside the star.
        _experience.Text = next > experience ? $"{experience.Grouped()} / {next.Grouped()}" : experience.Grouped();
        _experience.Tip = $"{EntityNames.Of(EntityIds.Experience)}: {_experience.Text}";
    }
}
