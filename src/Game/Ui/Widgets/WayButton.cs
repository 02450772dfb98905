using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Ui;

/// <summary>"Show me": leads to where something is made, found or won. The way there is heard by itself.</summary>
public sealed class WayButton : Button
{
    public WayButton(Action go) : base(Vars.read_lok("btnShowWay"), ButtonKind.Lead) => (Name, Sound, Clicked) = ("Show way", null, go);
}
