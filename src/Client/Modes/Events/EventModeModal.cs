/*
 * Holds what the entry screens of event modes share: the button row, the current context and the
 * way into a battle. A subclass calls BuildButtons in Build and EnterArea in Setup, in that order,
 * because EnterArea fills the leaderboard button that BuildButtons creates. If EnterArea returns
 * null, the subclass calls CloseAsEnded. A tap on play runs its OnPlayClicked, which hands a
 * configuration to StartBattle.
 */
using Brightoak.UI;
using Proto;
using static LocalizationGlobals;
using AreaScheduler = Proto.SpecialEvents.Types.AreaScheduler;

/// <summary>The entry screen of an event's area: a play button between the rules and the leaderboard.</summary>
public abstract class EventModeModal : Modal
{
    private LeaderboardButton _leaderboardButton = null!;

    public ScalingButton PlayButton { get; private set; } = null!;

    protected static MetaGameTools Rules => Init.Instance.MetaGame;
    protected GameModeContext Context { get; private set; } = new();
    protected string EventId => Context.SpecialEventParams?.EventId ?? "";
    protected uint AreaId => Context.SpecialEventParams?.AreaId ?? 0;
    protected abstract LocalizedKey RulesText { get; }

    /// <summary>
    /// Goes through OnClosePressed, so a subclass that holds back closing there holds back this way
    /// too.
    /// </summary>
    public override void OnBackPressed() => OnClosePressed();

    /// <summary>Returns the play button's price tag.</summary>
    protected UiAmount BuildButtons(UiRect body, string? currencyIcon)
    {
        var row = body.Row(36);
        row.CaptionedButton("icon_info", LocalizationEntries.UI_RULES, OnInfoButton);
        PlayButton = row.PriceButton(
                LocalizationEntries.UI_PLAY,
                currencyIcon,
                out var price,
                OnPlayClicked,
                ButtonRole.Primary,
                ButtonSize.Large
            )
            .Width(320);
        _leaderboardButton = row.Widget<LeaderboardButton>();
        return price;
    }

    /// <summary>Returns null if the event has ended, for instance during the battle.</summary>
    protected AreaScheduler? EnterArea(GameModeContext context)
    {
        // Stored before the lookup, because EventId and AreaId are read from it.
        Context = context;
        if (Rules.GetEventAreaSchedulerByAreaId(EventId, (int)AreaId) is not { } area)
            return null;
        _leaderboardButton.Setup(EventId, area);
        return area;
    }

    protected void CloseAsEnded()
    {
        ZQFloatingTextManager.ShowToastText("event_locked", LocalizationEntries.MSG_EVENT_CLOSED);
        Close();
    }

    protected void StartBattle(GameplayConfig config)
    {
        // Without a valid context no battle starts and the modal stays open.
        if (!config.IsGameModeContextValid())
            return;
        ModeScreens.StartBattle(config);
        Close();
    }

    protected abstract void OnPlayClicked();

    /// <summary>
    /// RulesText is read at the tap, so a subclass can work its arguments out from what Setup has
    /// loaded.
    /// </summary>
    private void OnInfoButton() => EventInfoModal.Open().Setup(LocalizationEntries.UI_RULES, RulesText, RulesText.Arguments);
}
