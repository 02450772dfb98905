using Velmor.Art;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>What waits in an area under clouds: who holds it, and what there will be room for.</summary>
public sealed class AreaInfoPanel : Panel
{
    private const int Sights = 4;

    /// <summary>By the area's key: who rules there, and the number under which its sights are written.</summary>
    private static readonly Dictionary<int, (int Boss, int Texts)> s_areas = new()
    {
        [AreaIds.LaboratoryHill] = (6118, 1),
        [AreaIds.CauldronCoast] = (6118, 2),
        [AreaIds.SouffleSummit] = (6123, 3),
        [AreaIds.PickleDeep] = (6127, 4),
        [AreaIds.MidnightBuffet] = (6127, 5),
        [AreaIds.SpiceMeadow] = (6118, 1),
    };

    public AreaInfoPanel(int key) : base(Vars.read_lok($"island_info_title_{key}"))
    {
        Width = 600;
        var (boss, texts) = s_areas[key];
        var sights = new Box(BoxLook.Inset) { Padding = 14, Gap = 6 };
        for (int i = 0; i < Sights; i++)
            sights.Add(new Row
            {
                Gap = 8,
                Children =
                {
                    new CheckMark(true, 22),
                    new Label(Vars.read_lok($"txtIsland{texts}Object{i}"), Theme.Body with { Size = 16 }) { Grow = 1 },
                },
            });
        Add(new Row
        {
            Gap = 16,
            Children =
            {
                new ItemTile($"{key}", Theme.Gold, 150) { AlignY = Align.Start },
                new Column { Grow = 1, Gap = 10, Children = { new Label(Vars.read_lok($"island_info_{key}"), Theme.Heading) { Wraps = true }, sights } },
            },
        });
        Add(new Row
        {
            Gap = 14,
            Children =
            {
                new ItemTile(Pictures.KeyOfEnemy(boss), Theme.Red, 84) { Tip = EntityNames.Of(boss) },
                new Label(Vars.read_lok($"island_info_boss_{key}"), Theme.Body with { Size = 16 }) { Wraps = true, Grow = 1, AlignY = Align.Center },
            },
        });
        var answers = new Row { Gap = 12, AlignX = Align.Center };
        if (Ways.Knows(key))
            answers.Add(new WayButton(() => Ways.Show(key)) { MinWidth = 170 });
        answers.Add(Confirm = new Button(Vars.read_lok("btnAllRight")) { MinWidth = 170, Clicked = Close });
        Add(answers);
    }

    public static bool Knows(int key) => Areas.Plots.ContainsKey(key);
}
