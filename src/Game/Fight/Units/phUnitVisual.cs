using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Fight.Scenery;
using Velmor.Rules.Fight;

namespace Velmor.Fight;

/// <summary>Shows one unit: its figure, its bar, its blows and its end.</summary>
public sealed class phUnitVisual(IFightUnit unit, IFight fight, FightField field, LookAtHpSprite? bar) : Component
{
    /// <summary>Figures are drawn a little larger than they stand, so that they can be told apart from above.</summary>
    private const float Scale = 1.3f;
    private const float DropTime = 0.28f, DropHeight = 7;
    private const float StrikeTime = 0.5f, FlashTime = 0.14f;
    private const float FallTime = 0.5f, FadeFrom = 0.9f, FadeTime = 0.4f;

    /// <summary>Scripts that watch the fight learn of a death when its picture has ended.</summary>
    private const float GoneAfter = 2;

    private readonly List<int> spells = [];
    private readonly float scale = Scale * ModelCatalogue.SizeOf(unit.Stats.Kind);
    private readonly float speedOfFeet = 3.4f / ModelCatalogue.SizeOf(unit.Stats.Kind);
    private ModelView view = null!;
    private Node figure = null!;
    private CircleView circle = null!;
    private float height;
    private float turn;
    private float steps;
    private float pace;
    private float strike = 1;
    private float flash;
    private float stretch;
    private float dead = -1;
    private bool fallsOver;

    public IFightUnit Unit => unit;
    public int spawnedId => unit.SpawnId;
    public int unitId => unit.Stats.Kind;
    public int playerId => unit.Side;
    public bool isAlive => dead < 0;
    public bool IsOwn => unit.Side == fight.OwnSide;

    /// <summary>Null for units that end with their blow.</summary>
    public LookAtHpSprite? hpBar => bar;

    /// <summary>The middle of the figure, where shots hit it.</summary>
    public Vector3 Middle => Node.Position + new Vector3(0, height * 0.5f, 0);

    public Vector3 Head => Node.Position + new Vector3(0, height, 0);

    /// <summary>The player has chosen the unit to give it an order.</summary>
    public bool IsSelected { get; set; }

    public void Attack()
    {
        if (isAlive)
            strike = 0;
    }

    public void SetHp(float fraction, float amount)
    {
        if (amount > 0)
            flash = FlashTime;
        bar?.SetHp(fraction);
    }

    public void BridgeSetHpGraphic(float fraction) => bar?.SetHp(fraction);

    /// <param name="effect">The spell that is at work.</param>
    public void ShowEffect(int effect)
    {
        spells.Add(effect);
        bar?.SetEffect(effect);
    }

    public void HideEffect(int effect)
    {
        spells.Remove(effect);
        bar?.UnsetEffect(effect);
    }

    /// <param name="withoutDeath">The unit spent itself in its own blow.</param>
    public void Die(bool withoutDeath)
    {
        dead = 0;
        fallsOver = !withoutDeath;
        figure.Active = fallsOver;
        circle.Node.Active = false;
        bar?.Destroy();
    }

    protected override void OnCreated()
    {
        var look = IsOwn ? Look.Default : Look.Enemy;
        var prefab = ModelCatalogue.Get(unit.Stats.Kind, look);
        figure = prefab.CreateNode("Figure");
        view = figure.Get<ModelView>()!;
        view.Outlined = true;
        height = prefab.Mesh.Bounds.Max.Y * scale;
        Node.AddChild(figure);
        circle = new CircleView { Colour = look.Team, Fill = 0.35f };
        Node.AddChild(new Node("Circle") { Components = { circle } });
        turn = TurnOf(unit.Facing);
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
            dead += Time.Delta;
            if (dead > GoneAfter)
                Node.Destroy();
        }
        Show();
    }

    private void Follow()
    {
        var place = unit.Position;
        var ground = field.ToScene(new(place.X, place.Z));
        var before = Node.Position;
        Node.Position = ground + new Vector3(0, place.Y, 0);
        view.ShadowHeight = ground.Y;
        circle.Node.Position = new(0, 0.04f - place.Y, 0);

        float moved = Vector2.Distance(new(before.X, before.Z), new(ground.X, ground.Z));
        steps += moved * speedOfFeet;
        pace += ((unit.IsWalking ? 1 : 0) - pace) * MathF.Min(1, Time.Delta * 12);
        turn += (TurnOf(unit.Facing) - turn) * MathF.Min(1, Time.Delta * 9);
        strike = MathF.Min(1, strike + Time.Delta / StrikeTime);
        flash = MathF.Max(0, flash - Time.Delta);
        bar?.SetCharge(unit.Charge.At(fight.Now));
    }

    private void Show()
    {
        float appears = unit.IsReady || !isAlive ? 0 : unit.Stats.SpawnTime - (float)(fight.Now - Started);
        float drop = Math.Clamp(appears / DropTime, 0, 1);
        figure.Active = drop < 1 && (isAlive || fallsOver && dead < FadeFrom + FadeTime);
        if (unit.IsReady && isAlive)
            stretch = MathF.Min(1, stretch + Time.Delta / 0.3f);
        float squash = unit.IsReady ? MathF.Sin(stretch * MathF.PI * 2) * 0.16f * (1 - stretch) : -0.12f;
        float size = scale * unit.Size;
        figure.Scale = new(size * (1 + squash), size * (1 - squash), size * (1 + squash));
        figure.Position = new(0, drop * drop * DropHeight + Cheer, 0);
        figure.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, turn);

        // A place that is taken shows at once; the ring closes until the unit lands.
        float waiting = unit.Stats.SpawnTime <= 0 ? 0 : Math.Clamp(appears / unit.Stats.SpawnTime, 0, 1);
        circle.Radius = unit.IsReady ? (IsSelected ? 0.75f : 0.5f) * size / Scale : 0.5f + 1.1f * waiting;
        circle.Opacity = unit.IsReady ? IsSelected ? 1 : 0.55f : 0.9f;
        circle.Colour = IsSelected ? 0xFFF3A0 : IsOwn ? Palette.Blue : Palette.Red;

        float fall = isAlive ? 0 : MathF.Min(1, dead / FallTime);
        view.Motion = new Motion((float)fight.Now + unit.SpawnId * 0.7f, steps, pace, strike < 1 ? strike : 0, fall);
        view.Tint = flash > 0 ? new Vector4(1, 1, 1, 0.75f * flash / FlashTime) : SpellTint();
        view.Opacity = !isAlive ? Math.Clamp(1 - (dead - FadeFrom) / FadeTime, 0, 1) : spells.Contains((int)SpellType.Smoke) ? 0.45f : 1;
    }

    private double Started { get; } = fight.Now;

    /// <summary>Those who won jump for joy.</summary>
    private float Cheer => isAlive && fight.Ending is { Result: not FightResult.DRAW } ending && ending.Result == FightResult.WON == IsOwn
        ? MathF.Abs(MathF.Sin((float)Time.RealNow * 7 + unit.SpawnId)) * 0.5f
        : 0;

    private Vector4 SpellTint() =>
        spells.Count > 0 ? new(SpellLook.Of(spells[^1]).Colour.ToVector(), 0.22f + 0.08f * MathF.Sin((float)fight.Now * 8)) : default;

    private static float TurnOf(Vector2 facing) => MathF.Atan2(facing.X, -facing.Y) * Facing.Share;
}
