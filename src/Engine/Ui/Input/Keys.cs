namespace Brightoak.Engine;

/// <summary>The keyboard in this frame. Escape is the back key.</summary>
public static class Keys
{
    private static HashSet<Key> s_now = [],
        s_before = [];
    private static readonly List<char> s_typed = [];
    private static Key s_lastDown;
    private static float s_repeatsAt;
    private static bool s_swallowed,
        s_repeatsNow;

    private static readonly Dictionary<string, (Key[] Back, Key[] Ahead)> s_axes = new()
    {
        ["Horizontal"] = ([Key.Left], [Key.Right]),
        ["Vertical"] = ([Key.Down], [Key.Up]),
        ["Submit"] = ([], [Key.Enter, Key.PadEnter, Key.Space]),
        ["Cancel"] = ([], [Key.Escape]),
    };

    /// <summary>Characters typed in this frame.</summary>
    public static IReadOnlyList<char> Typed => s_typed;

    /// <summary>True in the frame in which the key goes down.</summary>
    public static bool Down(Key key) => !s_swallowed && s_now.Contains(key) && !s_before.Contains(key);

    public static bool Held(Key key) => !s_swallowed && s_now.Contains(key);

    /// <summary>Like <see cref="Down"/>, with key repeat.</summary>
    public static bool DownOrRepeated(Key key) => Down(key) || (s_repeatsNow && key == s_lastDown && Held(key));

    /// <summary>Hides all keys for the rest of the frame, because a text field has consumed them.</summary>
    public static void Swallow()
    {
        s_swallowed = true;
        s_typed.Clear();
    }

    /// <summary>-1, 0 or 1 for an axis that two sets of keys control: "Horizontal" or "Vertical".</summary>
    public static float Axis(string name) =>
        s_axes.TryGetValue(name, out var keys) ? (AnyHeld(keys.Ahead) ? 1 : 0) - (AnyHeld(keys.Back) ? 1 : 0) : 0;

    /// <summary>Whether a key of an axis, or of "Submit" or "Cancel", goes down in this frame.</summary>
    public static bool AxisDown(string name) => s_axes.TryGetValue(name, out var keys) && (AnyDown(keys.Ahead) || AnyDown(keys.Back));

    internal static void Take(InputState input)
    {
        (s_before, s_now) = (s_now, s_before);
        s_now.Clear();
        s_swallowed = false;
        s_repeatsNow = Clock.UnscaledTime >= s_repeatsAt;
        if (s_repeatsNow)
            s_repeatsAt = Clock.UnscaledTime + 0.04f;
        foreach (var key in input.Keys)
        {
            s_now.Add(key);
            if (!s_before.Contains(key))
            {
                s_lastDown = key;
                s_repeatsAt = Clock.UnscaledTime + 0.5f;
                s_repeatsNow = false;
            }
        }
        s_typed.Clear();
        s_typed.AddRange(input.Typed);
    }

    internal static void Reset()
    {
        s_now.Clear();
        s_before.Clear();
        s_typed.Clear();
        s_lastDown = Key.None;
        s_repeatsAt = 0;
        s_swallowed = false;
        s_repeatsNow = false;
    }

    private static bool AnyHeld(Key[] keys)
    {
        foreach (var key in keys)
        {
            if (Held(key))
                return true;
        }
        return false;
    }

    private static bool AnyDown(Key[] keys)
    {
        foreach (var key in keys)
        {
            if (Down(key))
                return true;
        }
        return false;
    }
}
