namespace Velmor.Engine.Scenes;

/// <summary>A loaded scene: the tree below <see cref="Root"/>.</summary>
public sealed class Scene
{
    internal Scene(string name)
    {
        Name = name;
        Root = new Node(name) { Scene = this };
    }

    public string Name { get; }
    public Node Root { get; }

    /// <summary>False while the scene is built and after it was left.</summary>
    public bool IsAlive { get; internal set; }

    public T Add<T>(T node) where T : Node => Root.AddChild(node);
}
