using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Rendering;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Quests;
using Velmor.Rules.World;
using Motion = Velmor.Engine.Models.Motion;

namespace Velmor.Fight.Defence;

/// <summary>A place on the field, with a ring on the ground and whoever guards it.</summary>
internal sealed class DefenseSlot(int location, Widget layer, Action<DefenseSlot> clicked) : Component
{
    private const float UnitScale = 1.25f, SpellScale = 0.85f, FacesEnemy = 90, Reach = 74;

    private static readonly Quaternion s_lean = Quaternion.CreateFromAxisAngle(Vector3.UnitX, -16 * MathF.PI / 180);

    private readonly CircleView _ring = new() { Radius = 0.72f };
    private readonly Icon _plus = new(Formations.IsForSpells(location) ? "6005" : "plus", 30) { AlignX = Align.Center, AlignY = Align.Center };
    private Overlay _touch = null!;
    private Node? _figure;
    private Icon? _expected;

    public int id => location;

    public bool isUnit { get; } = !Formations.IsForSpells(location);

    /// <summary>Who stands here, or is on his way; 0 for nobody.</summary>
    public int unit { get; private set; }

    public bool isSet => unit != 0;

    public bool IsExpecting => _expected is not null;

    public bool IsSelected
    {
        get;
        set
        {
            field = value;
            Colour();
        }
    }

    /// <summary>After the camera.</summary>
    public override int Order => 20;

    public void Put(int item)
    {
        Take(item);
        _figure = item == 0 ? null : Node.AddChild(Create(item));
    }

    /// <summary>Somebody is on his way here, or nobody knows yet whether the place is free. Where that takes a while, it shows.</summary>
    public void Expect(int item)
    {
        Take(item);
        _plus.Active = false;
        var sign = TurningIcon.Create(34);
        (sign.AlignX, sign.AlignY, sign.Opacity) = (Align.Center, Align.Center, 0);
        Engine.Ui.Motion.Run(sign, 0.2f, t => sign.Opacity = t, delay: 0.2f);
        _touch.Add(_expected = sign);
    }

    protected override void OnCreated()
    {
        Node.Add(_ring);
        _touch = new Overlay
        {
            Name = GuideNames.DefenceSlot(location),
            Width = Reach,
            Height = Reach,
            Solid = true,
            Pivot = new(0.5f, 0.5f),
            Clicked = () => clicked(this),
            Children = { _plus },
        };
        layer.Add(_touch);
        Colour();
    }

    protected override void OnShown() => _touch.Active = true;

    protected override void OnHidden()
    {
        if (_touch.Exists())
            _touch.Active = false;
    }

    protected override void OnLateFrame()
    {
        if (Camera.Main is not { } camera)
            return;
        var pixel = camera.WorldToScreen(Node.WorldPosition + new Vector3(0, _figure is null ? 0 : 0.6f, 0));
        _touch.Pin = UiRoot.ToUnits(pixel.X, pixel.Y);
    }

    private void Take(int item)
    {
        _figure?.Destroy();
        _expected?.Destroy();
        (_figure, _expected, unit, _plus.Active) = (null, null, item, item == 0);
        Colour();
    }

    private Node Create(int item)
    {
        var figure = ModelCatalogue.Get(item).CreateNode("Guard");
        figure.Scale = new((isUnit ? UnitScale : SpellScale) * ModelCatalogue.SizeOf(item));
        figure.Rotation = isUnit ? s_lean * Quaternion.CreateFromAxisAngle(Vector3.UnitY, FacesEnemy * Facing.Share * MathF.PI / 180) : s_lean;
        figure.Get<ModelView>()!.Outlined = true;
        figure.Add(new Sentry());
        return figure;
    }

    private void Colour()
    {
        _ring.Colour = IsSelected ? 0xFFF3A0 : isUnit ? Palette.Blue : Palette.Purple;
        (_ring.Opacity, _ring.Fill) = IsSelected ? (1, 0.55f) : isSet ? (0.55f, 0.3f) : (0.9f, 0.4f);
    }

    /// <summary>Stands about, breathing.</summary>
    private sealed class Sentry : Component
    {
        protected override void OnFrame() => Get<ModelView>()!.Motion = new Motion((float)Time.Now + Node.WorldPosition.X + Node.WorldPosition.Z, 0, 0, 0);
    }
}
