using System.Numerics;

namespace Velmor.Engine.Scenes;

/// <summary>A thing in the scene's tree: a name, a place, components and children. Written as nested initialisers.</summary>
public class Node
{
    private bool _active = true;
    private Vector3 _position;
    private Quaternion _rotation = Quaternion.Identity;
    private Vector3 _scale = Vector3.One;
    private Matrix4x4 _world = Matrix4x4.Identity;
    private bool _worldStale = true;

    public Node() : this("") { }

    public Node(string name)
    {
        Name = name;
        Children = new NodeList(this);
        Components = new ComponentList(this);
    }

    public string Name { get; set; }
    public string Tag { get; set; } = "";

    /// <summary>Number that cameras and picking filter by.</summary>
    public int Layer { get; set; }

    public Node? Parent { get; private set; }
    public NodeList Children { get; }
    public ComponentList Components { get; }
    public Scene? Scene { get; internal set; }

    /// <summary>The node's own switch; it shows only when all its ancestors are on, too.</summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value)
                return;
            _active = value;
            Switched();
            Lifecycle.ActivityChanged(this);
        }
    }

    public bool ActiveInTree { get; internal set; }

    internal bool IsDoomed { get; set; }
    internal bool IsGone { get; set; }

    public Vector3 Position
    {
        get => _position;
        set
        {
            _position = value;
            MarkMoved();
        }
    }

    public Quaternion Rotation
    {
        get => _rotation;
        set
        {
            _rotation = value;
            MarkMoved();
        }
    }

    public Vector3 Scale
    {
        get => _scale;
        set
        {
            _scale = value;
            MarkMoved();
        }
    }

    /// <summary>Turns around the upright axis, in degrees.</summary>
    public float Heading
    {
        set => Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, value * MathF.PI / 180f);
    }

    public Matrix4x4 WorldMatrix
    {
        get
        {
            if (_worldStale)
            {
                var local = Matrix4x4.CreateScale(_scale) * Matrix4x4.CreateFromQuaternion(_rotation) * Matrix4x4.CreateTranslation(_position);
                _world = Parent is null ? local : local * Parent.WorldMatrix;
                _worldStale = false;
            }
            return _world;
        }
    }

    public Vector3 WorldPosition
    {
        get => WorldMatrix.Translation;
        set
        {
            if (Parent is null)
                Position = value;
            else if (Matrix4x4.Invert(Parent.WorldMatrix, out var inverse))
                Position = Vector3.Transform(value, inverse);
        }
    }

    /// <summary>Adds a component; in a live scene it is created and shown before this returns.</summary>
    public T Add<T>(T component) where T : Component
    {
        component.Attach(this);
        Components.Items.Add(component);
        Lifecycle.Added(component);
        return component;
    }

    /// <summary>Adds a child, taking it from its former parent.</summary>
    public T AddChild<T>(T child, int index = -1) where T : Node
    {
        if (IsWithin(child))
            throw new InvalidOperationException($"\"{child.Name}\" cannot be placed below itself");
        child.Parent?.Children.Items.Remove(child);
        child.Parent = this;
        Children.Items.Insert(index < 0 || index > Children.Count ? Children.Count : index, child);
        child.MarkMoved();
        ChildrenChanged();
        Lifecycle.Moved(child);
        return child;
    }

    /// <summary>It is the other one, or lies somewhere below it.</summary>
    public bool IsWithin(Node other)
    {
        for (var node = this; node is not null; node = node.Parent)
        {
            if (node == other)
                return true;
        }
        return false;
    }

    public T? Get<T>() where T : class
    {
        foreach (var component in Components)
        {
            if (component is T found && !component.IsDoomed)
                return found;
        }
        return null;
    }

    public T? GetInChildren<T>(bool includeHidden = false) where T : class
    {
        if (!includeHidden && !_active)
            return null;
        if (Get<T>() is { } own)
            return own;
        foreach (var child in Children)
        {
            if (child.GetInChildren<T>(includeHidden) is { } found)
                return found;
        }
        return null;
    }

    public T? GetInParents<T>() where T : class
    {
        for (var node = this; node is not null; node = node.Parent)
        {
            if (node.Get<T>() is { } found)
                return found;
        }
        return null;
    }

    public IEnumerable<T> GetAllInChildren<T>(bool includeHidden = false) where T : class
        => SelfAndDescendants(includeHidden).SelectMany(n => n.Components).OfType<T>();

    public IEnumerable<Node> SelfAndDescendants(bool includeHidden = true)
    {
        if (!includeHidden && !_active)
            yield break;
        yield return this;
        for (var i = 0; i < Children.Count; i++)
        {
            foreach (var node in Children[i].SelfAndDescendants(includeHidden))
                yield return node;
        }
    }

    /// <summary>The first descendant of that name, hidden ones included.</summary>
    public Node? FindChild(string name) => SelfAndDescendants().Skip(1).FirstOrDefault(n => n.Name == name);

    /// <summary>Removes the node with all below it at the end of the frame.</summary>
    public void Destroy() => Lifecycle.Doom(this);

    public void DestroyChildren()
    {
        foreach (var child in Children.ToArray())
            child.Destroy();
    }

    public override string ToString() => Parent is null ? Name : $"{Parent}/{Name}";

    /// <summary>Called whenever a child came, went or moved.</summary>
    protected virtual void ChildrenChanged() { }

    /// <summary>Called when the node's own switch was turned, in a live scene or not.</summary>
    protected virtual void Switched() { }

    /// <summary>Called when the node, with its ancestors, was switched on or off in a live scene.</summary>
    protected internal virtual void ActiveInTreeChanged() { }

    internal void Remove(Component component) => Components.Items.Remove(component);

    internal void Detach()
    {
        if (Parent is { } parent)
        {
            parent.Children.Items.Remove(this);
            Parent = null;
            parent.ChildrenChanged();
        }
    }

    private void MarkMoved()
    {
        // Whatever lies below a stale node is stale already.
        if (_worldStale)
            return;
        _worldStale = true;
        foreach (var child in Children)
            child.MarkMoved();
    }
}
