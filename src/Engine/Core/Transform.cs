namespace Brightoak.Engine;

/// <summary>An object's position, rotation and scale, relative to its parent.</summary>
public class Transform
{
    private readonly List<Transform> _children = [];
    private Vec3 _position,
        _scale = Vec3.One;
    private Rotation _rotation = Rotation.None;
    private Matrix4 _toWorld;
    private bool _stale = true;

    internal Transform(SceneObject owner) => Object = owner;

    public SceneObject Object { get; }
    public Transform? Parent { get; private set; }
    public int ChildCount => _children.Count;

    public Transform Child(int index) => _children[index];

    /// <summary>The index among the parent's children, which is their drawing order in the user interface.</summary>
    public int SiblingIndex
    {
        get => (Parent?._children ?? Object.Scene.RootTransforms).IndexOf(this);
        set
        {
            var siblings = Parent?._children ?? Object.Scene.RootTransforms;
            if (!siblings.Remove(this))
                return;
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            Parent?.OnOrderChanged();
        }
    }

    public Vec3 LocalPosition
    {
        get
        {
            Settle();
            return _position;
        }
        set
        {
            if (!OnPositionSet(ref value) && _position.Equals(value))
                return;
            _position = value;
            Invalidate();
        }
    }

    public Vec3 LocalScale
    {
        get => _scale;
        set
        {
            if (_scale.Equals(value))
                return;
            _scale = value;
            Invalidate();
        }
    }

    public Rotation LocalRotation
    {
        get => _rotation;
        set
        {
            if (_rotation.Equals(value))
                return;
            _rotation = value;
            Invalidate();
        }
    }

    public Vec3 Position
    {
        get => ToWorld.Position;
        set => LocalPosition = Parent is null ? value : Parent.ToLocal.MultiplyPoint(value);
    }

    /// <summary>The world rotation, as far as the scales of the parents preserve one.</summary>
    public Rotation Rotation
    {
        get => Parent is null ? _rotation : Parent.Rotation * _rotation;
        set => LocalRotation = Parent is null ? value : Parent.Rotation.Inverse * value;
    }

    /// <summary>The product of all scales from the root to here.</summary>
    public Vec3 WorldScale => Parent is null ? _scale : Vec3.Scale(Parent.WorldScale, _scale);

    public Vec3 Right => ToWorld.MultiplyVector(Vec3.Right).Normalized;

    public ref readonly Matrix4 ToWorld
    {
        get
        {
            Settle();
            if (_stale)
            {
                var local = Matrix4.Trs(_position, _rotation, _scale);
                _toWorld = Parent is null ? local : Parent.ToWorld * local;
                _stale = false;
            }
            return ref _toWorld;
        }
    }

    public Matrix4 ToLocal => ToWorld.Inverse;

    /// <summary>Reparents the object; null makes it a root. It keeps its world transform, or else its local one.</summary>
    public void SetParent(Transform? parent, bool keepWorld = true)
    {
        if (parent == Parent)
            return;
        if (Object.IsEnding)
            throw new InvalidOperationException($"{Object.Name} is destroyed and stays where it is");
        parent?.RequireAlive();
        for (var above = parent; above is not null; above = above.Parent)
        {
            if (above == this)
                throw new InvalidOperationException($"{Object.Name} cannot become a child of its own part {parent!.Object.Name}");
        }

        var (place, turn, scale) = (Position, Rotation, WorldScale);
        (Parent?._children ?? Object.Scene.RootTransforms).Remove(this);
        Parent?.OnOrderChanged();
        Parent = parent;
        if (parent is null)
            Object.Scene.RootTransforms.Add(this);
        else
            parent._children.Add(this);
        parent?.OnOrderChanged();
        Invalidate();
        OnParentChanged();

        if (keepWorld)
        {
            var outer = parent?.WorldScale ?? Vec3.One;
            LocalScale = new Vec3(Ratio(scale.x, outer.x), Ratio(scale.y, outer.y), Ratio(scale.z, outer.z));
            Rotation = turn;
            Position = place;
        }
        Object.ParentChanged();
    }

    /// <summary>Invalidates the cached world transform, here and in all descendants.</summary>
    internal void Invalidate()
    {
        if (_stale)
            return;
        _stale = true;
        foreach (var child in _children)
            child.Invalidate();
    }

    internal void TakePlaceFrom(Transform source)
    {
        CopyPlace(source);
        Invalidate();
    }

    /// <summary>Children of a destroyed object would never wake and never be destroyed.</summary>
    internal void RequireAlive()
    {
        if (Object.IsDestroyed)
            throw new InvalidOperationException($"{Object.Name} is destroyed and takes no parts");
    }

    internal void DetachForGood()
    {
        (Parent?._children ?? Object.Scene.RootTransforms).Remove(this);
        Parent?.OnOrderChanged();
    }

    /// <summary>The stored local position, without resolving anchors first.</summary>
    protected Vec3 RawPosition
    {
        get => _position;
        set => _position = value;
    }

    protected List<Transform> Children => _children;

    /// <summary>Updates a position that depends on the parent.</summary>
    protected virtual void Settle() { }

    /// <summary>Lets a derived transform react to a position set from outside. Returns true if something else changed with it.</summary>
    protected virtual bool OnPositionSet(ref Vec3 position) => false;

    protected virtual void OnParentChanged() { }

    /// <summary>Children were added, removed or reordered.</summary>
    protected virtual void OnOrderChanged() { }

    protected internal virtual void OnActivityChanged() { }

    protected virtual void CopyPlace(Transform source)
    {
        _position = source.LocalPosition;
        _rotation = source._rotation;
        _scale = source._scale;
    }

    private static float Ratio(float inner, float outer) => outer == 0 ? inner : inner / outer;
}
