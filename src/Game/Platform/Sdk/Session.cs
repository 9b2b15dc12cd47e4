using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Brightoak.Platform;

namespace Vantor;

/// <summary>The identity session, attached from the payload that the session server issues at login.</summary>
public sealed class Session : AsyncService
{
    public delegate void AttachRequestedCallback();

    private const string SdkVersion = "local-1";
    private const string Channel = "desktop";

    private AttachRequestedCallback? _attachRequested;
    private Player? _player;
    private AccessToken _accessToken = new("", 0);
    private bool _hasRefreshToken;
    private bool _waitsForAttach;

    public Session(IdentitySessionParameters parameters)
    {
        Parameters = parameters;
        parameters.DistributionChannel = Channel;
        var json = Encoding.UTF8.GetBytes(AppEnvironment(parameters).ToJsonString());
        EncodedAppEnv = Convert.ToBase64String(json).Replace('+', '-').Replace('/', '_');
    }

    public IdentitySessionParameters Parameters { get; }
    public string EncodedAppEnv { get; }
    public bool IsInitialized { get; private set; }

    public static string GetEnvironmentV2(IdentitySessionParameters parameters)
    {
        var environment = AppEnvironment(parameters);
        environment["deviceAccountId"] = DeviceInfo.Id;
        return new JsonObject { ["appEnv"] = environment, ["vantorSdkVersion"] = SdkVersion }.ToJsonString();
    }

    public void SetAttachRequestedCallback(AttachRequestedCallback callback)
    {
        ThrowIfDisposed();
        ArgumentNullException.ThrowIfNull(callback);
        _attachRequested = callback;
    }

    /// <summary>Reads the login payload. The first attach sets the player; later ones only renew the access token.</summary>
    public void Attach(string payload)
    {
        ThrowIfDisposed();
        if (_attachRequested is null)
            throw new InvalidOperationException("Call SetAttachRequestedCallback() before Attach()!");
        IsInitialized = false;
        try
        {
            using var document = JsonDocument.Parse(payload);
            Apply(document.RootElement);
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException or FormatException)
        {
            // The reader's message may quote the payload, which holds the access token.
            throw AttachFailed("The payload is not the expected JSON object");
        }
        IsInitialized = true;
        _waitsForAttach = false;
    }

    /// <summary>Null before the first attach.</summary>
    public Player? GetCurrentPlayer() => _player;

    /// <summary>Returns the current token. If it has expired and cannot be refreshed, asks once for a new attach.</summary>
    public AccessToken GetAccessToken()
    {
        ThrowIfDisposed();
        if (_accessToken.ExpiresAt > 0 && Now >= _accessToken.ExpiresAt && !_hasRefreshToken && !_waitsForAttach)
        {
            _waitsForAttach = true;
            Post(() => _attachRequested?.Invoke());
        }
        return _accessToken;
    }

    internal static string ResolveLocale(string? locale) =>
        (string.IsNullOrEmpty(locale) ? App.PreferredLocale : locale)?.Replace('_', '-') ?? "en";

    private static long Now => MathTools.GetUnixTime();

    private static JsonObject AppEnvironment(IdentitySessionParameters parameters)
    {
        var environment = new JsonObject
        {
            ["deviceType"] = DeviceInfo.Model,
            ["clientVersion"] = parameters.ClientVersion,
            ["os"] = DeviceInfo.OsName,
            ["osVersion"] = DeviceInfo.OsVersion,
            ["distChannel"] = Channel,
            ["locale"] = ResolveLocale(parameters.Locale),
            ["utcOffsetInSeconds"] = (int)MathTools.TimeProvider.GetLocalNow().Offset.TotalSeconds,
            ["installationId"] = DeviceInfo.InstallationId,
        };
        if (parameters.BuildId.Length > 0)
            environment["buildId"] = parameters.BuildId;
        if (parameters.Definition.Length > 0)
            environment["definition"] = parameters.Definition;
        return environment;
    }

    private void Apply(JsonElement payload)
    {
        var token = Text(payload, "accessToken");
        if (token.Length == 0)
            throw AttachFailed("Access token is missing in response");
        var expiresAt = payload.TryGetProperty("accessTokenExpiresIn", out var lifetime) ? Now + (long)lifetime.GetDouble() : 0;
        if (_player is null)
        {
            if (!payload.TryGetProperty("player", out var player))
                throw AttachFailed("Player is missing in response");
            _hasRefreshToken = Text(payload, "refreshToken").Length > 0;
            _player = new Player(Text(player, "playerId"), Text(player, "customerId"));
        }
        _accessToken = new AccessToken(token, expiresAt);
    }

    private static string Text(JsonElement parent, string name) =>
        parent.TryGetProperty(name, out var value) ? value.GetString() ?? "" : "";

    private static InvalidDataException AttachFailed(string reason) => new($"Failed to Attach() the given payload: {reason}");
}
