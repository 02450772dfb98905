namespace Velmor.Model;

/// <summary>Who plays when nobody else is there.</summary>
public static partial class Vars
{
    /// <summary>Names for computer opponents.</summary>
    public static readonly IReadOnlyList<string> names =
    [
        "Salty Bramble", "Captain Dumpling", "Maple Thunder", "Rusty Whisk", "Granny Anchor",
        "Pepper Finch", "Brave Turnip", "Sleepy Kraken", "Olive Storm", "Mister Crumbs",
        "Ginger Tide", "Lady Marmalade", "Wobbly Otter", "Tiny Cannon", "Basil Flint",
        "Jolly Radish", "Copper Ladle", "Uncle Barnacle", "Foggy Muffin", "Swift Parsnip",
        "Honey Badgerson", "Misty Kettle", "Bold Noodle", "Sergeant Plum", "Dizzy Pelican",
        "Wild Saffron", "Cozy Tempest", "Baron Biscuit", "Lucky Limpet", "Crispy Gale",
        "Doctor Mango", "Silent Beetroot", "Merry Gullwing", "Stormy Custard", "Hazel Driftwood",
        "Major Pickle", "Velvet Shark", "Sunny Cinder", "Old Peppercorn", "Rapid Snail",
        "Clover Quartz", "Noble Pancake", "Spicy Lantern", "Quiet Typhoon", "Button Magpie",
        "Hungry Compass", "Bouncy Boulder", "Duchess Fennel", "Frosty Waffle", "Grumpy Coral",
    ];
}
