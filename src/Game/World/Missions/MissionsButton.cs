using Velmor.Art;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.World;

/// <summary>Calls the missions in and sends them away again.</summary>
internal sealed class MissionsButton
{
    private const int Place = 5;

    private readonly IconButton _button;

    public MissionsButton(HomeButtons buttons, WMMissionsGraphicController panels)
    {
        _button = buttons.Offer(Place, nameof(Symbol.Slate), Vars.read_lok("map_missions"), ButtonKind.Lead, () => panels.Slide(!panels.IsOut));
        _button.Active = false;
    }

    /// <param name="hasNews">Something can be collected, or a mission has moved on.</param>
    public void Show(bool hasMissions, bool hasNews)
    {
        if (hasMissions && !_button.Active)
            _button.PopIn();
        _button.Active = hasMissions;
        _button.Badge = hasNews ? 1 : 0;
    }
}
