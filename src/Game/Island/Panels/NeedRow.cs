using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>Something that is needed, with a mark whether it is there; where it is missing, a press leads to it. Its picture tells all about it.</summary>
internal sealed class NeedRow : Row
{
    /// <param name="amount">How much is needed and held, where a window writes it in a way of its own.</param>
    public NeedRow(Cost cost, string? amount = null) : this(
        cost.Id, cost.IsMet,
        amount ?? (cost.IsMet ? cost.Amount.Grouped() : $"{cost.Held.Grouped()} / {cost.Amount.Grouped()}"),
        EntityNames.Of(cost.Id))
    {
    }

    public NeedRow(Requirement need) : this(
        need.Id == EntityIds.PlayerLevel ? EntityIds.Experience : need.Id, need.IsMet,
        EntityKinds.Of(need.Id) == ItemTypeE.TECH ? "" : $"{Vars.read_lok("txtInfoPanelLevel")} {need.Level}",
        need.Id == EntityIds.PlayerLevel ? Vars.read_lok("txtYou") : EntityNames.Of(need.Id))
    {
        if (need.Id == EntityIds.PlayerLevel)
            Tip = $"{EntityNames.Of(EntityIds.Experience)}: {PlayerData.Experience.Grouped()} / {PlayerData.ExperienceOfNextLevel.Grouped()}";
        else if (!need.IsMet && EntityKinds.Of(need.Id) == ItemTypeE.BUILDING && Clicked is not null)
            Clicked = () => Ways.Raise(need.Id);
    }

    private NeedRow(int id, bool isMet, string amount, string name) : this($"{id}", name, isMet, amount)
    {
        if (Children.OfType<Icon>().FirstOrDefault() is { } picture)
            (picture.Solid, picture.Clicked, picture.Tip) = (true, () => Tiles.Explain(id), RecipeText.Of(id));
        if (isMet || !Ways.Knows(id))
            return;
        Add(new Icon("forward", 20) { Color = Theme.Missing, Edge = Theme.Cream });
        Tip = Vars.read_lok("btnShowWay");
        Solid = true;
        Clicked = () => Ways.Show(id);
    }

    /// <summary>For what no building brings.</summary>
    public NeedRow(string picture, string name, bool isMet, string amount = "")
    {
        Name = $"Need {picture}";
        Gap = 7;
        Height = 36;
        Add(new CheckMark(isMet, 23));
        Add(new Icon(picture, 36) { Margin = (0, -3) });
        var look = Theme.Body with { Size = 15, Color = isMet ? Theme.Body.Color : Theme.Missing };
        Add(new Label(name, look) { Grow = 1 });
        if (amount.Length > 0)
            Add(new Label(amount, look with { Font = Fonts.Title }));
    }
}
