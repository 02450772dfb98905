using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Net;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Rules.World;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Fight.Defence;

/// <summary>
/// Sets up who guards the village, or a ship. Every change is saved at once; a guard shows when the server has him, his place
/// and his card are taken from the press on. Guards stay in the garrison's count, so a card counts those who stand nowhere yet.
/// </summary>
/// <param name="dockId">The ship's; 0 for the village.</param>
/// <param name="places">Every place of this defence, by location.</param>
internal sealed class DefenseSetupController(int dockId, DefenseSetupScreen screen, IReadOnlyDictionary<int, DefenseSlot> places, Action leave) : Component
{
    private const string FormationKey = "formationId";

    private readonly Dictionary<int, DefenseSetupCard> _cards = [];
    private readonly List<DefenseFormation> _formations = [];

    /// <summary>One for village and ships, which share the troops, and for every visit: whoever comes back sees what he has done.</summary>
    private readonly OneAtATime _work = OneAtATime.Of("guards");

    private DefenseSlot? _selected;

    /// <summary>The screen shows who stands where. Until it does, no press can mean anything.</summary>
    private bool _isKnown;

    /// <summary>The player has said so, and waits until the server has heard everything.</summary>
    private bool _isReady;

    public int formationId { get; private set; }

    private bool IsVillage => dockId == 0;

    private bool TakesOrders => _isKnown && !_isReady;

    /// <summary>With which the village was last made ready.</summary>
    private int StoredFormation => IsVillage ? Math.Clamp(StoredSettings.GetInt(FormationKey), 0, Formations.OfVillage.Count - 1) : 0;

    private IEnumerable<DefenseSlot> Shown => places.Values.Where(static slot => slot.Node.Active);

    private IEnumerable<DefenseSlot> Troops => places.Values.Where(static slot => slot is { isSet: true, isUnit: true });

    /// <summary>A place was tapped: whoever stands there steps down, and the cards for it come up.</summary>
    public void Select(DefenseSlot slot)
    {
        // Whoever presses where somebody is expected has not seen him yet.
        if (!TakesOrders || slot.IsExpecting)
            return;
        Choose(slot);
        screen.ShowCards(slot.isUnit);
        if (slot.isSet)
            Dismiss(slot);
    }

    public void UnsetAll()
    {
        if (!TakesOrders)
            return;
        foreach (var slot in Troops.ToArray())
            Dismiss(slot);
    }

    public void Finish()
    {
        if (!TakesOrders)
            return;
        _isReady = true;
        _work.DoInTurn(Close).LogFailure();
    }

    protected override void OnStarted()
    {
        if (IsVillage)
        {
            _formations.AddRange(Enumerable.Range(0, Formations.OfVillage.Count).Select(id => new DefenseFormation(id, SetFormation)));
            screen.AddFormations(_formations);
        }
        Apply(StoredFormation);
        Forget();
        _work.DoInTurn(Load).LogFailure();
    }

    private async Task Load()
    {
        var guards = await Guards.Read(dockId);
        if (!Node.Exists())
            return;
        if (guards is null)
        {
            Refusal.Raise(Refusal.Server);
            leave();
            return;
        }

        if (_cards.Count == 0)
        {
            AddCards(isUnit: true, ItemTypeE.UNIT, guards);
            AddCards(isUnit: false, ItemTypeE.SPELL, guards);
            if (IsVillage)
                screen.AddRisk();
            // The last visit may have been ready only now.
            formationId = StoredFormation;
        }
        foreach (var card in _cards.Values)
            card.Amount = FreeOf(card.Id, guards);
        foreach (var slot in places.Values)
            slot.Put(guards.GetValueOrDefault(slot.id));
        var chosen = _selected;
        Apply(FormationOf([.. Troops.Select(static slot => slot.id)]));
        // Whoever was told that somebody is missing may send another one at once.
        if (chosen is { isSet: false, Node.Active: true })
            Choose(chosen);
        (_isKnown, _isReady) = (true, false);
    }

    private void AddCards(bool isUnit, ItemTypeE kind, Dictionary<int, int> guards)
    {
        foreach (var entity in GameEntityStorage.Instance.Get().Where(entity => entity.Amount > 0 && EntityKinds.Of(entity.ID) == kind))
            _cards[entity.ID] = new(entity.ID, FreeOf(entity.ID, guards), CardClik);
        var cards = _cards.Values.Where(card => EntityKinds.Of(card.Id) == kind)
            .OrderBy(static card => card.Amount < 1).ThenBy(static card => card.Id).ToArray();
        if (isUnit && cards.Length > 0)
            cards[0].Name = GuideNames.FirstDefender;
        screen.AddCards(isUnit, cards);
    }

    private static int FreeOf(int item, Dictionary<int, int> guards) =>
        (GameEntityStorage.Instance.Get(item)?.Amount ?? 0) - guards.Values.Count(guard => guard == item);

    /// <summary>The one that was chosen last; another one if guards stand outside it, so that nobody is hidden.</summary>
    private int FormationOf(int[] guarded) => !IsVillage ? 0 : Enumerable.Range(0, Formations.OfVillage.Count).OrderBy(id => id != formationId)
        .MinBy(id => guarded.Count(location => !Formations.OfVillage[id].Contains(location)));

    private void SetFormation(int id)
    {
        if (!TakesOrders || id == formationId)
            return;
        if (!Troops.Any())
        {
            Apply(id);
            return;
        }
        Modals.Open(new ConfirmationPanel(Vars.read_lok("defence_change"), () =>
        {
            UnsetAll();
            Apply(id);
        }));
    }

    private void Apply(int id)
    {
        formationId = id;
        foreach (var formation in _formations)
            formation.ToggleImage(formation.id == id);
        foreach (var slot in places.Values)
            slot.Node.Active = !IsVillage || Formations.OfVillage[id].Contains(slot.id);
        Choose(null);
        Count();
    }

    /// <summary>Each press sends one more, to the place that was chosen when it was pressed; the next free one is then chosen.</summary>
    private void CardClik(int id)
    {
        var slot = _selected;
        if (!TakesOrders || slot is null || slot.isSet || slot.isUnit != (EntityKinds.Of(id) == ItemTypeE.UNIT) || _cards[id].Amount < 1)
            return;
        _cards[id].Amount--;
        slot.Expect(id);
        if (Shown.FirstOrDefault(next => !next.isSet && next.isUnit == slot.isUnit) is { } free)
            Choose(free);
        Send(() => IsVillage ? HttpClient.UnitSlotAddItem(slot.id, id, 1) : HttpClient.ShipUnitSlotAddItem(dockId, slot.id, id, 1), () =>
        {
            // He may have been called back while he was still on his way.
            if (slot.unit != id)
                return;
            slot.Put(id);
            UiRoot.Sound?.Invoke("card_select");
        });
    }

    private void Dismiss(DefenseSlot slot)
    {
        if (_cards.GetValueOrDefault(slot.unit) is { } card)
            card.Amount++;
        slot.Put(0);
        Send(() => IsVillage ? HttpClient.UnitSlotRemoveItems(slot.id) : HttpClient.ShipUnitSlotRemoveItems(dockId, slot.id));
    }

    /// <summary>The server hears one order after the other, also of somebody who has left meanwhile.</summary>
    private void Send(Func<Task<string?>> order, Action? obeyed = null)
    {
        Count();
        _work.DoInTurn(async () =>
        {
            string? answer = await order();
            // A card or a place that was pressed does not itself await the answer.
            if (answer is null)
                HttpClient.LosePress();
            if (!Node.Exists())
                return;
            if (!answer.IsRefusal())
                obeyed?.Invoke();
            else if (_isKnown)
                LookAgain();
        }).LogFailure();
    }

    /// <summary>The troops may have been spent with another program: whatever else was ordered, the screen then shows what has come of it.</summary>
    private void LookAgain()
    {
        Forget();
        Refusal.Raise(Refusal.Server);
        _work.DoInTurn(async () =>
        {
            await PlayerData.SyncEntitesWithServerData("guards");
            await Load();
        }).LogFailure();
    }

    /// <summary>Until it is known who stands where, no place looks free and nobody as if he could be sent away.</summary>
    private void Forget()
    {
        _isKnown = false;
        foreach (var slot in places.Values)
            slot.Expect(slot.unit);
    }

    private void Choose(DefenseSlot? slot)
    {
        _selected?.IsSelected = false;
        _selected = slot;
        slot?.IsSelected = true;
    }

    private void Count()
    {
        screen.ShowOrders(places.Values.Any(static slot => slot.isSet));
        if (IsVillage)
            screen.ShowRisk(PlayerData.GetValueForID(BuildingIds.Headquarters), places.Values.Count(static slot => slot.isSet));
    }

    private async Task Close()
    {
        // Not before he has seen who is missing.
        if (!_isKnown)
            return;
        UnifiedAnalyticsHelper.TrySendEvent("SetupDefense");
        if (PlayerData.GetValueForID(TokenIds.TokenDefence) < 1 && PlayerQuests.IsRunning(QuestIds.Defence))
            await QuestControllerNew.BuyToken(TokenIds.TokenDefence);
        StoredSettings.Set(FormationKey, formationId);
        if (Node.Exists())
            leave();
    }
}
