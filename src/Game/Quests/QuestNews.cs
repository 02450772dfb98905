using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Tells once what the player has from some quests beside their reward: places underground that can be used now.</summary>
internal sealed class QuestNews : Component
{
    private const string Told = "general_notif_";

    /// <summary>Quests, and the picture of what is new.</summary>
    private static readonly Dictionary<int, int> s_showGeneralNotif = new()
    {
        [QuestIds.EmberGate] = 250,
        [10209] = 409,
        [10210] = 251,
        [QuestIds.FirstCave] = EntityIds.ChocolateShards,
    };

    protected override void OnShown() => QuestControllerNew.Finished += Tell;

    protected override void OnHidden() => QuestControllerNew.Finished -= Tell;

    private static void Tell(LiveQuest quest)
    {
        string key = $"{Told}{quest.Id}";
        if (!s_showGeneralNotif.TryGetValue(quest.Id, out int picture) || StoredSettings.GetInt(key) != 0 || UIController.uic is not { } hub)
            return;
        StoredSettings.Set(key, 1);
        hub.InfofinishOn(Vars.read_lok($"task_{quest.Id}_title"), Vars.read_lok(key), picture);
    }
}
