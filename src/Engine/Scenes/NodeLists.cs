using System.Collections;
using System.Runtime.CompilerServices;

namespace Velmor.Engine.Scenes;

/// <summary>Children of a node; has <see cref="Add"/> so that trees read as nested initialisers: <c>Children = { ... }</c>.</summary>
public sealed class NodeList : IReadOnlyList<Node>
{
    private readonly Node _owner;

    internal NodeList(Node owner) => _owner = owner;

    internal List<Node> Items { get; } = [];

    public int Count => Items.Count;
    public Node this[int index] => Items[index];

    // A widget is a node and a collection of nodes at once: it is meant as the child.
    [OverloadResolutionPriority(1)]
    public void Add(Node? child)
    {
        if (child is not null)
            _owner.AddChild(child);
    }

    public void Add(IEnumerable<Node> children)
    {
        foreach (var child in children)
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
