using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>The glass cabinet: cutlery from all over the sea, and the statues that chocolate shards buy.</summary>
public sealed class CabinetPanel : Panel
{
    private const int Place = 2;

    public CabinetPanel() : base(Vars.read_lok("treasures_title"))
    {
        (Width, Height) = (920, 580);
        Add(new Tabs
        {
            { Vars.read_lok("treasures_cutlery"), "402", new FindsPage() },
            { Vars.read_lok("treasures_statues"), $"{EntityIds.ChocolateShards}", new StatuesPage(), "Secret shards" },
        });
    }

    /// <summary>Adds its button to the home screen once there is something to put behind the glass.</summary>
    internal static void OfferOn(UIController hub) =>
        hub.Screen.Buttons.Offer(Place, "402", Vars.read_lok("treasures"), ButtonKind.Lead,
            () => hub.Show<CabinetPanel>(), isOpen: static () => HasFinds).Name = "Items";

    private static bool HasFinds =>
        PlayerData.GetValueForID(EntityIds.ChocolateShards) > 0 || FindsPage.Kinds.Any(static kind => PlayerData.GetValueForID(kind) > 0)
        || PlayerQuests.StatusOf(QuestIds.Cutlery) >= QuestStatusE.active || PlayerQuests.StatusOf(QuestIds.Statues) >= QuestStatusE.active;
}
