using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Fight.Scenery;
using Velmor.Rules.Fight;
using Zurazar;

namespace Velmor.Fight;

/// <summary>Shows one unit: its figure, its bar, its blows and its end.</summary>
public sealed class phUnitVisual(IFightUnit unit, IFight fight, FightField field, LookAtHpSprite? bar) : Component
{
    /// <summary>Figures are drawn a little larger than they stand, so that they can be told apart from above.</summary>
    private const float Scale = 1.3f;

    /// <summary>They lean back a little: the camera looks from above, and hats would hide their faces.</summary>
    private static readonly Quaternion s_lean = Quaternion.CreateFromAxisAngle(Vector3.UnitX, -16 * MathF.PI / 180);

    private const float DropTime = 0.28f, DropHeight = 7;
    private const float StrikeTime = 0.5f, FlashTime = 0.02f;
    private const float HandAside = 0.4f;
    private const float FallTime = 0.5f, FadeFrom = 0.9f, FadeTime = 0.4f;

    /// <summary>Scripts that watch the fight learn of a death when its picture has ended.</summary>
    private const float GoneAfter = 2;

    private readonly List<int> _spells = [];
    private readonly float _scale = Scale * ModelCatalogue.SizeOf(unit.Stats.Kind);
    private readonly float _speedOfFeet = 3.4f / ModelCatalogue.SizeOf(unit.Stats.Kind);
    private ModelView _view = null!;
    private Node _figure = null!;
    private CircleView _circle = null!;
    private float _height;
    private float _turn;
    private float _steps;
    private float _pace;
    private float _strike = 1;
    private float _flash;
    private float _stretch;
    private float _dead = -1;
    private bool _isFull;
    private bool _isHidden;
    private bool _fallsOver;
    private bool _isLeft;

    public IFightUnit Unit => unit;
    public int spawnedId => unit.SpawnId;
    public int unitId => unit.Stats.Kind;
    public int playerId => unit.Side;
    public bool isAlive => _dead < 0;
    public bool IsOwn => unit.Side == fight.OwnSide;

    /// <summary>Null for units that end with their blow.</summary>
    public LookAtHpSprite? hpBar => bar;

    /// <summary>The middle of the figure, where shots hit it.</summary>
    public Vector3 Middle => Node.Position + new Vector3(0, _height * 0.5f, 0);

    /// <summary>Where its shots begin; who fights with both hands throws from the one that strikes.</summary>
    public Vector3 Muzzle => !unit.Stats.AlternatesHands ? Middle
        : Middle + Vector3.Transform(new((_isLeft ? -HandAside : HandAside) * _scale, 0, 0), Quaternion.CreateFromAxisAngle(Vector3.UnitY, _turn));

    public Vector3 Head => Node.Position + new Vector3(0, _height, 0);

    /// <summary>How far the figure has stepped aside for others.</summary>
    public Vector2 Aside { get; set; }

    /// <summary>Of the figure, where an ordinary one has 1.</summary>
    public float Breadth => _scale / Scale * unit.Size;

    /// <summary>How often it was hit.</summary>
    public int Hits { get; private set; }

    /// <summary>The player has chosen the unit to give it an order.</summary>
    public bool IsSelected { get; set; }

    /// <param name="isClose">The second attack of a unit with two ranges has a blow of its own.</param>
    public void Attack(bool isClose = false)
    {
        if (!isAlive)
            return;
        _strike = 0;
        _isLeft = unit.Stats.AlternatesHands ? !_isLeft : isClose;
    }

    public void SetHp(float fraction, float amount)
    {
        Hits += amount > 0 ? 1 : 0;
        if (amount > 0 && fight.IsSeen(unit))
        {
            _flash = FlashTime;
            // Where one can point at whom it hides, smoke hides nobody who was hit in it, until there is new smoke.
            _isHidden = false;
        }
        bar?.SetHp(fraction);
    }

    /// <param name="effect">The spell that is at work.</param>
    public void ShowEffect(int effect)
    {
        _spells.Add(effect);
        _isHidden |= effect == (int)SpellTypeE.Smoke;
        bar?.SetEffect(effect);
    }

    public void HideEffect(int effect)
    {
        _spells.Remove(effect);
        _isHidden &= _spells.Contains((int)SpellTypeE.Smoke);
        bar?.UnsetEffect(effect);
    }

    /// <param name="withoutDeath">The unit spent itself in its own blow.</param>
    public void Die(bool withoutDeath)
    {
        _dead = 0;
        _fallsOver = !withoutDeath;
        _figure.Active = _fallsOver;
        _circle.Node.Active = false;
        bar?.Destroy();
    }

    protected override void OnCreated()
    {
        var look = IsOwn ? Look.Default : Look.Enemy;
        var prefab = ModelCatalogue.Get(unit.Stats.Kind, look);
        _figure = prefab.CreateNode("Figure");
        _view = _figure.Get<ModelView>()!;
        _view.Outlined = true;
        _height = prefab.Mesh.Bounds.Max.Y * _scale;
        Node.AddChild(_figure);
        _circle = new CircleView { Colour = look.Team, Fill = 0.35f };
        Node.AddChild(new Node("Circle") { Components = { _circle } });
        _turn = TurnOf(unit.Facing);
        Follow();
        Show();
    }

    protected override void OnFrame()
    {
        if (isAlive)
        {
            Follow();
        }
        else
        {
            _dead += Time.Delta;
            if (_dead > GoneAfter)
                Node.Destroy();
        }
        Show();
    }

    private void Follow()
    {
        var place = unit.Position;
        var ground = field.ToScene(new(place.X, place.Z));
        var before = Node.Position;
        Node.Position = ground + new Vector3(Aside.X, place.Y, Aside.Y);
        _view.ShadowHeight = ground.Y;
        _circle.Node.Position = new(0, 0.04f - place.Y, 0);

        float moved = Vector2.Distance(new(before.X, before.Z), new(Node.Position.X, Node.Position.Z));
        _steps += moved * _speedOfFeet;
        _pace += ((unit.IsWalking ? 1 : 0) - _pace) * MathF.Min(1, Time.Delta * 12);
        _turn += (TurnOf(unit.Facing) - _turn) * MathF.Min(1, Time.Delta * 9);
        _strike = MathF.Min(1, _strike + Time.Delta / StrikeTime);
        float charge = unit.Charge.At(fight.Now);
        bar?.SetCharge(charge);
        // Who makes others is seen at work, also without a bar.
        if (charge >= 1 && !_isFull)
            Attack();
        _isFull = charge >= 1;
    }

    private void Show()
    {
        float appears = unit.IsReady || !isAlive ? 0 : unit.Stats.SpawnTime - (float)(fight.Now - Started);
        float drop = Math.Clamp(appears / DropTime, 0, 1);
        _figure.Active = drop < 1 && (isAlive || _fallsOver && _dead < FadeFrom + FadeTime);
        if (unit.IsReady && isAlive)
            _stretch = MathF.Min(1, _stretch + Time.Delta / 0.3f);
        float squash = unit.IsReady ? MathF.Sin(_stretch * MathF.PI * 2) * 0.16f * (1 - _stretch) : -0.12f;
        float size = _scale * unit.Size;
        _figure.Scale = new(size * (1 + squash), size * (1 - squash), size * (1 + squash));
        _figure.Position = new(0, drop * drop * DropHeight + Cheer, 0);
        _figure.Rotation = s_lean * Quaternion.CreateFromAxisAngle(Vector3.UnitY, _turn);

        // A place that is taken shows at once; the ring closes until the unit lands.
        float waiting = unit.Stats.SpawnTime <= 0 ? 0 : Math.Clamp(appears / unit.Stats.SpawnTime, 0, 1);
        _circle.Radius = unit.IsReady ? (IsSelected ? 0.75f : 0.5f) * size / Scale : 0.5f + 1.1f * waiting;
        _circle.Opacity = unit.IsReady ? IsSelected ? 1 : 0.55f : 0.9f;
        _circle.Colour = IsSelected ? 0xFFF3A0 : IsOwn ? Palette.Blue : Palette.Red;

        float fall = isAlive ? 0 : MathF.Min(1, _dead / FallTime);
        _view.Motion = new Motion((float)fight.Now + unit.SpawnId * 0.7f, _steps, _pace, _strike < 1 ? _strike : 0, fall, _isLeft && _strike < 1);
        _view.Tint = _flash > 0 ? new Vector4(1, 1, 1, 0.7f) : SpellTint();
        // It shows in one picture at least, however slowly they follow each other, and ends also while the fight stands still.
        _flash -= Time.UnscaledDelta;
        _view.Opacity = !isAlive ? Math.Clamp(1 - (_dead - FadeFrom) / FadeTime, 0, 1) : _isHidden ? 0.45f : 1;
    }

    private double Started { get; } = fight.Now;

    /// <summary>Those who won jump for joy.</summary>
    private float Cheer => isAlive && fight.Ending is { Result: not FightResult.DRAW } ending && ending.Result == FightResult.WON == IsOwn
        ? MathF.Abs(MathF.Sin((float)Time.RealNow * 7 + unit.SpawnId)) * 0.5f
        : 0;

    private Vector4 SpellTint() =>
        _spells.Count > 0 ? new(SpellLook.Of(_spells[^1]).Colour.ToVector(), 0.22f + 0.08f * MathF.Sin((float)fight.Now * 8)) : default;

    private static float TurnOf(Vector2 facing) => MathF.Atan2(facing.X, -facing.Y) * Facing.Share;
}
