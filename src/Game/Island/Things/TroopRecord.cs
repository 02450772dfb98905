using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.Island;

/// <summary>How a troop has done in the player's battles, as the server has counted it.</summary>
internal sealed class TroopRecord : Column
{
    public TroopRecord(int unit)
    {
        Gap = 8;
        Show(new BulkUnitStats());
        Load(unit).LogFailure();
    }

    private async Task Load(int unit)
    {
        string? answer = await HttpClient.GetUnitStats();
        if (answer.IsRefusal() || !this.Exists())
            return;
        if (GameJson.Read<BulkUnitsStats>(answer).unit_stats.GetValueOrDefault(unit) is { } record)
            Show(record);
    }

    private void Show(BulkUnitStats record)
    {
        foreach (var old in Children.ToArray())
            old.Destroy();
        var box = new Box(BoxLook.Inset) { Padding = 16, Gap = 12 };
        foreach (var (text, value) in new[]
        {
            ("record_won", record.match_won), ("record_lost", record.match_lost), ("record_spawned", record.times_spawned), ("record_died", record.times_died),
            ("record_dealt", record.damage_dealt), ("record_taken", record.damage_taken),
        })
        {
            box.Add(Line(text, value.Grouped()));
        }
        box.Add(Line("record_time", Countdown.Long(record.time_alive)));
        Add(box);
    }

    private static Row Line(string text, string value) => new()
    {
        Children = { new Label(Vars.read_lok(text), Theme.Body with { Size = 16 }) { Grow = 1 }, new Label(value, Theme.Heading with { Size = 19 }) },
    };
}
