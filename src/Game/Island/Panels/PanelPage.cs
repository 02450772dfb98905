using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Island;

/// <summary>A page of a building's panel. It is written anew when the building or the player's holdings have changed.</summary>
internal abstract class PanelPage : Column
{
    private bool _isStale = true;

    protected PanelPage(Building building)
    {
        Building = building;
        Gap = 10;
        Add(new Follower(this));
    }

    protected Building Building { get; }

    /// <summary>Writes everything that the page shows.</summary>
    protected abstract void Fill();

    /// <summary>Brings countdowns up to date, a few times a second.</summary>
    protected virtual void Tick() { }

    protected void Refresh() => _isStale = true;

    /// <summary>Listens while the page shows; several changes in a frame are written once.</summary>
    private sealed class Follower(PanelPage page) : Component
    {
        private double _next;
        private (bool, bool, bool, bool) _work;

        /// <summary>What keeps a page's buttons shut and ends with time alone, here or in another building.</summary>
        private (bool, bool, bool, bool) Work => (BuildingsController.thereIsBuilding, BuildingsController.thereIsUpgrading,
            BuildingsController.thereIsResearching, page.Building.QueueBalance > 0);

        protected override void OnShown()
        {
            page.Building.Changed += page.Refresh;
            if (BuildingsController.bcc is { } island)
                island.HoldingsChanged += page.Refresh;
            page._isStale = true;
            _work = Work;
            OnFrame();
        }

        protected override void OnHidden()
        {
            page.Building.Changed -= page.Refresh;
            if (BuildingsController.bcc is { } island)
                island.HoldingsChanged -= page.Refresh;
        }

        protected override void OnFrame()
        {
            if (page._isStale && !page.HoldsPress)
            {
                page._isStale = false;
                page.Fill();
            }
            if (Time.RealNow < _next)
                return;
            _next = Time.RealNow + 0.2;
            if (_work != Work)
            {
                _work = Work;
                page._isStale = true;
            }
            page.Tick();
        }
    }
}
