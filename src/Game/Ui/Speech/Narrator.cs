using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Ui;

/// <summary>
/// Where somebody talks to the player. While it shows, the island listens: a press anywhere completes the text, the next
/// one goes on. Whoever explains something can point at it, and have it pressed instead.
/// </summary>
public sealed class Narrator : Overlay
{
    /// <summary>The second half of a double click belongs to what was there before.</summary>
    private const double Rest = 0.7;
    private const float TouchSize = 110, CornerWidth = 520, CornerHeight = 330;

    private readonly Overlay _corner = new() { AlignX = Align.Start, AlignY = Align.End, Margin = (18, 0, 18, 22) };
    private SpeechBubble? _speech;
    private Overlay? _touch;
    private GuideTarget? _shown;
    private GuideTarget? _tried;
    private Action? _answered;
    private double _saidAt;
    private bool _isHeld;

    public Narrator()
    {
        Name = nameof(Narrator);
        (AlignX, AlignY) = (Align.Stretch, Align.Stretch);
        Solid = true;
        Active = false;
        Clicked = () => _speech?.Click();
        Add(_corner);
        Add(new Follower(this));
    }

    public bool IsSpeaking => _speech.Exists();

    /// <summary>Whoever speaks stands where the home screen shows its quests.</summary>
    public bool IsInQuestCorner => Active && _corner.AlignX == Align.Start;

    /// <summary>
    /// Whether something is explained that belongs to this part of the screen. Places in the world never
    /// do, and asking for their touch would lay one over them.
    /// </summary>
    public bool IsAbout(Widget part) => IsSpeaking && _shown is WidgetTarget { Touch: { } touch } && part.SelfAndDescendants(false).Contains(touch);

    /// <summary>What is said now, for a guide that waits until it is read.</summary>
    public GuideTarget Target => new Spoken(this);

    /// <summary>The island goes on listening between two texts.</summary>
    public bool IsHeld
    {
        get => _isHeld;
        set => Active = (_isHeld = value) || IsSpeaking;
    }

    /// <param name="isLarge">With the whole figure, for what is more than a remark.</param>
    /// <param name="answered">The player has read it, or has done it.</param>
    /// <param name="shown">What it is about; the text keeps out of its way.</param>
    /// <param name="tried">What has to be pressed to go on.</param>
    public void Say(Speaker speaker, string text, bool isLarge, Action answered, GuideTarget? shown = null, GuideTarget? tried = null)
    {
        bool goesOn = IsSpeaking;
        Clear();
        (Active, _saidAt, _answered, _shown, _tried) = (true, Time.RealNow, answered, shown, tried);
        _corner.AlignX = shown?.Area is { } area && area.Left < CornerWidth && area.Bottom > UiRoot.ScreenSize.Height - CornerHeight ? Align.End : Align.Start;
        _speech = isLarge ? speaker.Speech(text) : speaker.Remark(text);
        if (tried is null)
            _speech.Next = GoOn;
        else
            Add(_touch = new Overlay { Name = "Try", Width = TouchSize, Height = TouchSize, Solid = true, Active = false, Clicked = Answer });
        _corner.Add(_speech);
        if (!goesOn)
            _speech.SlideIn(_corner.AlignX == Align.Start ? -_speech.Width : _speech.Width, 0);
    }

    /// <summary>Takes back what was said.</summary>
    public void Clear()
    {
        _speech?.Destroy();
        _touch?.Destroy();
        (_speech, _touch, _shown, _tried, _answered) = (null, null, null, null, null);
        Active = IsHeld;
    }

    private void GoOn()
    {
        if (Time.RealNow - _saidAt >= Rest)
            Answer();
    }

    private void Answer()
    {
        var answered = _answered;
        Clear();
        answered?.Invoke();
    }

    private void Follow()
    {
        _corner.Opacity = Modals.IsShow ? 0 : 1;
        if (_touch is null)
            return;
        _touch.Active = _tried?.Area is not null;
        if (_tried?.Area is { } area)
            _touch.Pin = new SKPoint(area.MidX, area.MidY);
    }

    /// <summary>A finger may point at the text; a press anywhere is one on it.</summary>
    private sealed class Spoken(Narrator narrator) : GuideTarget
    {
        public override SKRect? Area => narrator._tried?.Area
            ?? (narrator._speech is { } speech && speech.Exists() ? speech.ScreenBounds : narrator.Active ? narrator.ScreenBounds : null);

        /// <summary>By a window, or by a scene that lies over the island.</summary>
        public override bool IsCovered => Modals.Count > 0
            || Area is { } area && UiRoot.At(new(area.MidX, area.MidY)) is { } hit && !IsPressedBy(hit);

        public override Widget? Touch => narrator;

        public override bool IsPressedBy(Widget pressed) => narrator.SelfAndDescendants(false).Contains(pressed);

        public override void BringIntoView() { }

        public override string ToString() => narrator.Name;
    }

    private sealed class Follower(Narrator narrator) : Component
    {
        /// <summary>After the camera.</summary>
        public override int Order => 20;

        protected override void OnLateFrame() => narrator.Follow();
    }
}
