/// <summary>The pointer module with the tutorial's gate: while it is closed, everything but the allowed objects counts as empty space.</summary>
public sealed class InputModule : PointerModule
{
    private HashSet<Transform>? _allowedTargets;
    private List<Func<SceneObject, bool>>? _allowedCallbacks;
    private float _openUnitsPerNotch;

    public static InputModule? Instance { get; private set; }

    public bool IsOpen => _allowedTargets is null && _allowedCallbacks is null;

    protected override bool DragsAllowed => _allowedTargets is null;

    public void AllowAllTargets()
    {
        _allowedTargets = null;
        _allowedCallbacks = null;
        UnitsPerNotch = _openUnitsPerNotch;
    }

    public void BlockAllTargets()
    {
        _allowedTargets = [];
        _allowedCallbacks = [];

        // The wheel could scroll the allowed target out of view, and no drag could bring it back.
        UnitsPerNotch = 0;
    }

    /// <summary>Allows the object and everything beneath it.</summary>
    public void AllowTarget(SceneObject target)
    {
        (_allowedTargets ??= []).Add(target.Transform);
        UnitsPerNotch = 0;
    }

    /// <summary>The predicate gets the object that was hit, never one of its ancestors.</summary>
    public void AllowCallback(Func<SceneObject, bool> predicate) => (_allowedCallbacks ??= []).Add(predicate);

    protected override void OnWake()
    {
        Instance = this;
        _openUnitsPerNotch = UnitsPerNotch;
    }

    protected override void OnDestroyed()
    {
        if (Instance == this)
            Instance = null;
    }

    protected override bool IsAllowed(SceneObject hit)
    {
        // A system sheet stands for an alert of the operating system, which no gate of ours could hold back.
        if (IsOpen || SystemSheet.IsShowing && hit.GetInParents<SystemSheet>() is not null)
            return true;

        for (var node = hit.Transform; _allowedTargets is not null && node is not null; node = node.Parent)
        {
            if (_allowedTargets.Contains(node) || node.Object.Get<TutorialUiElement>() is { AlwaysAllow: true })
                return true;
        }

        for (var i = 0; i < _allowedCallbacks?.Count; i++)
        {
            if (_allowedCallbacks[i](hit))
                return true;
        }

        return false;
    }

    protected override bool IsBusyCover(SceneObject hit) => hit.GetInParents<BusySpinner>() is not null;

    protected override void OnBlocked(SceneObject hit, int clickCount)
    {
        // A mouse hovers all the time; only presses are worth a line.
        if (!Pointer.Pressed)
            return;

        EngineLog.Write(LogLevel.Log, $"[input] event to {hit} blocked due to tutorial");
        foreach (var target in _allowedTargets ?? [])
            EngineLog.Write(LogLevel.Log, $"[input] allowed target: {target.Object}");
    }
}
