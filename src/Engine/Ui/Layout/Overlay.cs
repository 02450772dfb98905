namespace Velmor.Engine.Ui;

/// <summary>Children on top of one another, each placed by its own alignment and margin, or pinned to a point.</summary>
public class Overlay : Widget;
