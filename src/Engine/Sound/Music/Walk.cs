namespace Velmor.Engine.Sound.Music;

/// <summary>
/// The way through the sections of a score. Of the ways on it takes one that was heard least: chance alone would
/// come back to a favourite.
/// </summary>
internal sealed class Walk(Score score, Random random)
{
    private readonly Dictionary<string, int> _heard = [];
    private string _next = score.Sections.Keys.First();

    public string Next()
    {
        var name = _next;
        _heard[name] = Heard(name) + 1;
        var ways = score.Sections[name].Next;
        var least = ways.Min(Heard);
        var fresh = ways.Where(way => Heard(way) == least).ToArray();
        _next = fresh[random.Next(fresh.Length)];
        return name;
    }

    private int Heard(string section) => _heard.GetValueOrDefault(section);
}
