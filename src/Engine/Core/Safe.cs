/*
 * Calls the listeners of a delegate one by one, each in a try block of its own. Invoking the
 * delegate as a whole would stop at the first exception and skip the listeners behind it. The
 * overloads differ only in the number of arguments passed on.
 */
namespace Brightoak.Engine;

/// <summary>Calls that must not end the frame: an exception is logged, the other listeners are called and the frame goes on.</summary>
public static class Safe
{
    public static void Run(Action? action)
    {
        // A null action has no entries, so nothing happens. Listeners that subscribe or leave
        // during the loop don't change it, as delegates are immutable.
        foreach (var one in Delegate.EnumerateInvocationList(action))
        {
            try
            {
                one();
            }
            catch (Exception exception)
            {
                EngineLog.Write(exception);
            }
        }
    }

    public static void Run<T>(Action<T>? action, T argument)
    {
        foreach (var one in Delegate.EnumerateInvocationList(action))
        {
            try
            {
                one(argument);
            }
            catch (Exception exception)
            {
                EngineLog.Write(exception);
            }
        }
    }

    public static void Run<T1, T2>(Action<T1, T2>? action, T1 first, T2 second)
    {
        foreach (var one in Delegate.EnumerateInvocationList(action))
        {
            try
            {
                one(first, second);
            }
            catch (Exception exception)
            {
                EngineLog.Write(exception);
            }
        }
    }
}
