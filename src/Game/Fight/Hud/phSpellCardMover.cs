using System.Globalization;
using System.Numerics;
using SkiaSharp;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Fight.Scenery;
using Velmor.Rules.Fight;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>The player's spell: dragged onto the field it shows its circle and takes effect where it is released.</summary>
public sealed class phSpellCardMover : Overlay
{
    /// <summary>A smaller circle could not be seen below a finger.</summary>
    private const float SmallestCircle = 2.5f;

    private readonly IFight _fight;
    private readonly ISpellCard _hand;
    private readonly PvPCameraDragControll _view;
    private readonly CircleView _circle = new() { Fill = 0.3f };
    private readonly Label _seconds = new("", Theme.Large with { Size = 40 }) { AlignX = Align.Center, AlignY = Align.Center };
    private readonly Node _cross = CrossMark.Create(0xB4B4C4);
    private Card? _card;
    private Vector2 _aim;

    static phSpellCardMover() => GameLoop.OnReset(() =>
    {
        isDraggingSpell = false;
        instance = null;
    });

    public phSpellCardMover(IFight fight, ISpellCard hand, PvPCameraDragControll view, Func<SKPoint, bool> isOverHand)
    {
        (_fight, _hand, _view) = (fight, hand, view);
        instance = this;
        (Width, Height) = (TroopCards.Width, TroopCards.Width * 1.27f);
        Circle = new Node("Spell circle") { Active = false, Components = { _circle }, Children = { _cross } };
        Drag = new DragSource
        {
            MayStart = () => _hand.Spell is not null && _fight.Phase != BattlePhase.Over,
            Started = () =>
            {
                isDraggingSpell = true;
                GameAudio.Play(_card?.IsSelected == true ? "card_select" : "card_unavailable");
            },
            Moved = point => Aim(point, !isOverHand(point)),
            ShowsGhost = isOverHand,
            Ended = (point, hit) => Release(point, hit != this && !isOverHand(point)),
        };
        Clicked = () => Ph_SinglePlayerDeckHandler.ExplainDrag(this);
        ShowSpell();
        Motion.Run(this, _ =>
        {
            ShowCooldown();
            return true;
        });
    }

    public static phSpellCardMover? instance { get => field.Exists() ? field : null; private set; }

    /// <summary>The player is aiming: the view keeps still.</summary>
    public static bool isDraggingSpell { get; private set; }

    /// <summary>Belongs into the field's scene.</summary>
    public Node Circle { get; }

    /// <summary>-1 when there is no spell. Scripts give another.</summary>
    public int spellId
    {
        get => _hand.Spell?.id ?? -1;
        set
        {
            (_fight as Battle)?.SetSpell(0, value);
            ShowSpell();
        }
    }

    /// <summary>Seconds until it can be cast again.</summary>
    public float spellTimer => MathF.Max(0, _hand.SpellCooldown);

    private void ShowSpell()
    {
        _card?.Destroy();
        _card = null;
        Active = _hand.Spell is not null;
        if (_hand.Spell is not { } spell)
            return;
        _card = TroopCards.Of(spell.id);
        _card.Cost = _hand.EnergyPrice;
        _card.Add(_seconds);
        _seconds.Floats = true;
        Add(_card);
    }

    private void ShowCooldown()
    {
        if (_card is null || _hand.Spell is not { } spell)
            return;
        float left = spellTimer;
        bool wasReady = _card.IsSelected;
        bool isAffordable = _hand.EnergyPrice == 0 || _fight.Hand.Energy >= _hand.EnergyPrice;
        _card.Cover = !isAffordable ? Ph_Card.MissingShare(_fight.Hand.Energy, _fight.Hand.EnergyTimer, _hand.EnergyPrice)
            : spell.cooldown > 0 ? left / spell.cooldown
            : 0;
        _card.IsSelected = left <= 0 && isAffordable && _fight.Phase.IsUnderWay();
        _seconds.Text = left > 0 ? MathF.Ceiling(left).ToString(CultureInfo.InvariantCulture) : "";
        if (_card.IsSelected && !wasReady)
            this.Bounce(0.08f);
    }

    private void Aim(SKPoint point, bool isOnField)
    {
        float pixels = UiRoot.PixelsPerUnit;
        var ground = _view.Camera.ScreenToGround(new(point.X * pixels, point.Y * pixels), FightField.GroundHeight);
        _aim = FightField.ToArena(ground);
        Circle.Active = isOnField;
        Circle.Position = ground + new Vector3(0, 0.06f, 0);
        var spell = _hand.Spell!;
        _circle.Radius = MathF.Max(spell.area, SmallestCircle);
        _cross.Active = !_hand.FindsSomebody(_aim) || _hand.JudgeSpell(_aim) == CardVerdict.NoEnergy;
        _circle.Colour = _cross.Active ? 0x9A9AA8 : spell.friend ? 0x7DFF6A : 0xFF5A48;
    }

    private void Release(SKPoint point, bool isOnField)
    {
        isDraggingSpell = false;
        if (isOnField && _hand.Spell is not null)
        {
            Aim(point, true);
            _hand.CastSpell(_aim);
        }
        Circle.Active = false;
    }
}
