using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Events;

/// <summary>The lunchboxes that the player has won. The server packs them the moment they are opened.</summary>
public sealed class IslandChests(UIController hub) : Component
{
    private const int Place = 4;

    private IconButton? _button;

    public static IEnumerable<int> Kinds => Enumerable.Range(EntityIds.FirstChest, EntityIds.LastChest - EntityIds.FirstChest + 1);

    public static int Held => Kinds.Sum(PlayerData.GetValueForID);

    /// <summary>The sentence that says where more of a kind come from; null where nothing brings any.</summary>
    public static string? SourceOf(int kind) =>
        Connections.IsDailyReward(kind) ? Vars.read_lok("chest_from_tasks") : Connections.IsQuestReward(kind) ? Vars.read_lok("chest_from_quests") : null;

    public void Show() => hub.Show<ChestsPanel>();

    /// <summary>Opens one and shows what was in it, which is the player's from then on.</summary>
    public static Task Open(int chest) => OneAtATime.Of("lunchbox").DoInTurn(async () =>
    {
        if (PlayerData.GetValueForID(chest) < 1)
            return;
        string? answer = await HttpClient.OpenChest(chest - EntityIds.FirstChest + 1, chest);
        if (answer.IsRefusal())
        {
            Refusal.Raise(Refusal.Server);
            return;
        }
        var things = GameJson.Read<Prize>(answer).Things();
        UIController.AtHome(home => home.SetNewCards("", things, pWait: false, chest: chest));
        await PlayerData.SyncEntitesWithServerData("chest");
    });

    protected override void OnStarted() => InvokeLater("Look", Look, 0.5, repeatEvery: 0.5);

    private void Look()
    {
        int held = Held;
        if (_button is null && held > 0)
        {
            _button = hub.Screen.Buttons.Offer(Place, "Chest", Vars.read_lok("chests"), ButtonKind.Lead, Show);
            _button.Name = "Chests";
        }
        if (_button is null)
            return;
        _button.Active = held > 0;
        _button.Badge = held;
    }
}
