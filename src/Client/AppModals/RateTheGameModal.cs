/*
 * Decides whether the player may be asked for a rating, asks, and reports the answer. ShouldOpen
 * weighs the player's record against the configured limits; Open doesn't call it, so that check is
 * up to the caller. The rate button and the back key both lead to OnClosing, which sends _rated to
 * the server and, if a game flow was given, an analytics event.
 */
using Brightoak.UI;
using Proto.Api.Session;
using static LocalizationEntries;
using static Proto.GameplayConfig.Types;

/// <summary>Asks the player to rate the game. However it closes, the server hears that the question was asked.</summary>
public class RateTheGameModal : Modal, ITemplate
{
    /// <summary>
    /// Stays false unless the rate button is pressed, so leaving by the back key is reported as not
    /// rated.
    /// </summary>
    private bool _rated;
    private GameModeClientFlow? _flow;
    private string? _matchId;

    public static bool ShouldOpen()
    {
        var player = Init.Instance.Player;
        var record = player.RateTheGame ?? new();
        // Without settings the maximum number of asks is 0, and as 0 < 0 is false, the question is
        // not asked.
        var settings = player.MetaGameSetup.RateTheGame ?? new();
        var loginsSinceLastAsked = player.TotalNumLogins - record.TotalLoginsAtLastAsk;
        var sessionMinutes = player.GetSecondsSinceLogin() / 60;

        var hasntRated = !record.HasRated;
        var askedFewTimes = record.NumTimesAsked < settings.MaxNumTimesToAsk;
        // The first ask needs no waiting time. Later, with a minimum of 5 and the last ask at
        // login 12, login 16 gives 4 and is too early, while login 17 passes.
        var longTimeSinceLastAsk = record.NumTimesAsked == 0 || loginsSinceLastAsked >= settings.MinLoginsSinceLastAsk;
        var sessionIsLongEnough = sessionMinutes >= settings.MinSessionTimeMinutes;
        var loggedInEnoughTimes = player.TotalNumLogins >= settings.MinTotalLogins;
        // An empty reference means that no level is required.
        var completedRequiredLevel =
            settings.CampaignLevelRef == "" || player.MetaGame.IsDifficultyOfLevelCompleted(settings.CampaignLevelRef, 1);
        // The conditions are worked out in full beforehand, so the log shows each of them even
        // when an early one fails.
        EngineLog.Write(
            LogLevel.Log,
            $"Test should open rate-the-game modal:\nhasntRated = {hasntRated}\n"
                + $"askedFewTimes = {askedFewTimes}, numTimesAsked = {record.NumTimesAsked}\n"
                + $"longTimeSinceLastAsk = {longTimeSinceLastAsk}, loginsSinceLastAsked = {loginsSinceLastAsked}\n"
                + $"sessionIsLongEnough = {sessionIsLongEnough}, sessionMinutes = {sessionMinutes}\n"
                + $"loggedInEnoughTimes = {loggedInEnoughTimes}, numLogins = {player.TotalNumLogins}\n"
                + $"completedRequiredLevel = {completedRequiredLevel}, levelRef = {settings.CampaignLevelRef}"
        );
        return hasntRated && askedFewTimes && longTimeSinceLastAsk && sessionIsLongEnough && loggedInEnoughTimes && completedRequiredLevel;
    }

    public static RateTheGameModal Open(GameModeClientFlow? flow, string? matchId)
    {
        var modal = OpenModal<RateTheGameModal>();
        modal._flow = flow;
        modal._matchId = matchId;
        return modal;
    }

    public void Build(UiRect root)
    {
        var body = Frame(UI_RATE_GAME_TITLE, tone: Tone.Purple);
        var stars = body.Row(0);
        foreach (var size in (int[])[84, 104, 132, 104, 84])
            stars.Image("icon_star", size);
        body.Body(UI_RATE_GAME_DESC);
        body.Button(ButtonRole.Primary, UI_LOVE_IT, OnRatePressed, icon: "icon_heart");
    }

    public void OnRatePressed()
    {
        // Has to be set before Close, because OnClosing sends it.
        _rated = true;
        Close();
        Init.Instance.Player.OpenStorePage();
    }

    public override void OnBackPressed() => OnClosePressed();

    protected override void OnClosing()
    {
        var player = Init.Instance.Player;
        // The local record changes only when the server replies with success; until then it still
        // describes the time before this ask.
        player.SessionClient.RatedTheGame(new RatedTheGameRequest { Rated = _rated }).OnSuccess = reply =>
            player.RateTheGame = reply.RateTheGame;
        if (_flow is not null)
            SendAnalytics(player, _flow);
        base.OnClosing();
    }

    private void SendAnalytics(Player player, GameModeClientFlow flow)
    {
        // This ask isn't in the record until the reply replaces it, so the event adds 1 to the
        // count: a first ask is sent as 1. The logins are counted from the previous ask for the
        // same reason.
        var record = player.RateTheGame ?? new();
        Init.Analytics.SendGameEvent(
            "rate_game",
            new()
            {
                ["rated"] = _rated,
                ["game_mode"] = flow.GameplayConfig?.Mode switch
                {
                    GameModeType.Campaign => "campaign",
                    GameModeType.WaveChallenge => "wave_challenge",
                    GameModeType.CastleConquest => "castle_conquest",
                    GameModeType.RaceMode => "race",
                    GameModeType.CoopCampaign => "coop_campaign",
                    GameModeType.ElementalDungeon => "ded",
                    GameModeType.EventsModeLevel => "event",
                    _ => "unknown",
                },
                ["num_times_asked"] = record.NumTimesAsked + 1,
                ["logins_since_last_ask"] = player.TotalNumLogins - record.TotalLoginsAtLastAsk,
                ["session_minutes"] = player.GetSecondsSinceLogin() / 60,
                ["num_logins"] = player.TotalNumLogins,
                ["play_id"] = _matchId,
            }
        );
    }
}
