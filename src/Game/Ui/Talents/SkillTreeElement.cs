/*
 * Paints one talent as an apple in one of three stages and lets it sway while it is ripe. Refresh
 * takes the stage from the Talent, and the picture, the points, the check mark, the swaying and
 * Paint all go by that stored stage. Nothing here notices a change in the player's data, so the
 * owner has to call Refresh after one. The paths are drawn around a point near the middle of the
 * widget, not from its corner.
 */
using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Rules.Entities;

namespace Velmor.Ui;

/// <summary>
/// A fruit of the talent tree: a pale bud until it can grow, then ripe and swaying, and bitten into once it is learned.
/// </summary>
internal sealed class SkillTreeElement : Widget
{
    private const float Diameter = 78;

    /// <summary>
    /// Seen from the ripe stage on; a bud is painted in a pale green instead.
    /// </summary>
    private readonly SKColor _color;
    private readonly Icon _picture;
    private readonly Label _points = new("", Theme.Bright with { Size = 15 }) { AlignX = Align.Center, AlignY = Align.End, Margin = (0, 0, 0, -9) };
    private readonly CheckMark _learned = new(true, 24) { AlignX = Align.End, AlignY = Align.End, Margin = (0, 0, 2, 0) };
    private Stage _stage;
    private bool _isSelected;

    public SkillTreeElement(Talent talent, SKColor color)
    {
        Talent = talent;
        _color = color;
        Name = talent.Id == Rules.Village.SkillTree.Root ? "First talent" : $"Talent {talent.Id}";
        IsFlat = Solid = true;
        Width = Height = Diameter;
        // About 5 below the upper edge, so that the fruit swings from its stem. Espalier reads
        // this value when it pins the fruit.
        Pivot = new(0.5f, 0.06f);
        _picture = new Icon($"{(talent.Building == 0 ? EntityIds.SkillPoints : talent.Building)}", 50)
        {
            AlignX = Align.Center,
            AlignY = Align.Center,
            Margin = (0, 8, 0, 0),
        };
        Add(_picture);
        Add(_points);
        Add(_learned);
        // Sets the picture, points and check mark, so it can run only after they and Talent exist.
        Refresh();
        // Starting at the id puts neighbours out of step: 4305 and 4306 are one second apart,
        // which is 2.1 radians of the swing.
        float time = talent.Id;
        Motion.Run(this, seconds =>
        {
            time += seconds;
            // One swing to and fro takes 2π / 2.1, about 3 seconds. Any other stage hangs
            // straight.
            Turn = _stage == Stage.Ripe ? 4 * MathF.Sin(time * 2.1f) : 0;
            return true;
        }, "sway");
    }

    private enum Stage { Bud, Ripe, Learned }

    public Talent Talent { get; }

    public bool IsSelected { get => _isSelected; set => Set(ref _isSelected, value); }

    public void Refresh()
    {
        // Learned is asked first, because a learned talent may count as open too.
        Set(ref _stage, Talent.IsLearned ? Stage.Learned : Talent.IsOpen ? Stage.Ripe : Stage.Bud);
        _picture.Opacity = _stage == Stage.Bud ? 0.8f : 1;
        _picture.Grey = _stage == Stage.Bud;
        _points.Text = _stage == Stage.Ripe ? $"{Talent.Points}/{Talent.MaxPoints}" : "";
        _learned.Active = _stage == Stage.Learned;
        Tip = Talent.Title;
    }

    protected override bool IsPainted => true;

    protected override float Bleed => 14;

    /// <summary>
    /// A press wins over hovering, as both can be true at once.
    /// </summary>
    protected override void StateChanged() => Zoom = IsPressed ? 0.94f : IsHovered ? 1.06f : 1;

    protected override void Paint(SKCanvas canvas)
    {
        canvas.Save();
        // The origin moves to (39, 43). The scale comes after it, so a bud shrinks towards that
        // point and not towards the corner.
        canvas.Translate(Diameter / 2, Diameter / 2 + 4);
        canvas.Scale(_stage == Stage.Bud ? 0.86f : 1);
        using var fruit = Body();
        if (_isSelected)
        {
            // Lies under the edge and reaches 7.5 beyond the outline, the edge only 2.5, which
            // leaves 5 of yellow showing. The skin covers the inner half of both.
            using var ring = Engine.Ui.Art.Pen(Theme.Rgb(0xFFE36A), 15);
            canvas.DrawPath(fruit, ring);
        }
        using var edge = Engine.Ui.Art.Pen(Theme.Ink, 5);
        canvas.DrawPath(fruit, edge);
        var color = _stage == Stage.Bud ? Theme.Rgb(0xCBDCAC) : _color;
        // The light sits up to the left. The plain colour is reached at 0.55 of 56, about 31 from
        // there, and darkens beyond.
        using var light = SKShader.CreateRadialGradient(new SKPoint(-11, -14), 56,
            [color.Lighter(0.62f), color, color.Darker(0.72f)], [0, 0.55f, 1], SKShaderTileMode.Clamp);
        using var skin = new SKPaint { Shader = light, IsAntialias = true };
        canvas.DrawPath(fruit, skin);
        if (_stage == Stage.Learned)
            PaintFlesh(canvas, fruit);
        PaintStem(canvas);
        // A second save, so that the turn applies to the shine alone; the last restore then undoes
        // the shift and the scale.
        canvas.Save();
        canvas.RotateDegrees(-32);
        canvas.Fill(SKRect.Create(-21, -27, 17, 9), 5, Theme.White.WithAlpha(150));
        canvas.Restore();
        canvas.Restore();
    }

    /// <summary>An apple; somebody could not wait for the learned one.</summary>
    private SKPath Body()
    {
        var body = new SKPath();
        body.MoveTo(0, -24);
        body.CubicTo(10, -36, 36, -32, 35, -4);
        body.CubicTo(34, 18, 18, 36, 0, 30);
        body.CubicTo(-18, 36, -34, 18, -35, -4);
        body.CubicTo(-36, -32, -10, -36, 0, -24);
        body.Close();
        if (_stage != Stage.Learned)
            return body;
        using var bite = Bite(8);
        // Op makes a new path, so the whole apple is disposed of here and the caller owns what is
        // returned.
        var bitten = body.Op(bite, SKPathOp.Difference);
        body.Dispose();
        return bitten;
    }

    /// <summary>
    /// Three overlapping circles at the right edge. Body cuts with a radius of 8, and PaintFlesh
    /// fills with 12.
    /// </summary>
    private static SKPath Bite(float radius)
    {
        var bite = new SKPath();
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(37, -20), (33, -9), (28, -30)])
            bite.AddCircle(x, y, radius);
        return bite;
    }

    private static void PaintFlesh(SKCanvas canvas, SKPath fruit)
    {
        canvas.Save();
        // The clip is the apple already bitten, so of the wider circles only a rim of 12 - 8 = 4
        // remains along the bite.
        canvas.ClipPath(fruit, antialias: true);
        using var around = Bite(12);
        using var flesh = new SKPaint { Color = Theme.Rgb(0xFFF3CF), IsAntialias = true };
        canvas.DrawPath(around, flesh);
        canvas.Restore();
    }

    private static void PaintStem(SKCanvas canvas)
    {
        using var dark = Engine.Ui.Art.Pen(Theme.Ink, 7);
        using var wood = Engine.Ui.Art.Pen(Theme.Rgb(0x8F5E3A), 3.4f);
        // Ink first, then wood on top: 7 against 3.4 leaves 1.8 of ink on either side.
        foreach (var pen in (ReadOnlySpan<SKPaint>)[dark, wood])
            canvas.DrawLine(0, -25, 2, -36, pen);
        using var leaf = new SKPath();
        leaf.MoveTo(2, -31);
        leaf.CubicTo(6, -44, 20, -44, 24, -36);
        leaf.CubicTo(18, -28, 8, -26, 2, -31);
        using var line = Engine.Ui.Art.Pen(Theme.Ink, 4);
        using var green = new SKPaint { Color = Theme.Rgb(0x6CB33A), IsAntialias = true };
        canvas.DrawPath(leaf, line);
        canvas.DrawPath(leaf, green);
    }
}
