using Brightoak.Rules;
using Brightoak.UI;
using Google.Protobuf.Collections;
using Morrowen.Utils.Runtime.Extensions;
using Proto;
using Proto.Api.Session;
using Proto.Config;
using Proto.LiveOps;
using Proto.Player;
using Proto.Player.Progress;
using Session;

/// <summary>
/// What the client knows of its player. Everything that the server owns is null until the login has succeeded. Later replies
/// replace whole parts, so screens keep ids rather than entries of the inventory.
/// </summary>
public sealed partial class Player : IPlayerState
{
    public delegate void InventoryChangedDelegate();
    public delegate void PlayerClanInfoChangedDelegate();
    public delegate void EventProgressChangedDelegate();
    public delegate void AdBannerProgressChangedDelegate();
    public delegate void ClanMegaBossProgressChangedDelegate();
    public delegate void ShopUpdatedDelegate();

    public int InboxItemCount;

    private readonly LoginSequence _login;
    private readonly NotificationPoll _notifications;
    private readonly InventoryHistory _inventories = new();
    private readonly AdPlacements _ads = new();
    private readonly DungeonCalendar _dungeons;
    private ServerClock _clock = new();
    private long _eventProgressCallNumber,
        _clientAhead;

    public Player(SaveGame savegame)
    {
        SaveGame = savegame;
        _login = new LoginSequence(this);
        _notifications = new NotificationPoll(this);
        _dungeons = new DungeonCalendar(this);
        ArenaKeys = new ArenaKeyPool(this);
        SessionClient = new SessionClient(EffectiveServerUrl);
    }

    /// <summary>Handlers of destroyed components are skipped, and so are static methods.</summary>
    public event InventoryChangedDelegate? InventoryChangedEvent;
    public event PlayerClanInfoChangedDelegate? PlayerClanInfoChangedEvent;
    public event EventProgressChangedDelegate? EventProgressChangedEvent;
    public event AdBannerProgressChangedDelegate? AdBannerProgressChangedEvent;
    public event ClanMegaBossProgressChangedDelegate? ClanMegaBossProgressChangedEvent;
    public event ShopUpdatedDelegate? ShopUpdated;

    public static string? TempRedirectServerUrl => NextLogin.ServerUrl;

    public static string EffectiveServerUrl =>
        NonBlank(NextLogin.ServerUrl) ?? NonBlank(SaveGame.Load().Dev?.ServerHost) ?? Settings.DefaultServerUrl;

    public static Vantor.IdentitySessionParameters EffectiveVantorParameters =>
        Settings.GetVantorParameters(NonBlank(NextLogin.VantorAppId) ?? NonBlank(SaveGame.Load().Dev?.VantorAppId));

    public SaveGame SaveGame { get; set; }
    public SessionClient SessionClient { get; internal set; }
    public PendingClientUpdates Pending { get; } = new();
    public ArenaKeyPool ArenaKeys { get; }
    public LoginReqWrapper? LastLoginRequest { get; set; }
    public bool InspectHeroShowCompact { get; set; }
    public bool IsDownloadingMapPak { get; private set; }

    public MetaGameTools MetaGame { get; internal set; } = null!;
    public GameConfiguration GameConfiguration { get; internal set; } = null!;
    public DynamicMetaGameSetup MetaGameSetup => GameConfiguration.DynamicMetaGameSetup;
    public Inventory Inventory { get; internal set; } = null!;
    public GameProgress GameProgress { get; internal set; } = null!;
    public Proto.Vantor.AppConfiguration? AppConfiguration { get; set; }
    public RateTheGame? RateTheGame { get; set; }
    public ElementalDungeonInfo ElementalDungeonInfo
    {
        get => _dungeons.Info;
        set => _dungeons.Info = value;
    }
    public RepeatedField<SavedLoadout> SavedLoadouts { get; private set; } = [];
    public RepeatedField<Modifier> Modifiers { get; private set; } = [];
    public List<SpecialEvents.Types.Event> CurrentSpecialEvents { get; } = [];
    public List<AdBanner> AdBanners { get; } = [];
    public List<ActivePvpMode> ActivePvpModes { get; private set; } = [];
    public int TotalNumLogins { get; private set; }

    /// <summary>Whether this login created the account.</summary>
    public bool NewPlayer { get; set; }

    public long CreateTimeUtc { get; set; }
    public DateTime CreateTimeInPlayerTime { get; set; }

    /// <summary>Seconds in the background after which the session has expired; 0 for never.</summary>
    public long CookieExpireTime { get; private set; }

    public PlayerClanInfo? PlayerClanInfo { get; set; }
    public ClanShortInfo? ClanInfo => PlayerClanInfo?.ClanInfo;
    public bool IsClanMember => !string.IsNullOrEmpty(ClanInfo?.ClanDbKey);
    public RepeatedField<MegaBossProgress> ClanMegaBossProgress { get; private set; } = [];

    public ShopInventoryInfo ShopInventoryInfo { get; set; } = new();
    public bool HasShopInventoryBeenSet { get; set; }

    /// <summary>Whether the inventory has announced a newer shop than the one held.</summary>
    public bool InventoryShopVersionChanged { get; set; }

    public bool QualifiesForFirstPurchaseBonus => ShopInventoryInfo.QualifyingPurchaseBonuses.Count > 0;
    public int NewItemsScheduledDealsDaily => Pending.ScheduledDealDailyFree.Peek() ? 1 : 0;
    public int NewItemsScheduledDealsWeekly => Pending.ScheduledDealWeeklyFree.Peek() ? 1 : 0;
    public int NewItemsScheduledDealsMonthly => Pending.ScheduledDealMonthlyFree.Peek() ? 1 : 0;
    public int NewItemsScheduledDealsAny => NewItemsScheduledDealsDaily | NewItemsScheduledDealsWeekly | NewItemsScheduledDealsMonthly;

    public bool IsLoggedIn => LastLoginRequest?.State == LoginReqWrapper.EState.LOGIN_SUCCESS;
    public bool IsLoggingIn => LastLoginRequest?.KeepWaiting == true;
    public string? DisplayName => LoginReply?.DisplayName;
    public string? PlayerId => LoginReply?.AnalyticsValues?.UserId;
    public string? SupportId => LoginReply?.SupportId;
    public bool Developer => LoginReply?.Developer ?? false;
    public bool AllowCheats => LoginReply?.AllowCheats ?? false;
    public LoginResponse.Types.Features? Features => AcceptedLoginReply?.Features;
    public bool IsMultiplayerEnabled => Features?.MultiplayerEnabled ?? false;
    public bool IsClanChatEnabled => Features?.ClanChatEnabled ?? true;
    public string PlinxPlayerUId => AcceptedLoginReply?.PlinxUid ?? "";
    public string SendBirdToken => AcceptedLoginReply?.SendbirdToken ?? "";

    long IPlayerState.UtcOffset => UtcOffset;
    IReadOnlyList<SpecialEvents.Types.Event> IPlayerState.CurrentSpecialEvents => CurrentSpecialEvents;
    IReadOnlyList<Modifier> IPlayerState.Modifiers => Modifiers;
    IReadOnlyList<MegaBossProgress> IPlayerState.ClanMegaBossProgress => ClanMegaBossProgress;
    IReadOnlyList<AdBanner> IPlayerState.AdBanners => AdBanners;

    private LoginResponse? LoginReply => LastLoginRequest?.Req?.Response;
    private LoginResponse? AcceptedLoginReply => IsLoggedIn ? LoginReply : null;

    /// <summary>Forgets the server and the SDK app that a login reply has demanded.</summary>
    public static void ClearTempRedirect() => NextLogin.ClearTempRedirect();

    /// <summary>Resolves a text from the server: "$key" names an entry of the general texts, anything else stands as it is.</summary>
    public static string GetLocalizedText(string textOrKey) =>
        textOrKey.StartsWith('$') ? AppTexts.General(textOrKey[1..]).GetLocalizedString() : textOrKey;

    public void InvokeInventoryChanged() => InventoryChangedEvent?.GetInvocationList().SafeInvokeComponentDelegates();

    public void InvokePlayerClanInfoChanged() => PlayerClanInfoChangedEvent?.Invoke();

    public void InvokeEventProgressChanged() => EventProgressChangedEvent?.Invoke();

    public void InvokeAdBannerProgressChanged() => AdBannerProgressChangedEvent?.Invoke();

    public void InvokeClanMegaBossProgressChanged() => ClanMegaBossProgressChangedEvent?.Invoke();

    /// <summary>Returns the server version to ask for. Shared replays only show under an equal tag.</summary>
    public string GetServerTag()
    {
        if (SaveGame.Dev?.ServerTag is { Length: > 0 } tag)
        {
            Log.Init.Warning($"Using ServerTag set in login modal: {tag}");
            return tag;
        }
        return Settings.ServerTag;
    }

    public void OpenStorePage()
    {
        var url = GameConfiguration is null ? Settings.StoreUrl : MetaGameSetup.RateTheGame.GooglePlayStoreUrl;
        if (url != "")
            App.OpenUrl(url);
    }

    private static string? NonBlank(string? text) => string.IsNullOrWhiteSpace(text) ? null : text;
}
