namespace Brightoak.Engine;

/// <summary>Calls that must not end the frame: an exception is logged and the frame goes on.</summary>
public static class Safe
{
    public static void Run(Action? action)
    {
        try
        {
            action?.Invoke();
        }
        catch (Exception fault)
        {
            EngineLog.Write(fault);
        }
    }

    public static void Run<T>(Action<T>? action, T argument)
    {
        try
        {
            action?.Invoke(argument);
        }
        catch (Exception fault)
        {
            EngineLog.Write(fault);
        }
    }
}
