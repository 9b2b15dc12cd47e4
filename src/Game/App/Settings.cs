using Vantor;

/// <summary>Server addresses and the identities of the app. Secrets and further servers come from environment variables; none is built in.</summary>
public static class Settings
{
    public const string VantorDevClientId = "brightoak_0000de01";
    public const string VantorStagingClientId = "brightoak_00005a01";
    public const string VantorProdClientId = "brightoak_00000001";

    /// <summary>Where a session server runs that a developer started by hand.</summary>
    private const string DeveloperServerUrl = "http://localhost:7010";

    private const string AnyServerTag = "latest";

    private static Dictionary<string, string>? s_servers;

    static Settings() =>
        EngineHost.OnReset(static () =>
        {
            DefaultServerUrl = DeveloperServerUrl;
            ServerTag = AnyServerTag;
        });

    /// <summary>The session server used when no other is chosen. The program sets it to its local server before the root wakes.</summary>
    public static string DefaultServerUrl
    {
        get;
        set
        {
            field = value;
            s_servers = null;
        }
    } = DeveloperServerUrl;

    /// <summary>Names the battles of this build. The program sets it before the root wakes.</summary>
    public static string ServerTag { get; set; } = AnyServerTag;

    /// <summary>The server of the store's catalogue and the privacy pages.</summary>
    public static string VantorServerUrl => DefaultServerUrl;

    /// <summary>Where a newer version can be had; empty if the build names no such page.</summary>
    public static string StoreUrl => Variable("BRIGHTOAK_STORE_URL");

    public static string AndroidGameServicesAppId => Variable("BRIGHTOAK_ANDROID_GAMES_APP_ID");

    /// <summary>Address to name. BRIGHTOAK_SERVERS adds entries, as in "dev=https://dev.example,qa1=https://qa1.example".</summary>
    internal static IReadOnlyDictionary<string, string> Servers => s_servers ??= ListServers();

    /// <summary>The publisher SDK's identity for an app id. An unknown id, or null, gives the production identity.</summary>
    public static IdentitySessionParameters GetVantorParameters(string? appId) =>
        appId switch
        {
            VantorDevClientId => new() { ClientId = appId, ClientSecret = Variable("BRIGHTOAK_DEV_CLIENT_SECRET") },
            VantorStagingClientId => new() { ClientId = appId, ClientSecret = Variable("BRIGHTOAK_STAGING_CLIENT_SECRET") },
            _ => new() { ClientId = VantorProdClientId, ClientSecret = Variable("BRIGHTOAK_CLIENT_SECRET") },
        };

    private static Dictionary<string, string> ListServers()
    {
        Dictionary<string, string> servers = new() { [DeveloperServerUrl] = "localhost (go)" };
        foreach (var entry in Variable("BRIGHTOAK_SERVERS").Split(','))
        {
            if (entry.Split('=', 2, StringSplitOptions.TrimEntries) is [var name, var url])
                servers[url] = name;
        }
        servers.TryAdd(DefaultServerUrl, "local");
        return servers;
    }

    private static string Variable(string name) => Environment.GetEnvironmentVariable(name) ?? "";
}
