using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Rules.Village;

namespace Velmor.Ui;

/// <summary>A part of the talent tree, with a colour and the places of its fruits.</summary>
internal sealed record Bough(SKColor Color, IReadOnlyDictionary<int, SKPoint> Fruits)
{
    /// <summary>The page on which the tree grows.</summary>
    public static readonly SKSize Page = new(690, 572);

    /// <summary>The root, then kitchens, troops and treasures.</summary>
    public static readonly IReadOnlyList<Bough> All =
    [
        new(Theme.Gold, new Dictionary<int, SKPoint> { [SkillTree.Root] = new(345, 482) }),
        new(Theme.Rgb(0x78BC3C), new Dictionary<int, SKPoint>
        {
            [4305] = new(218, 432), [4306] = new(110, 362), [4307] = new(64, 250), [4317] = new(96, 138), [4432] = new(194, 276),
        }),
        new(Theme.Orange, new Dictionary<int, SKPoint>
        {
            [4315] = new(345, 370), [4220] = new(345, 262), [4215] = new(288, 172), [4431] = new(258, 66), [4213] = new(402, 172), [4433] = new(432, 66),
        }),
        new(Theme.Teal, new Dictionary<int, SKPoint>
        {
            [4202] = new(472, 432), [4204] = new(580, 362), [4209] = new(626, 250), [4210] = new(594, 138), [4218] = new(496, 276), [4219] = new(520, 66),
        }),
    ];

    public static Bough Of(int talent) => All.First(bough => bough.Fruits.ContainsKey(talent));

    /// <summary>Where a fruit hangs on the page.</summary>
    public static SKPoint PlaceOf(int talent) => Of(talent).Fruits[talent];
}
