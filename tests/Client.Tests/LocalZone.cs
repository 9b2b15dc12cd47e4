using System.Runtime.CompilerServices;

/// <summary>The tests' device stands where it is neither the time of London nor a whole hour from it.</summary>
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
