using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>The next level of a unit: what it costs, what it needs, and the step itself. The garrison trains it at once.</summary>
public sealed class UpgradeUnit
{
    private readonly Tech_Config? _tech;

    /// <summary>The price is for the step from this level.</summary>
    private readonly int _from;

    /// <summary>What has to be there before anything else is asked: of a unit that isn't known yet, its first card.</summary>
    private readonly Cost[] _entry = [];

    public UpgradeUnit(int unit)
    {
        Unit = unit;
        _from = Level;
        _tech = TechDataHelper.GetTechByID(unit + EntityIds.UnitToTech);
        if (IsMaxLevel)
            return;
        Price = Cost.Of(_tech!.level_price, Level + 1);
        Needs = Requirement.Of(_tech, Level + 1);
        _entry = UnitController.IsResearched(Unit) ? Price : Cost.Of(_tech.level_price, 0);
    }

    public int Unit { get; }

    /// <summary>From 0; screens show one more.</summary>
    public int Level => UnitController.GetLevelForUnit(Unit);

    public bool IsMaxLevel => _tech is null || Level >= _tech.max_level - 1;

    /// <summary>Cards of the unit, and gold.</summary>
    public Cost[] Price { get; } = [];
    public Requirement[] Needs { get; } = [];

    /// <summary>Why the unit cannot rise now, or nothing.</summary>
    public Refusal? Refusal =>
        _entry.FirstOrDefault(cost => !cost.IsMet) is { } cost ? cost.Refuse("missingUpgrade_1")
        : !UnitController.IsResearched(Unit) ? new("txtReminderMissing_26", Unit)
        : Needs.FirstOrDefault(need => !need.IsMet) is { } need ? need.Refuse("missingUpgrade_3")
        : null;

    /// <summary>Raises the unit by one level; true when the server has agreed and the new level is held.</summary>
    public async Task<bool> Upgrade()
    {
        if (IsMaxLevel || BuildingsController.bcc is not { } island)
            return false;
        // Until the holdings are read anew, what was just paid seems to be there for the next level.
        if (!await BuildingsController.HaveRead() || !IsPossible()
            || island.buildingsOnSlots.GetValueOrDefault(SlotIds.Garrison) is not { } garrison || !await garrison.RaiseUnit(_tech!.id, IsPossible))
        {
            return false;
        }
        BuildingsController.bcc?.Learn(_tech.id, _from + 1);
        return true;
    }

    private bool IsPossible() => Level == _from && (Refusal is not { } refusal || Refusal.Raise(refusal));
}
