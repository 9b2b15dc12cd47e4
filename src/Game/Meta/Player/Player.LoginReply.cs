using Google.Protobuf;
using Proto;
using Proto.Api.Session;
using Proto.Config;

// Installing a login reply. Its parts are taken over as they are, without copies.
public sealed partial class Player
{
    private const int MaxConfigurationBytes = 64 << 20;
    private const string LoginAttributionEvent = "login";

    private void OnLoginSuccess(LoginReqWrapper wrapper, LoginResponse resp)
    {
        Log.Init.Log($"Login: OnLoginSuccess(). Error={resp.Error} ErrorReason={resp.ErrorReason}");
        var root = Init.Instance;
        if ((resp.Developer || resp.AllowCheats) && root.MaybeOpenServerSelectionModal())
            return;
        if (resp.Error != LoginResponse.Types.LoginError.Ok)
        {
            HandleLoginError(wrapper, resp);
            return;
        }
        if ((resp.LoginAction is not null && HandleLoginAction(resp.LoginAction)) || RestartForVantorApp(resp.VantorAppId))
            return;

        _redirectsInARow = 0;
        Init.Vantor.SetLoginPayload(resp.VantorLoginPayload);
        StoreGuestIdentity(resp);
        InstallAccount(resp);
        InstallContent(resp);
        InstallHoldings(resp);
        wrapper.State = LoginReqWrapper.EState.LOGIN_SUCCESS;

        StartAnalytics(resp);
        if (resp.PlanTickError is { Error: not Error.Ok })
            QueueWaitFor(ErrorBroker.ReportServerError(resp.PlanTickError, wrapper.Req!), startRightAway: false);
        MetaGame = new MetaGameTools(this);
        StartServices(resp);
    }

    private static bool RestartForVantorApp(string appId)
    {
        var currentId = Init.Vantor.Parameters?.ClientId;
        if (appId == "" || appId == currentId)
            return false;
        // An unknown id selects the production app again, which would restart without end.
        if (appId == _tempVantorAppId)
            throw ErrorBroker.FatalClientError(ErrorBroker.ClientErrorCode.LoginError, $"Server requires the unknown vantor app {appId}");
        EngineLog.Write(LogLevel.Warning, $"Server requires vantor app change {currentId} -> {appId}");
        _tempVantorAppId = appId;
        Init.RestartGameWithWait(true);
        return true;
    }

    private void StoreGuestIdentity(LoginResponse resp)
    {
        if (resp.GuestId != "")
            Init.Instance.InitGuestGameService(resp.GuestId, resp.DisplayName);
        SaveGame.GuestId = resp.GuestId;
        // The server sends the code only when it creates the guest.
        if (resp.GuestId == "")
            SaveGame.GuestAuthCode = "";
        else if (resp.GuestAuthCode != "")
            SaveGame.GuestAuthCode = resp.GuestAuthCode;
        SaveGame.Save();
    }

    private void InstallAccount(LoginResponse resp)
    {
        var now = ClientTime;
        SetAvailableEvents(resp.CurrentEvents, "Login");
        SetAvailableAdBanners(resp.AdBanners, "Login");
        TotalNumLogins = resp.TotalNumLogins;
        Inventory =
            resp.Inventory
            ?? throw ErrorBroker.FatalClientError(ErrorBroker.ClientErrorCode.IncompleteResponse, "Login reply without an inventory");
        AppConfiguration = resp.AppConfiguration;
        _pendingNotifications.AddRange(resp.PendingNotifications);
        _lastPendingNotificationCheck = now;
        GameProgress = resp.Progress ?? new();
        ClanMegaBossProgress = resp.ClanMegaBossProgress;
        CookieExpireTime = resp.CookieTimeout;
        if (resp.PendingGameResult is not null)
            Pending.GameResults.Add(resp.PendingGameResult);
        RateTheGame = resp.RateTheGame;
        InstallClock(resp, now);
    }

    private void InstallContent(LoginResponse resp)
    {
        var isNew = !resp.GameConfigurationBytes.IsEmpty;
        var bytes = isNew ? Inflate(resp.GameConfigurationBytes) : SaveGame.LastGameCfgBytes;
        // Decoded before it is cached, so that bad bytes leave the old cache in place.
        GameConfiguration = DecodeConfiguration(bytes);
        if (isNew)
        {
            SaveGame.LastGameCfgBytes = bytes;
            SaveGame.Save();
        }
        if (resp.MapPakUrl != "")
            Init.Instance.Run(DownloadMapPak(new Uri(SessionClient.Uri, resp.MapPakUrl).AbsoluteUri, false, false));
    }

    private static ByteString Inflate(ByteString received)
    {
        try
        {
            var inflated = CompressionTools.Inflate(received.ToByteArray(), MaxConfigurationBytes);
            EngineLog.Write(LogLevel.Log, $"inflated game configuration {received.Length} -> {inflated.Length}");
            return UnsafeByteOperations.UnsafeWrap(inflated);
        }
        catch (Exception exception) when (exception is InvalidDataException or IOException)
        {
            EngineLog.Write(
                LogLevel.Warning,
                $"inflation of game configuration failed, assuming old style uncompressed data: {exception.Message}"
            );
            return received;
        }
    }

    private static GameConfiguration DecodeConfiguration(ByteString bytes)
    {
        string problem;
        try
        {
            var configuration = GameConfiguration.Parser.ParseFrom(bytes);
            if (configuration.FindMissingEssential() is not { } missing)
                return configuration.FillAbsentTables();
            problem = $"It lacks {missing}.";
        }
        catch (InvalidProtocolBufferException exception)
        {
            problem = exception.Message;
        }
        throw ErrorBroker.FatalClientError(ErrorBroker.ClientErrorCode.ResourceError, $"Got bad GameplayConfig from server! {problem}");
    }

    private void InstallHoldings(LoginResponse resp)
    {
        ElementalDungeonInfo = resp.ElementalDungeonInfo ?? new();
        PlayerClanInfo = resp.PlayerClanInfo;
        NewPlayer = resp.NewPlayer;
        ShopInventoryInfo = resp.ShopInventory ?? new();
        WhenShopInventoryIsSet();
        HasShopInventoryBeenSet = true;
        SavedLoadouts = resp.SavedLoadouts;
        Modifiers = resp.Modifiers;
        Pending.ProductGifts.Add(resp.ResolvedProductGifts);
        InvokeInventoryChanged();
        ActivePvpModes = [.. resp.ActivePvpModes];
        Inventory.Rewards ??= new();
        InboxItemCount = resp.InboxItemCount;
    }

    private static void StartAnalytics(LoginResponse resp)
    {
        var analytics = Init.Analytics;
        var values = resp.AnalyticsValues ?? new();
        var identity = Init.Vantor.Session;
        analytics.SetValues(values);
        analytics.AttributionEvent(LoginAttributionEvent, "");
        analytics.SupportDeskSetupLoginCustomFields(
            identity?.GetCurrentPlayer()?.GetPlayerId() ?? "",
            Init.GetShortVersion(),
            MorrowenBuildInfo.BuildTag,
            identity?.GetAccessToken().GetToken() ?? "",
            Init.Vantor.GetEncodedAppEnv()
        );
        if (resp.ClientMetaGame?.AttributionService is { } attribution)
            analytics.InitializeAttributionService(attribution.ApiKey, attribution.ApiSecret, values);
    }

    private void StartServices(LoginResponse resp)
    {
        Init.Instance.Onboarding = new OnboardingFunnel();
        var screens = Init.ClientInterface;
        screens.SetTutorials(GameConfiguration.Tutorials);
        screens.SetReminders(GameConfiguration.Reminders);
        screens.SetDialogues(GameConfiguration.Dialogues);
        screens.SetInventoryEventListener();
        _adPlacementStatus = resp.AdPlacementStatus;
        Pending.PlacementsToShow.Add(resp.ProductPlacement?.Placements);

        var sunset = AppConfiguration?.Client?.Sunset;
        Dizodo.Sunset.SetService(new SunsetService(sunset));
        SaveGame.LastSeenSunsetConfig = sunset;
        SaveGame.Save();
    }
}
