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
    private const string ToldKey = "told_raid";

    protected override void OnShown()
    {
        PlayerData.Applied += Look;
        Look("");
    }

    protected override void OnHidden() => PlayerData.Applied -= Look;

    private void Look(string source)
    {
        StopRoutine(nameof(Tell));
        if (LoadBulkUserDataNew.bulkData?.raid_result is { loot.Length: > 0 } raid)
            Run(nameof(Tell), Tell(raid));
    }

    /// <summary>Whoever leaves the island before he has closed this is told when he returns.</summary>
    private IEnumerator Tell(RaidResult raid)
    {
        yield return new WaitForUIPanelDisappear();
        string record = GameJson.Write(raid);
        if (record != StoredSettings.GetText(ToldKey))
            hub.Show(() => new RaidPanel(raid.loot) { Closed = () => StoredSettings.Set(ToldKey, record) });
    }
}
