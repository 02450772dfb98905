namespace Velmor.Developer;

/// <summary>Daily events that ask for a star of each underground fight.</summary>
internal static class UndergroundEvents
{
    private const int FirstStar = 11510, Reward = 11500;

    public static IEnumerable<string> Make() => Enumerable.Range(-10, 90).Select(static step =>
    {
        int experience = (int)(step * 1.5f + 40);
        return DefinitionFile.Line(new
        {
            id = 0,
            index = 0,
            output = new { xp = new { @base = new[] { experience, experience }, factor = 0 }, items = One(Reward) },
            event_type = "fight",
            stop_requirements = new { items = One(FirstStar + step) },
        });
    });

    private static object[] One(int item) => [new { @base = new[] { 1, 1 }, factor = 0, id_list = new[] { item } }];
}
