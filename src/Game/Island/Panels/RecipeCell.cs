using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>A dish, good or troop that can be ordered.</summary>
public sealed class RecipeCell : Widget
{
    private const float NameHeight = 33, PriceHeight = 20, LockSize = 38;

    private readonly Icon _picture = new("") { AlignX = Align.Center, AlignY = Align.Start, Margin = (0, 2, 0, 0) };
    private readonly Label _name = new("", Theme.Body with { Size = 13.5f })
    {
        Wraps = true,
        MaxLines = 2,
        TextAlign = Align.Center,
        AlignX = Align.Center,
        AlignY = Align.End,
    };
    private readonly Label _held = new("", Theme.Bright with { Size = 15 }) { AlignX = Align.End, AlignY = Align.End, Margin = (0, 0, 9, NameHeight) };
    private readonly Label _price = new("", Theme.Bright with { Size = 14 }) { AlignY = Align.Center };
    private readonly Box _cost;
    private readonly Icon _lock = new("Lock", LockSize) { AlignX = Align.Center, AlignY = Align.Start };
    private readonly Label _new =
        new(Vars.read_lok("txtNew"), Theme.Bright with { Size = 15, Color = Theme.Rgb(0xFFE36A), Outline = Theme.Rgb(0xB02A1C) })
        {
            AlignX = Align.Start,
            AlignY = Align.Start,
            Margin = (5, 3, 0, 0),
            Turn = -10,
        };
    private SKColor _color;
    private float _shownHeight;
    private bool _isSelected;
    private int _energy, _level;

    public RecipeCell()
    {
        IsFlat = Solid = true;
        Padding = (5, 2, 5, 4);
        Add(_picture);
        Add(_name);
        Add(_held);
        Add(_lock);
        Add(_cost = new Box(BoxLook.Dark)
        {
            // In the corner across from the amount held: side by side they would read as one number.
            AlignX = Align.Start,
            AlignY = Align.Start,
            Height = PriceHeight,
            Padding = (2, 0, 6, 0),
            Solid = false,
            Children = { new Row { Gap = 2, Children = { new Icon($"{EntityIds.Gold}", PriceHeight - 2), _price } } },
        });
        Add(_new);
    }

    internal static string NameOf(RecipeOffer recipe) => $"Recipe {recipe.Product}";

    public void Show(RecipeOffer recipe, bool isSelected, bool isNew = false)
    {
        _picture.Key = $"{recipe.Product}";
        _name.Text = recipe.Name;
        Name = NameOf(recipe);
        // Enough troopers of a kind raise its level.
        int needed = EntityKinds.Of(recipe.Product) == ItemTypeE.UNIT
            ? new UpgradeUnit(recipe.Product).Price.FirstOrDefault(cost => cost.Id == recipe.Product)?.Amount ?? 0
            : 0;
        bool isMissing = recipe.Held < 1 && EntityKinds.Of(recipe.Product) != ItemTypeE.UNIT;
        _held.Text = needed > 0 ? $"{recipe.Held.Grouped()}/{needed.Grouped()}" : isMissing ? "0" : recipe.Held > 0 ? $"x{recipe.Held.Grouped()}" : "";
        _held.Color = isMissing ? Theme.Rgb(0xE90A44)
            : needed == 0 ? Theme.Rgb(0x34ECF3)
            : recipe.Held >= needed ? Theme.Rgb(0xB8FF8A) : Theme.Bright.Color;
        (_cost.Active, _price.Text) = (recipe.GoldPrice > 0, recipe.GoldPrice.Grouped());
        bool isLocked = recipe.MissingBuilding is not null;
        _lock.Active = _picture.Grey = isLocked;
        _picture.Opacity = isLocked ? 0.6f : 1;
        _color = Tiles.ColorOf(recipe.Product);
        _isSelected = isSelected;
        _energy = UnitHelper.GetUnitById(recipe.Product)?.energy ?? 0;
        _level = _energy == 0 ? 0 : UnitController.GetLevelForUnit(recipe.Product) + 1;
        _new.Margin = (_energy == 0 ? 5 : 30, _cost.Active ? 3 + PriceHeight : 3, 0, 0);
        _new.Active = isNew;
        Invalidate();
    }

    protected override bool IsPainted => true;

    protected override float Bleed => 7;

    protected override void PaintOver(SKCanvas canvas)
    {
        if (_energy == 0)
            return;
        // Below the picture stands how many there are, with up to nine signs.
        const float Gem = 13, Plate = 34;
        canvas.EnergyGem(IsMirrored ? Size.Width - Gem : Gem, Gem, Gem, _energy);
        canvas.LevelPlate(SKRect.Create(IsMirrored ? Size.Width - Plate - 3 : 3, 2 * Gem + 2, Plate, 15), _level);
    }

    /// <summary>Cells are as high as their list wants them; the picture fills what the name leaves.</summary>
    protected override void ArrangeContent(SKRect area)
    {
        if (_shownHeight != Size.Height)
        {
            _shownHeight = Size.Height;
            _picture.Width = _picture.Height = MathF.Min(Size.Width - 12, Size.Height - NameHeight - 7);
            // Price and store keep their corners.
            _lock.Margin = (0, (Size.Height - NameHeight - LockSize) / 2, 0, 0);
        }
        base.ArrangeContent(area);
    }

    protected override void StateChanged() => Zoom = IsPressed ? 0.95f : 1;

    protected override void Paint(SKCanvas canvas)
    {
        var area = SKRect.Create(Size);
        if (_isSelected)
            canvas.Chosen(area, 13);
        canvas.Sheet(area);
        canvas.FillRound(new SKRect(5, 5, area.Right - 5, area.Bottom - NameHeight - 4), 10, _color.Lighter(0.65f), _color);
    }
}
