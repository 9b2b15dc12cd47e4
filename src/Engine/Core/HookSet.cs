/*
 * Finds out by reflection which hooks a component type overrides, and stores them as bits beside
 * its update order. Of builds the set on the first request for a type and returns the same
 * instance afterwards, so the reflection runs once per type. HookList relies on Has and Order to
 * filter and sort.
 */
using System.Reflection;

namespace Brightoak.Engine;

/// <summary>The hooks that a component type overrides and its update order, cached per type.</summary>
internal sealed class HookSet
{
    private static readonly (Hook Hook, string Method)[] s_methods =
    [
        (Hook.Wake, nameof(Component.OnWake)),
        (Hook.Enabled, nameof(Component.OnEnabled)),
        (Hook.Start, nameof(Component.OnStart)),
        (Hook.FixedStep, nameof(Component.OnFixedStep)),
        (Hook.Update, nameof(Component.OnUpdate)),
        (Hook.LateUpdate, nameof(Component.OnLateUpdate)),
        (Hook.RectChanged, nameof(Component.OnRectChanged)),
        (Hook.AppPaused, nameof(Component.OnAppPaused)),
        (Hook.Disabled, nameof(Component.OnDisabled)),
        (Hook.Destroyed, nameof(Component.OnDestroyed)),
    ];

    private static readonly Dictionary<Type, HookSet> s_known = [];

    private readonly Hook _hooks;

    private HookSet(Type type)
    {
        // The attribute is also taken from base classes; without one the order is 0.
        Order = type.GetCustomAttribute<UpdateOrderAttribute>(true)?.Order ?? 0;
        foreach (var (hook, name) in s_methods)
        {
            var method = type.GetMethod(name, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)!;
            // An override in any class between Component and this type changes the declaring type,
            // so inherited overrides count too.
            if (method.DeclaringType != typeof(Component))
                _hooks |= hook;
        }
    }

    public int Order { get; }

    public static HookSet Of(Type type)
    {
        if (!s_known.TryGetValue(type, out var hooks))
            s_known[type] = hooks = new HookSet(type);
        return hooks;
    }

    public bool Has(Hook hook) => (_hooks & hook) != 0;
}
