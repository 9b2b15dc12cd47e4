using System.Runtime.InteropServices;

namespace Brightoak.Platform;

/// <summary>What the game may know about the machine. Nothing here identifies the machine or its user.</summary>
public static class DeviceInfo
{
    private const string IdFile = "device-id";

    private static Guid[]? s_ids;

    static DeviceInfo() =>
        EngineHost.OnReset(static () =>
        {
            s_ids = null;
            Reachability = NetworkReachability.ReachableViaLocalAreaNetwork;
        });

    /// <summary>A desktop is never on metered mobile data. Tests change it.</summary>
    public static NetworkReachability Reachability { get; set; } = NetworkReachability.ReachableViaLocalAreaNetwork;

    /// <summary>A random id, stored in the data folder.</summary>
    public static string Id => Ids[0].ToString("N");

    public static string InstallationId => Ids[1].ToString("N");
    public static string Model => $"Desktop ({RuntimeInformation.OSArchitecture})";
    public static string OsName =>
        OperatingSystem.IsWindows() ? "Windows"
        : OperatingSystem.IsMacOS() ? "macOS"
        : "Linux";
    public static string OsVersion => Environment.OSVersion.Version.ToString(2);
    public static string Os => $"{OsName} {OsVersion}";
    public static string Processor => $"{Environment.ProcessorCount} x {RuntimeInformation.ProcessArchitecture} @ 0MHz";
    public static string Graphics => $"{EngineHost.Device.GetType().Name}: unknown / unknown (0MB)";
    public static int SystemMemoryMb => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    private static Guid[] Ids => s_ids ??= LoadIds();

    private static Guid[] LoadIds()
    {
        if (
            DataFile.ReadLines(IdFile) is [var first, var second]
            && Guid.TryParse(first, out var device)
            && Guid.TryParse(second, out var installation)
        )
            return [device, installation];
        Guid[] ids = [Guid.NewGuid(), Guid.NewGuid()];
        DataFile.WriteLines(IdFile, ids.Select(id => id.ToString("N")));
        return ids;
    }
}
