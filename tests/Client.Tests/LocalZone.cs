using System.Runtime.CompilerServices;

/// <summary>The tests run in a time zone that differs from London's, and not by whole hours.</summary>
internal static class LocalZone
{
    public const int Minutes = 5 * 60 + 45;

    [ModuleInitializer]
    public static void Enter()
    {
        // Windows has a setting in place of the variable, and stays where it is.
        Environment.SetEnvironmentVariable("TZ", "Asia/Kathmandu");
        TimeZoneInfo.ClearCachedData();
    }
}
