namespace Morrowen.Utils.Runtime.Extensions;

public static class EventExtensions
{
    /// <summary>Invokes parameterless listeners, except static ones and those of destroyed components.</summary>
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
