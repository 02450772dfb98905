using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.Island;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.Records;
using Zurazar;
using static Velmor.Gallery.VillageGallery;

namespace Velmor.Gallery;

/// <summary>The choice of troops and spells before a fight. It opens only with decks that a server keeps.</summary>
internal static class DeckGallery
{
    public static readonly (string Name, Func<CameraClickOnObject, Task> Open)[] Windows =
    [
        ("Deck", static _ => OpenDecks()),
        ("Deck Spells", static async _ =>
        {
            GameEntityStorage.Instance.AddUnknowItem(QuestIds.questForSpellCraft, 1);
            await OpenDecks();
            Modals.Top!.SelfAndDescendants().OfType<Tabs>().Single().Selected = 1;
        }),
    ];

    /// <summary>With a full deck and two kinds to spare.</summary>
    private static async Task OpenDecks()
    {
        int[] kinds = [6101, 6104, 6110, 6105, 6114, 6121, 6102, 6122, 6106, 6111];
        await HttpClient.InsertRewards([.. kinds.Select(static kind => new GameEntity(kind + EntityIds.UnitToTech, 1)),
            .. kinds.Select(static kind => new GameEntity(kind, kind % 7 * 17 + 1)), new(6005, 5), new(6001, 3), new(6007, 2)]);
        await BuildingsController.bcc!.Synchronise("gallery");
        await HttpClient.UpdateDeck(DeckRules.Names[0],
            kinds.Take(DeckRules.MostUnits).ToDictionary(static kind => kind, static kind => new DeckDataUnits { id = kind }), 6005);
        GarrisonPanel.Prepare();
        await UntilOpen();
    }
}
