using System.Numerics;
using SkiaSharp;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Fight.Scenery;
using Velmor.Rules.Fight;

namespace Velmor.Fight;

/// <summary>While a card is dragged: shades the ground where it may not land and shows who would stand where.</summary>
public sealed class DropGuide(IFight fight, FightField field, PvPCameraDragControll view) : Component
{
    private const float Cell = 0.5f;
    private const float FigureScale = 1.3f;

    /// <summary>The shade goes on to the rim of the land, where nobody can stand anyway.</summary>
    private const float EndX = FieldLand.HalfWidth - 0.3f, EndZ = FieldLand.HalfDepth - 0.4f;

    private readonly ModelView _shade = new() { Opacity = 0.42f, CastsShadow = false };
    private readonly LineView _frontier = new() { Width = 0.13f, Colour = 0xFFF6C0, Dash = 0.5f, Opacity = 0.9f };
    private readonly CircleView _circle = new();
    private readonly List<ModelView> _figures = [];
    private readonly Node _cross = CrossMark.Create(0xFF5A4A);
    private Node _ghost = null!;
    private int _slot;
    private bool _isStale;

    public Vector2 Place { get; private set; }

    public void Begin(int handSlot)
    {
        _slot = handSlot;
        foreach (var figure in _figures)
            figure.Node.Destroy();
        _figures.Clear();
        if (fight.Hand.Card(_slot) is not { } card)
            return;
        ShadeGround();
        var prefab = ModelCatalogue.Get(card.Kind);
        int count = card.IsKamikaze ? 1 : Math.Max(card.Count, 1);
        for (int i = 0; i < count; i++)
        {
            var node = prefab.CreateNode("Ghost");
            node.Scale = new(FigureScale * ModelCatalogue.SizeOf(card.Kind));
            node.Heading = (fight.OwnSide == 0 ? 90 : -90) * Facing.Share;
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / count);
            node.Position = (count == 1 ? Vector3.Zero : new Vector3(cos, 0, sin) * 0.6f) + new Vector3(0, card.Flies ? FightUnit.FlyingHeight : 0, 0);
            _figures.Add(node.Get<ModelView>()!);
            _ghost.AddChild(node);
        }
        Node.Active = true;
        _ghost.Active = false;
    }

    /// <param name="isOnField">False while the card is still over the hand.</param>
    public void Move(SKPoint pointer, bool isOnField)
    {
        if (_isStale)
            ShadeGround();
        float pixels = UiRoot.PixelsPerUnit;
        Place = FightField.ToArena(view.Camera.ScreenToGround(new(pointer.X * pixels, pointer.Y * pixels), FightField.GroundHeight));
        _ghost.Active = isOnField;
        _ghost.Position = field.ToScene(Place);
        bool isFine = fight.Hand.Judge(_slot, Place) == CardVerdict.Fine;
        foreach (var figure in _figures)
        {
            figure.Tint = isFine ? default : new(0.9f, 0.1f, 0.1f, 0.45f);
            figure.Opacity = isFine ? 0.9f : 0.55f;
        }
        _cross.Active = !isFine;
        _circle.Colour = isFine ? 0x9BFF7A : 0xFF5A4A;
    }

    public void End() => Node.Active = false;

    protected override void OnCreated()
    {
        Node.AddChild(new Node("Shade") { Position = new(0, 0.03f, 0), Components = { _shade } });
        Node.AddChild(new Node("Frontier") { Components = { _frontier } });
        _ghost = Node.AddChild(new Node("Ghosts") { Components = { _circle } });
        _ghost.AddChild(_cross);
        _circle.Radius = 1.1f;
        fight.Happened += (in FightEvent happened) => _isStale |= happened.Kind == FightEventKind.ZoneChanged && happened.Side == fight.OwnSide;
        Node.Active = false;
    }

    /// <summary>One strip for each run of forbidden ground keeps the picture light.</summary>
    private void ShadeGround()
    {
        _isStale = false;
        var arena = fight.Arena;
        int columns = (int)(arena.HalfLength * 2 / Cell), rows = (int)(arena.HalfDepth * 2 / Cell);
        var edge = new List<Vector3>();
        _shade.Mesh = Prefab.From(m =>
        {
            m.FootShade = 0;
            for (int row = 0; row < rows; row++)
            {
                float z = -arena.HalfDepth + row * Cell;
                float near = row == 0 ? -EndZ : z, far = row == rows - 1 ? EndZ : z + Cell, last = -arena.HalfLength;
                int from = -1;
                for (int column = 0; column <= columns; column++)
                {
                    float x = -arena.HalfLength + column * Cell;
                    bool isAllowed = column < columns
                        && fight.Hand.Judge(_slot, Inside(new(x + Cell / 2, z + Cell / 2))) is not (CardVerdict.TooFar or CardVerdict.Blocked);
                    if (isAllowed)
                        last = x + Cell;
                    // Bridges rise above the ground, so their shade is cut to pieces that follow them.
                    bool isRaised = column < columns && field.HeightAt(new(x + Cell / 2, z + Cell / 2)) > FightField.GroundHeight;
                    if (isRaised && !isAllowed)
                        Strip(m, x, x + Cell, z, z + Cell, OnBridge(x, z), OnBridge(x + Cell, z));
                    if (column < columns && !isAllowed && !isRaised)
                    {
                        from = from < 0 ? column : from;
                        continue;
                    }
                    if (from >= 0)
                    {
                        float start = from == 0 ? -EndX : -arena.HalfLength + from * Cell;
                        Strip(m, start, column == columns ? EndX : x, near, far, FightField.GroundHeight, FightField.GroundHeight);
                    }
                    from = -1;
                }
                if (last > -arena.HalfLength)
                    edge.Add(new(last, OnBridge(last, z) + 0.1f, -z - Cell / 2));
            }
        }).Mesh;
        _frontier.Points = edge;
    }

    /// <summary>Units keep a little away from the border; the picture need not show that.</summary>
    private Vector2 Inside(Vector2 place)
    {
        var most = new Vector2(fight.Arena.HalfLength, fight.Arena.HalfDepth) - new Vector2(1);
        return Vector2.Clamp(place, -most, most);
    }

    private float OnBridge(float x, float z) => field.HeightAt(new(x, z + Cell / 2)) + 0.05f;

    private static void Strip(MeshBuilder m, float from, float to, float near, float far, float left, float right) =>
        m.Quad(new(from, left, -near), new(to, right, -near), new(to, right, -far), new(from, left, -far), new(0, -99, 0), 0x141A3C);
}
