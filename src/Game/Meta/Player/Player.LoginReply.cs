/*
 * Turns a login reply into the player's state in two stages. Install fills in the account with its
 * clock, then the configuration and maps, then shop, clan and other holdings. Begin has to follow,
 * because it builds the tools and hands screens and services the configuration that Install has
 * put in place.
 */
using Proto;
using Proto.Api.Session;

// Installing a login reply. Its parts are taken over as they are, without copies.
public sealed partial class Player
{
    internal void Install(LoginResponse resp)
    {
        // The account comes first: it sets the inventory that InstallHoldings completes, and a
        // reply without one throws before content and holdings are touched.
        InstallAccount(resp);
        InstallContent(resp);
        InstallHoldings(resp);
    }

    /// <summary>Starts what needs an installed reply.</summary>
    internal void Begin(LoginResponse resp)
    {
        MetaGame = new MetaGameTools(this);
        Init.Instance.Onboarding = new OnboardingFunnel();
        var screens = Init.ClientInterface;
        screens.SetTutorials(GameConfiguration.Tutorials);
        screens.SetReminders(GameConfiguration.Reminders);
        screens.SetDialogues(GameConfiguration.Dialogues);
        screens.SetInventoryEventListener();
        // Only stores the status. Registering the placements is left to RegisterAdPlacements,
        // which SetAvailableAdPlacements would call by default.
        _ads.Status = resp.AdPlacementStatus;
        Pending.PlacementsToShow.Add(resp.ProductPlacement?.Placements);

        // Null if the configuration or its client part is missing; the null is then passed on and
        // saved like any other value.
        var sunset = AppConfiguration?.Client?.Sunset;
        Dizodo.Sunset.SetService(new SunsetService(sunset));
        SaveGame.LastSeenSunsetConfig = sunset;
        SaveGame.Save();
    }

    private void InstallAccount(LoginResponse resp)
    {
        SetAvailableEvents(resp.CurrentEvents, "Login");
        SetAvailableAdBanners(resp.AdBanners, "Login");
        TotalNumLogins = resp.TotalNumLogins;
        Inventory =
            resp.Inventory
            ?? throw ErrorBroker.FatalClientError(ErrorBroker.ClientErrorCode.IncompleteResponse, "Login reply without an inventory");
        AppConfiguration = resp.AppConfiguration;
        // Missing progress becomes an empty object, so that later updates can write into it, as
        // InstallMiniEvents does.
        GameProgress = resp.Progress ?? new();
        ClanMegaBossProgress = resp.ClanMegaBossProgress;
        CookieExpireTime = resp.CookieTimeout;
        if (resp.PendingGameResult is not null)
            Pending.GameResults.Add(resp.PendingGameResult);
        RateTheGame = resp.RateTheGame;
        // Must come before the creation time is converted below, as PlayerTimeZone reads this
        // clock.
        _clock = new ServerClock(resp);
        _notifications.Begin(resp.PendingNotifications);
        CreateTimeUtc = resp.CreateTime;
        // Counts the seconds from 1970 in UTC, then moves to the player's zone: 86400 is 2 January
        // 1970, 00:00 UTC, and becomes 02:00 in a zone two hours ahead.
        CreateTimeInPlayerTime = TimeZoneInfo.ConvertTimeFromUtc(DateTime.UnixEpoch.AddSeconds(CreateTimeUtc), PlayerTimeZone);
    }

    private void InstallContent(LoginResponse resp)
    {
        GameConfiguration = ReceivedConfiguration.Install(resp.GameConfigurationBytes, SaveGame);
        // An empty address means there is nothing to fetch. A relative one is resolved against the
        // session server's, while an absolute one is used as it stands.
        if (resp.MapPakUrl != "")
            Init.Instance.Run(DownloadMapPak(new Uri(SessionClient.Uri, resp.MapPakUrl).AbsoluteUri, false, false));
    }

    private void InstallHoldings(LoginResponse resp)
    {
        ElementalDungeonInfo = resp.ElementalDungeonInfo ?? new();
        PlayerClanInfo = resp.PlayerClanInfo;
        NewPlayer = resp.NewPlayer;
        ShopInventoryInfo = resp.ShopInventory ?? new();
        // Derives the marks for free deals from the shop assigned just above, so the two lines
        // can't be swapped.
        WhenShopInventoryIsSet();
        HasShopInventoryBeenSet = true;
        SavedLoadouts = resp.SavedLoadouts;
        Modifiers = resp.Modifiers;
        Pending.ProductGifts.Add(resp.ResolvedProductGifts);
        InvokeInventoryChanged();
        ActivePvpModes = [.. resp.ActivePvpModes];
        // Guarantees a rewards object for later readers, even if the reply had none.
        Inventory.Rewards ??= new();
        InboxItemCount = resp.InboxItemCount;
    }
}
