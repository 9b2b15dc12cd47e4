/*
 * Keeps the components that override one hook sorted, and calls that hook on the running ones. Add
 * inserts in order, while Forget only marks the list; the next Run or DropDestroyed then removes
 * the destroyed entries.
 */
namespace Brightoak.Engine;

/// <summary>The components that override one frame hook, in update order.</summary>
internal sealed class HookList(Hook hook)
{
    private readonly List<Component> _components = [];
    private bool _hasGone;

    public void Add(Component component)
    {
        if (!component.Hooks.Has(hook))
            return;
        var at = _components.Count;
        // Searches from the end: with orders 0, 0, 5, a new 0 with the highest Number passes only
        // the 5 and lands at index 2.
        while (at > 0 && ComesBefore(component, _components[at - 1]))
            at--;
        _components.Insert(at, component);
    }

    public void Forget(Component component) => _hasGone |= component.Hooks.Has(hook);

    public void Run()
    {
        DropDestroyed();
        // Adding to the list inside this loop would make the enumerator throw; Forget only sets a
        // flag.
        foreach (var component in _components)
        {
            if (component.IsRunning)
                FrameDriver.Call(component, hook);
        }
    }

    public void DropDestroyed()
    {
        if (_hasGone)
            _components.RemoveAll(static c => c.IsDestroyed);
        _hasGone = false;
    }

    public void Clear() => _components.Clear();

    private static bool ComesBefore(Component a, Component b) =>
        a.Hooks.Order != b.Hooks.Order ? a.Hooks.Order < b.Hooks.Order : a.Number < b.Number;
}
