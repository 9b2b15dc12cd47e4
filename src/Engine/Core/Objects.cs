using System.Diagnostics.CodeAnalysis;

namespace Brightoak.Engine;

/// <summary>
/// Creates, finds and destroys objects. It is imported statically everywhere, for <c>Exists(x)</c> and <c>Destroy(x)</c>.
/// </summary>
public static class Objects
{
    private static readonly List<object> s_pendingDestroy = [];

    /// <summary>False for null, a destroyed object or component, and an unloaded asset.</summary>
    public static bool Exists([NotNullWhen(true)] object? x) =>
        x switch
        {
            null => false,
            SceneObject o => !o.IsDestroyed,
            Component c => Exists(c),
            Transform t => !t.Object.IsDestroyed,
            Asset a => Exists(a),
            Scene s => s.IsValid,
            _ => true,
        };

    // A battle asks some thousand times a frame. Where the type is known, it needn't be searched for.
    /// <inheritdoc cref="Exists(object?)"/>
    public static bool Exists([NotNullWhen(true)] Component? x) => x is { IsDestroyed: false, Object.IsDestroyed: false };

    /// <inheritdoc cref="Exists(object?)"/>
    public static bool Exists([NotNullWhen(true)] Asset? x) => x is { IsDestroyed: false };

    /// <summary>Creates an object. Below a <see cref="UiRect"/> it gets one too.</summary>
    public static SceneObject New(string name, Transform? parent = null) => Create(name, parent, parent is UiRect);

    /// <summary>Creates an object with a <see cref="UiRect"/>, whatever its parent is.</summary>
    public static SceneObject NewUi(string name, Transform? parent = null) => Create(name, parent, true);

    /// <summary>Creates an object with a builder. Nothing in it wakes before the builder is done; then the parents wake first.</summary>
    public static SceneObject Build(string name, Transform? parent, Action<SceneObject> build, bool ui = false)
    {
        var made = BeginBuild(name, parent, build, ui);
        made.EndBuilding();
        return made;
    }

    public static SceneObject Instantiate(Template template, Transform? parent = null, bool keepWorld = false)
    {
        parent?.RequireAlive();
        var made = BeginBuild(template.Name + "(Clone)", null, template.Build, template.IsUi || parent is UiRect);
        made.Transform.SetParent(parent, keepWorld);
        made.EndBuilding();
        return made;
    }

    /// <summary>Runs the object's builder again and copies the live object's visible state to the result.</summary>
    public static SceneObject Instantiate(SceneObject live, Transform? parent = null, bool keepWorld = false)
    {
        if (live.Builder is null)
            throw new InvalidOperationException($"{live.Name} cannot be copied: no builder made it");
        parent?.RequireAlive();
        var made = BeginBuild(live.Name + "(Clone)", null, live.Builder, live.Transform is UiRect, live);
        made.Transform.SetParent(parent, keepWorld);
        made.EndBuilding();
        return made;
    }

    /// <summary>Copies the component's object and returns the copy's component of that type.</summary>
    public static T Instantiate<T>(T live, Transform? parent = null, bool keepWorld = false)
        where T : Component => Instantiate(live.Object, parent, keepWorld).Get<T>()!;

    /// <summary>Destroys an object, a component or a run-time asset at the end of the frame.</summary>
    public static void Destroy(object? x)
    {
        if (Exists(x))
            s_pendingDestroy.Add(x);
    }

    /// <summary>Destroys it immediately.</summary>
    public static void DestroyNow(object? x)
    {
        switch (x)
        {
            case SceneObject o:
                o.End();
                break;
            case Component c when !c.IsDestroyed:
                c.Object.RemoveComponent(c);
                break;
            case Transform t:
                t.Object.End();
                break;
            case Asset a:
                a.Unload();
                break;
        }
    }

    /// <summary>Lets an object outlive the change to another scene.</summary>
    public static void KeepAcrossScenes(SceneObject o)
    {
        if (o.Transform.Parent is not null)
            o.Transform.SetParent(null);
        Scenes.Move(o, Scenes.Kept);
    }

    public static T? FindFirst<T>(bool inactive = false)
        where T : class
    {
        foreach (var scene in Scenes.WithKept)
        {
            if (scene.FindFirst<T>(inactive) is { } found)
                return found;
        }
        return null;
    }

    public static void FindAll<T>(List<T> into, bool inactive = false)
        where T : class
    {
        foreach (var scene in Scenes.WithKept)
        {
            foreach (var root in scene.RootTransforms)
                root.Object.AllInChildren(into, inactive);
        }
    }

    /// <summary>The first active object with the name, searched through all scenes.</summary>
    public static SceneObject? FindByName(string name)
    {
        foreach (var scene in Scenes.WithKept)
        {
            foreach (var root in scene.RootTransforms)
            {
                if (FindBelow(root.Object, name) is { } found)
                    return found;
            }
        }
        return null;
    }

    internal static void DestroyPending()
    {
        // Hooks may destroy more objects, which are handled in the same frame.
        for (var i = 0; i < s_pendingDestroy.Count; i++)
            DestroyNow(s_pendingDestroy[i]);
        s_pendingDestroy.Clear();
    }

    internal static void Reset() => s_pendingDestroy.Clear();

    private static SceneObject Create(string name, Transform? parent, bool ui)
    {
        parent?.RequireAlive();
        var made = new SceneObject(name, parent?.Object.Scene ?? Scenes.ForNewObjects, ui);
        made.Transform.SetParent(parent, false);
        made.RefreshActivity();
        return made;
    }

    private static SceneObject BeginBuild(string name, Transform? parent, Action<SceneObject> build, bool ui, SceneObject? live = null)
    {
        parent?.RequireAlive();
        var made = new SceneObject(name, parent?.Object.Scene ?? Scenes.ForNewObjects, ui || parent is UiRect) { Builder = build };
        made.BeginBuilding();
        made.Transform.SetParent(parent, false);
        try
        {
            build(made);
            if (live is not null)
                TakeState(live, made);
        }
        catch
        {
            made.End();
            throw;
        }
        return made;
    }

    /// <summary>Matches the children of both trees by name. Children that the live tree no longer has are removed from the copy.</summary>
    private static void TakeState(SceneObject live, SceneObject copy)
    {
        copy.SetActive(live.ActiveSelf);
        copy.OwnLayer = live.OwnLayer;
        copy.IsStatic = live.IsStatic;
        copy.Transform.TakePlaceFrom(live.Transform);

        var from = 0;
        foreach (var component in copy.Components)
        {
            var at = live.Components.FindIndex(from, c => c.GetType() == component.GetType());
            if (at < 0)
                continue;
            from = at + 1;
            component.Enabled = live.Components[at].Enabled;
            component.TakeStateFrom(live.Components[at]);
        }

        var taken = new HashSet<SceneObject>();
        for (var i = copy.Transform.ChildCount - 1; i >= 0; i--)
        {
            var part = copy.Transform.Child(i).Object;
            var match = LastPart(live, part.Name, taken);
            if (match is null)
                part.End();
            else
                TakeState(match, part);
        }
    }

    private static SceneObject? LastPart(SceneObject live, string name, HashSet<SceneObject> taken)
    {
        for (var i = live.Transform.ChildCount - 1; i >= 0; i--)
        {
            if (live.Transform.Child(i).Object is var part && part.Name == name && taken.Add(part))
                return part;
        }
        return null;
    }

    private static SceneObject? FindBelow(SceneObject at, string name)
    {
        if (!at.ActiveInHierarchy)
            return null;
        if (at.Name == name)
            return at;
        for (var i = 0; i < at.Transform.ChildCount; i++)
        {
            if (FindBelow(at.Transform.Child(i).Object, name) is { } found)
                return found;
        }
        return null;
    }
}
