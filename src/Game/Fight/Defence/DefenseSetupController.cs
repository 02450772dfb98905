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
/// Sets up who guards the village, or a ship. Every change is saved at once, and shows when the server has it; the guards
/// stay in the garrison's count, so a card counts those who stand nowhere yet.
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

    public int formationId { get; private set; }

    private bool IsVillage => dockId == 0;

    private IEnumerable<DefenseSlot> Shown => places.Values.Where(static slot => slot.Node.Active);

    /// <summary>A place was tapped: whoever stands there steps down, and the cards for it come up.</summary>
    public void Select(DefenseSlot slot)
    {
        int guard = slot.unit;
        Change(slot, async () =>
        {
            // Whoever pressed an empty place sends nobody away who has come there since.
            if (slot.isSet && slot.unit != guard)
                return true;
            Choose(slot);
            screen.ShowCards(slot.isUnit);
            return !slot.isSet || await Empty(slot);
        });
    }

    public void UnsetAll() => Change("clear", EmptyAll);

    public void Finish() => _work.Do(Close, "ready").LogFailure();

    protected override void OnStarted()
    {
        if (IsVillage)
        {
            _formations.AddRange(Enumerable.Range(0, Formations.OfVillage.Count).Select(id => new DefenseFormation(id, SetFormation)));
            screen.AddFormations(_formations);
            screen.AddRisk();
        }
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

        AddCards(isUnit: true, ItemTypeE.UNIT, guards);
        AddCards(isUnit: false, ItemTypeE.SPELL, guards);
        foreach (var (location, item) in guards.Where(guard => places.ContainsKey(guard.Key)))
            places[location].Put(item);
        Apply(FormationOf([.. places.Values.Where(static slot => slot is { isSet: true, isUnit: true }).Select(static slot => slot.id)]));
    }

    private void AddCards(bool isUnit, ItemTypeE kind, Dictionary<int, int> guards)
    {
        foreach (var entity in GameEntityStorage.Instance.Get().Where(entity => entity.Amount > 0 && EntityKinds.Of(entity.ID) == kind))
            _cards[entity.ID] = new(entity.ID, entity.Amount - guards.Values.Count(item => item == entity.ID), CardClik);
        var cards = _cards.Values.Where(card => EntityKinds.Of(card.Id) == kind)
            .OrderBy(static card => card.Amount < 1).ThenBy(static card => card.Id).ToArray();
        if (isUnit && cards.Length > 0)
            cards[0].Name = GuideNames.FirstDefender;
        screen.AddCards(isUnit, cards);
    }

    /// <summary>The one that was chosen last; another one if guards stand outside it, so that nobody is hidden.</summary>
    private int FormationOf(int[] guarded)
    {
        int chosen = Math.Clamp(StoredSettings.GetInt(FormationKey), 0, Formations.OfVillage.Count - 1);
        return !IsVillage ? 0 : Enumerable.Range(0, Formations.OfVillage.Count).OrderBy(id => id != chosen)
            .MinBy(id => guarded.Count(location => !Formations.OfVillage[id].Contains(location)));
    }

    private void SetFormation(int id)
    {
        if (id == formationId)
            return;
        // Somebody may still be on his way to his post. Asked later, the player may have left.
        if (!_work.IsBusy && !Shown.Any(static slot => slot is { isSet: true, isUnit: true }))
        {
            Apply(id);
            return;
        }
        Modals.Open(new ConfirmationPanel(Vars.read_lok("defence_change"), () => Change($"formation {id}", async () =>
        {
            if (await EmptyAll())
                Apply(id);
            return true;
        })));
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

    private void CardClik(int id) => Change(id, async () =>
    {
        var slot = _selected;
        if (slot is null || slot.isSet || slot.isUnit != (EntityKinds.Of(id) == ItemTypeE.UNIT) || _cards[id].Amount < 1)
            return true;
        if ((await (IsVillage ? HttpClient.UnitSlotAddItem(slot.id, id, 1) : HttpClient.ShipUnitSlotAddItem(dockId, slot.id, id, 1))).IsRefusal())
            return false;
        _cards[id].Amount--;
        slot.Put(id);
        UiRoot.Sound?.Invoke("card_select");
        // The next card goes to the next free place.
        if (Shown.FirstOrDefault(next => !next.isSet && next.isUnit == slot.isUnit) is { } free)
            Choose(free);
        return true;
    });

    private async Task<bool> EmptyAll()
    {
        foreach (var slot in places.Values.Where(static slot => slot is { isSet: true, isUnit: true }).ToArray())
        {
            if (!await Empty(slot))
                return false;
        }
        return true;
    }

    private async Task<bool> Empty(DefenseSlot slot)
    {
        if ((await (IsVillage ? HttpClient.UnitSlotRemoveItems(slot.id) : HttpClient.ShipUnitSlotRemoveItems(dockId, slot.id))).IsRefusal())
            return false;
        if (_cards.GetValueOrDefault(slot.unit) is { } card)
            card.Amount++;
        slot.Put(0);
        return true;
    }

    /// <summary>One change after the other, also of somebody who has left meanwhile: whoever taps the same twice means it once.</summary>
    private void Change(object what, Func<Task<bool>> change) => _work.Do(async () =>
    {
        bool isDone = await change();
        if (!Node.Exists())
            return;
        if (!isDone)
            Refusal.Raise(Refusal.Server);
        Count();
    }, what).LogFailure();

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
        UnifiedAnalyticsHelper.TrySendEvent("SetupDefense");
        if (PlayerData.GetValueForID(TokenIds.TokenDefence) < 1 && PlayerQuests.IsRunning(QuestIds.Defence))
            await QuestControllerNew.BuyToken(TokenIds.TokenDefence);
        StoredSettings.Set(FormationKey, formationId);
        if (Node.Exists())
            leave();
    }
}
