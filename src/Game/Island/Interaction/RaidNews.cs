using System.Collections;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Rules;
using Velmor.Rules.Records;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>Tells of a raid once, however often the server's record still names it.</summary>
public sealed class RaidNews(UIController hub) : Component
{
    /// <summary>Several players may take turns at this computer, each with a last raid of his own.</summary>
    private const int Remembered = 8;

    private static string[] Told => StoredSettings.GetText(Vars.ToldRaids).Split('\n');

    protected override void OnShown()
    {
        PlayerData.Applied += Look;
        Look("");
    }

    protected override void OnHidden() => PlayerData.Applied -= Look;

    private void Look(string source)
    {
        if (LoadBulkUserDataNew.bulkData?.raid_result is not { loot.Length: > 0 } raid)
            return;
        // One that still waits for its turn keeps it when the next one comes.
        string record = GameJson.Write(raid);
        StopRoutine(record);
        Run(record, Tell(raid, record));
    }

    /// <summary>Whoever leaves the island before he has seen this is told when he returns.</summary>
    private IEnumerator Tell(RaidResult raid, string record)
    {
        yield return new WaitForUIPanelDisappear();
        if (Told.Contains(record))
            yield break;
        hub.Show(() => new RaidPanel(raid.loot));
        StoredSettings.Set(Vars.ToldRaids, string.Join('\n', Told.Prepend(record).Take(Remembered)));
    }
}
