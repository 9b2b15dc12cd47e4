namespace Brightoak.Engine;

/// <summary>An object in a scene: a name, a transform and its components.</summary>
public sealed class SceneObject
{
    private static int s_lastId;
    private readonly List<Component> _components = [];
    private Scene _scene;
    private int? _ownLayer;

    // Read for each drawer, camera and frame. An inherited one is only cached while the parent's is, so clearing may stop early.
    private int? _cachedLayer;

    internal SceneObject(string name, Scene scene, bool ui)
    {
        Name = name;
        Id = ++s_lastId;
        _scene = scene;
        Transform = ui ? new UiRect(this) : new Transform(this);
        scene.RootTransforms.Add(Transform);
    }

    public string Name { get; set; }

    /// <summary>Unique within a run.</summary>
    public int Id { get; }

    /// <summary>Decides which cameras see the object. Until it is set it is that of the parent.</summary>
    public int Layer
    {
        get => _cachedLayer ??= OwnLayer ?? Transform.Parent?.Object.Layer ?? (Transform is UiRect ? Layers.Ui : Layers.Default);
        set => OwnLayer = value;
    }

    public bool IsStatic { get; set; }
    public bool ActiveSelf { get; private set; } = true;
    public bool ActiveInHierarchy { get; private set; }
    public Scene Scene => _scene;
    public Transform Transform { get; }

    /// <summary>The transform as a <see cref="UiRect"/>.</summary>
    public UiRect Rect => Transform as UiRect ?? throw new InvalidOperationException($"{Name} is no part of a user interface");

    internal int? OwnLayer
    {
        get => _ownLayer;
        set
        {
            _ownLayer = value;
            ForgetLayer();
        }
    }

    internal bool IsDestroyed { get; private set; }

    /// <summary>True once its destruction has begun.</summary>
    internal bool IsEnding { get; private set; }

    /// <summary>Set while a builder works on the object: nothing in it wakes before the builder is done.</summary>
    internal bool IsUnfinished { get; private set; }

    /// <summary>The builder that created the object, for <c>Instantiate</c>.</summary>
    internal Action<SceneObject>? Builder { get; set; }
    internal List<Component> Components => _components;

    public void SetActive(bool on)
    {
        if (ActiveSelf == on)
            return;
        ActiveSelf = on;
        RefreshActivity();
    }

    public T Add<T>()
        where T : Component, new()
    {
        var component = new T();
        Attach(component);
        return component;
    }

    /// <summary>Adds a component whose type is known only at run time.</summary>
    public Component Add(Type type)
    {
        var component = (Component)Activator.CreateInstance(type)!;
        Attach(component);
        return component;
    }

    /// <summary>The first component of the type, enabled or not.</summary>
    public T? Get<T>()
        where T : class
    {
        foreach (var component in _components)
        {
            if (component is T found)
                return found;
        }
        return null;
    }

    public void GetAll<T>(List<T> into)
        where T : class
    {
        foreach (var component in _components)
        {
            if (component is T found)
                into.Add(found);
        }
    }

    /// <summary>Searches the object itself and then upwards.</summary>
    public T? GetInParents<T>()
        where T : class
    {
        for (var at = Transform; at is not null; at = at.Parent)
        {
            if (at.Object.Get<T>() is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Searches the object itself and then its descendants, depth first.</summary>
    public T? GetInChildren<T>(bool inactive = false)
        where T : class
    {
        if (!inactive && !ActiveInHierarchy)
            return null;
        if (Get<T>() is { } own)
            return own;
        for (var i = 0; i < Transform.ChildCount; i++)
        {
            if (Transform.Child(i).Object.GetInChildren<T>(inactive) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Returns the components of the object and its descendants in a new list. Per-frame code passes its own list instead.</summary>
    public List<T> AllInChildren<T>(bool inactive = false)
        where T : class
    {
        List<T> found = [];
        AllInChildren(found, inactive);
        return found;
    }

    public void AllInChildren<T>(List<T> into, bool inactive = false)
        where T : class
    {
        if (!inactive && !ActiveInHierarchy)
            return;
        GetAll(into);
        for (var i = 0; i < Transform.ChildCount; i++)
            Transform.Child(i).Object.AllInChildren(into, inactive);
    }

    /// <summary>A direct child by name.</summary>
    public SceneObject? Find(string name)
    {
        for (var i = 0; i < Transform.ChildCount; i++)
        {
            if (Transform.Child(i).Object is var child && child.Name == name)
                return child;
        }
        return null;
    }

    /// <summary>Creates a child with a builder of its own, so that it can be instantiated later.</summary>
    public SceneObject Row(string name, Action<SceneObject> build) => Objects.Build(name, Transform, build);

    public override string ToString() => Name;

    internal static void ResetIds() => s_lastId = 0;

    internal void BeginBuilding()
    {
        IsUnfinished = true;
        RefreshActivity();
    }

    internal void EndBuilding()
    {
        IsUnfinished = false;
        RefreshActivity();
    }

    internal void ParentChanged()
    {
        ForgetLayer();
        if (Transform.Parent is { } parent)
            MoveToScene(parent.Object._scene);
        RefreshActivity();
    }

    internal void MoveToScene(Scene scene)
    {
        if (_scene == scene)
            return;
        _scene = scene;
        for (var i = 0; i < Transform.ChildCount; i++)
            Transform.Child(i).Object.MoveToScene(scene);
    }

    /// <summary>Propagates a change of activity to components and children. Hooks may change the tree while this runs.</summary>
    internal void RefreshActivity()
    {
        var active = ActiveSelf && !IsUnfinished && !IsDestroyed && (Transform.Parent?.Object.ActiveInHierarchy ?? !_scene.IsBuilding);
        if (active == ActiveInHierarchy)
            return;
        ActiveInHierarchy = active;
        Transform.OnActivityChanged();
        for (var i = 0; i < _components.Count && ActiveInHierarchy == active; i++)
            _components[i].RefreshActivity();
        if (!active)
        {
            for (var i = 0; i < _components.Count; i++)
                Routine.DropAllOf(_components[i]);
        }
        for (var i = 0; i < Transform.ChildCount && ActiveInHierarchy == active; i++)
            Transform.Child(i).Object.RefreshActivity();
    }

    internal void End()
    {
        if (IsEnding)
            return;
        Transform.DetachForGood();
        EndTree();
    }

    internal void RemoveComponent(Component component)
    {
        component.End();
        if (!IsEnding)
            _components.Remove(component);
    }

    private void ForgetLayer()
    {
        if (_cachedLayer is null)
            return;
        _cachedLayer = null;
        for (var i = 0; i < Transform.ChildCount; i++)
            Transform.Child(i).Object.ForgetLayer();
    }

    private void Attach(Component component)
    {
        if (IsDestroyed)
            throw new InvalidOperationException($"{Name} is destroyed and takes no {component.GetType().Name}");
        component.Attach(this, FrameDriver.NextNumber());
        _components.Add(component);
        component.RefreshActivity();
    }

    /// <summary>Parents are destroyed first. A hook that throws or destroys other objects doesn't stop the rest.</summary>
    private void EndTree()
    {
        if (IsEnding)
            return;
        IsEnding = true;
        for (var i = 0; i < _components.Count; i++)
            _components[i].End();
        for (var i = 0; i < Transform.ChildCount; i++)
            Transform.Child(i).Object.EndTree();
        ActiveInHierarchy = false;
        IsDestroyed = true;
    }
}
