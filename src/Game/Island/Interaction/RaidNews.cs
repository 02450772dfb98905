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
        if (LoadBulkUserDataNew.bulkData?.raid_result is not { } raid)
            return;
        string record = raid.loot.Length == 0 ? "" : GameJson.Write(raid);
        if (record == StoredSettings.GetText(ToldKey))
            return;
        StoredSettings.Set(ToldKey, record);
        if (raid.loot.Length > 0)
            Run(Tell(raid));
    }

    private IEnumerator Tell(RaidResult raid)
    {
        yield return new WaitForUIPanelDisappear();
        hub.Show(() => new RaidPanel(raid.loot));
    }
}
