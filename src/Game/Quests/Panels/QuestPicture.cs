using Velmor.Art;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Rules.Village;
using Velmor.Rules.World;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Quests;

/// <summary>The picture of what a quest is about. Fights and visits are no things, so a sign stands for them.</summary>
internal static class QuestPicture
{
    private static readonly Dictionary<string, string> s_signs = new()
    {
        [nameof(QuestTypeE.baloon)] = nameof(Symbol.Chest),
        [nameof(QuestTypeE.OpenRewardWheel)] = nameof(Symbol.Chest),
        [nameof(QuestTypeE.ShowStarterPack)] = nameof(Symbol.Chest),
        [nameof(QuestTypeE.tradeWithSamuel)] = nameof(Character.Samuel),
        [nameof(QuestTypeE.tradeWithMikeBuy)] = nameof(Character.Mike),
        [nameof(QuestTypeE.tradeWithMikeSell)] = nameof(Character.Mike),
        [nameof(QuestTypeE.tradeWithKarlos)] = nameof(Character.Karlos),
        [nameof(QuestTypeE.buyship)] = $"{TokenIds.TokenBuyShip}",
        [nameof(QuestTypeE.tradeGlobalMarketBuy)] = $"{TokenIds.TokenTradeBuy}",
        [nameof(QuestTypeE.tradeGlobalMarketSell)] = $"{TokenIds.TokenTradeBuy}",
        [nameof(QuestTypeE.worldMap)] = $"{KingSoup.Id}",
        [nameof(QuestTypeE.FightPirate)] = nameof(Symbol.Swords),
        [nameof(QuestTypeE.setDefenceVillage)] = nameof(Symbol.Shield),
        [nameof(QuestTypeE.ShowUnitInfo)] = nameof(Symbol.Cards),
        [nameof(QuestTypeE.ShowSpeedUp)] = $"{SpeedUps.OfShortFilm}",
        [nameof(QuestTypeE.special)] = nameof(Symbol.Slate),
        [nameof(QuestTypeE.ShowOrder)] = nameof(Symbol.Book),
        [nameof(QuestTypeE.ShowItems)] = $"{EntityIds.FirstChest}",
        [nameof(QuestTypeE.ShowItemsShards)] = $"{EntityIds.DonutShards}",
        [nameof(QuestTypeE.ShowItemsSecretShards)] = $"{EntityIds.ChocolateShards}",
        [nameof(QuestTypeE.ShowSuperTroopers)] = $"{(int)CardTypeE.CookieSquadSniper}",
    };

    /// <summary>Key of the picture.</summary>
    public static string Of(LiveQuest quest)
    {
        string type = quest.Definition.type;
        if (type is nameof(QuestTypeE.BeatShip) or nameof(QuestTypeE.BeatIsland) && quest.Definition.stop_requirements.state?.counters is [var beaten])
            return OfFoe(isShip: beaten.id == CounterIds.ShipsBeaten);
        if (s_signs.TryGetValue(type, out string? sign))
            return sign;
        int subject = Pictures.SubjectOf(quest.Subject);
        if (ModelCatalogue.Has(subject))
            return $"{subject}";
        // Whoever gives it knows what it is about.
        return IsFight(type) ? nameof(Symbol.Swords) : Pictures.KeyOf(Speaker.Of(quest.Definition.npc_id).Character);
    }

    /// <summary>Key of the picture of whoever is to be beaten on the world map.</summary>
    public static string OfFoe(bool isShip) => isShip ? nameof(Symbol.Ship) : Pictures.KeyOfEnemy((int)CardTypeE.MeatballDevilVehicle);

    private static bool IsFight(string type) =>
        type.StartsWith("fight", StringComparison.OrdinalIgnoreCase) || type.StartsWith("Beat", StringComparison.Ordinal);
}
