/*
 * Ties unit ids to recipes that build a figure in the colour of its team and name the skeleton
 * that moves it. The level of a look is not read here, because higher ranks are units with ids of
 * their own: 6131 to 6145 hold ranks 1 to 3 of five figures and hand the rank to the same builder
 * that the plain unit uses. As each recipe has a skeleton, an ordinary portrait is simply the
 * shared model from the cache, unless the recipe brings a portrait of its own or a rounder one is
 * wanted.
 */
namespace Velmor.Art;

public static partial class ModelCatalogue
{
    /// <summary>
    /// Size is not worked into the mesh; it only comes out through SizeOf, and whoever places the
    /// unit has to apply it. A recipe without Size stands at 1, and one without Shot shoots in the
    /// recipe's default colour, as 6105 does on both counts. The ranked entries repeat the shot
    /// colour of their plain unit by hand, so a new colour for 6102 must also go into 6134, 6135
    /// and 6136.
    /// </summary>
    private static Dictionary<int, Recipe> Units => new()
    {
        [6101] = new((m, look) => m.Cookie(look.Team), Toon.Shooting) { Portrait = (m, look) => m.CookieSquad(look.Team) },
        [6102] = new((m, look) => m.Clementine(look.Team), Toon.Shooting) { Shot = 0xFFA23C },
        [6103] = new((m, look) => m.BigScoop(look.Team), Toon.Swinging) { Size = 1.25f },
        [6104] = new((m, look) => m.Leopold(look.Team), Vehicle.Firing) { Shot = 0x5A4A58 },
        [6105] = new((m, look) => m.Richie(look.Team), Toon.Shooting),
        [6106] = new((m, look) => m.Redmond(look.Team), Toon.Shooting) { Shot = 0xF0503C },
        [6107] = new((m, look) => m.Georgy(look.Team), Toon.Shooting) { Shot = 0x8FD04A },
        [6108] = new((m, look) => m.Pearl(look.Team), Vehicle.Firing) { Size = 1.1f, Shot = 0x5A4A58 },
        [6109] = new((m, look) => m.BoBanana(look.Team), Hovering.Instance) { Shot = 0xFFE060 },
        [6110] = new((m, look) => m.Mugsy(look.Team), Vehicle.Firing) { Size = 1.15f },
        [6111] = new((m, look) => m.Juliana(look.Team), Toon.Throwing) { Shot = 0xFFE060 },
        [6112] = new((m, look) => m.GravyBadger(look.Team), Toon.Throwing) { Shot = 0x7A4A30 },
        [6113] = new((m, look) => m.Lefty(look.Team), Toon.Throwing) { Shot = 0x8FD04A },
        [6114] = new((m, look) => m.Melvin(look.Team), Toon.Shooting) { Size = 1.1f, Shot = 0xF29AB0 },
        [6115] = new((m, look) => m.Duster(look.Team), Toon.Shooting) { Size = 0.85f, Shot = 0xFFFFFF },
        [6116] = new((m, look) => m.OldTin(look.Team), Vehicle.Firing) { Size = 1.15f },
        [6117] = new((m, look) => m.Chockball(look.Team), Rolling.Instance) { Size = 0.85f },
        [6118] = new((m, look) => m.MeatballDevil(look.Team), Toon.Swinging) { Size = 1.5f },
        [6119] = new((m, look) => m.ChockballMachine(look.Team), Standing.Instance) { Size = 1.15f },
        [6120] = new((m, look) => m.SaltySue(look.Team), Hovering.Instance) { Size = 1.1f, Shot = 0xFFFFFF },
        [6121] = new((m, look) => m.Beanie(look.Team), Vehicle.Flinging) { Shot = 0x7A4A30 },
        [6122] = new((m, look) => m.Tabasca(look.Team), Vehicle.Firing) { Size = 1.1f, Shot = 0xF0503C },
        [6123] = new((m, look) => m.ShogunSouffle(look.Team), Toon.Swinging) { Size = 1.5f },
        [6124] = new((m, look) => m.NinjaNacho(look.Team), Toon.Swinging),
        [6125] = new((m, look) => m.TomatoMortar(look.Team), Vehicle.Firing) { Shot = 0xF0503C },
        [6126] = new((m, look) => m.DocSprinkles(look.Team), Toon.Casting) { Shot = 0xFF8AD8 },
        [6127] = new((m, look) => m.BaronBrine(look.Team), Toon.Swinging) { Size = 1.5f },
        [6128] = new((m, look) => m.PotatoSpider(look.Team), Crawling.Instance) { Size = 1.1f },
        [6129] = new((m, look) => m.Sizzle(look.Team), Hovering.Instance),
        [6130] = new((m, look) => m.PinaPizza(look.Team), Hovering.Instance) { Size = 1.1f, Shot = 0xFF8AD8 },
        [6131] = SuperCookie(1),
        [6132] = SuperCookie(2),
        [6133] = SuperCookie(3),
        [6134] = new((m, look) => m.Clementine(look.Team, 1), Toon.Shooting) { Shot = 0xFFA23C },
        [6135] = new((m, look) => m.Clementine(look.Team, 2), Toon.Shooting) { Size = 1.05f, Shot = 0xFFA23C },
        [6136] = new((m, look) => m.Clementine(look.Team, 3), Toon.Shooting) { Size = 1.1f, Shot = 0xFFA23C },
        [6137] = new((m, look) => m.Leopold(look.Team, 1), Vehicle.Firing) { Shot = 0x5A4A58 },
        [6138] = new((m, look) => m.Leopold(look.Team, 2), Vehicle.Firing) { Size = 1.05f, Shot = 0x5A4A58 },
        [6139] = new((m, look) => m.Leopold(look.Team, 3), Vehicle.Firing) { Size = 1.1f, Shot = 0x5A4A58 },
        [6140] = new((m, look) => m.Richie(look.Team, 1), Toon.Shooting),
        [6141] = new((m, look) => m.Richie(look.Team, 2), Toon.Shooting) { Size = 1.05f },
        [6142] = new((m, look) => m.Richie(look.Team, 3), Toon.Shooting) { Size = 1.1f },
        [6143] = new((m, look) => m.Beanie(look.Team, 1), Vehicle.Flinging) { Shot = 0x7A4A30 },
        [6144] = new((m, look) => m.Beanie(look.Team, 2), Vehicle.Flinging) { Size = 1.05f, Shot = 0x7A4A30 },
        [6145] = new((m, look) => m.Beanie(look.Team, 3), Vehicle.Flinging) { Size = 1.1f, Shot = 0x7A4A30 },
    };

    /// <summary>
    /// The size grows by a twentieth with each rank: 1 gives 1, 2 gives 1.05 and 3 gives 1.1, the
    /// same steps that the other ranked units spell out. Both lambdas keep the rank, so that the
    /// picture shows a squad of the same rank as the model. Since the portrait is set, GetPortrait
    /// builds it anew and without the skeleton.
    /// </summary>
    private static Recipe SuperCookie(int rank) => new((m, look) => m.Cookie(look.Team, rank), Toon.Shooting)
    {
        Size = 0.95f + rank * 0.05f,
        Portrait = (m, look) => m.CookieSquad(look.Team, rank),
    };
}
