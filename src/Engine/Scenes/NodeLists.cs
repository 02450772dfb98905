using System.Collections;

namespace Velmor.Engine.Scenes;

/// <summary>Children of a node; has <see cref="Add"/> so that trees read as nested initialisers: <c>Children = { ... }</c>.</summary>
public sealed class NodeList : IReadOnlyList<Node>
{
    private readonly Node _owner;

    internal NodeList(Node owner) => _owner = owner;

    internal List<Node> Items { get; } = [];

    public int Count => Items.Count;
    public Node this[int index] => Items[index];

    public void Add(Node? child)
    {
        if (child is not null)
            _owner.AddChild(child);
    }

    public List<Node>.Enumerator GetEnumerator() => Items.GetEnumerator();

    IEnumerator<Node> IEnumerable<Node>.GetEnumerator() => Items.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => Items.GetEnumerator();
}

/// <summary>Components of a node, filled the same way: <c>Components = { new Mill { ... } }</c>.</summary>
public sealed class ComponentList : IReadOnlyList<Component>
{
    private readonly Node _owner;

    internal ComponentList(Node owner) => _owner = owner;

    internal List<Component> Items { get; } = [];

    public int Count => Items.Count;
    public Component this[int index] => Items[index];

    public void Add(Component component) => _owner.Add(component);

    public List<Component>.Enumerator GetEnumerator() => Items.GetEnumerator();

    IEnumerator<Component> IEnumerable<Component>.GetEnumerator() => Items.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => Items.GetEnumerator();
}
