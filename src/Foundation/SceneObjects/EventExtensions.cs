namespace Morrowen.Utils.Runtime.Extensions;

public static class EventExtensions
{
    /// <summary>Calls listeners that take nothing, but not those of destroyed components, nor static ones.</summary>
    public static void SafeInvokeComponentDelegates(this Delegate[]? targets)
    {
        foreach (var listener in targets ?? [])
        {
            if (listener.Target is null || !Exists(listener.Target))
                continue;
            if (listener is Action action)
                action();
            else
                listener.DynamicInvoke();
        }
    }
}
