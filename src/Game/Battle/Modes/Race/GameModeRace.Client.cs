/*
 * Shows the race on a client and reports its result. OnClientReady fills the HUD and stores the
 * heights at which the local player's track starts and ends; Update measures the camera against
 * them and passes the progress on as the music's intensity. The spell counts take another path:
 * they are written and read back at game over, and GatherAnalytics then sorts them into the local
 * player's and the opponent's.
 */
using LevelUi;
using Network;
using static CombatMaths;

/// <summary>The race's HUD, music and analytics.</summary>
public sealed partial class GameModeRace
{
    /// <summary>
    /// Blue stands for player A and red for player B, so which count is the player's own depends on
    /// the local team, as GatherAnalytics resolves it.
    /// </summary>
    private enum CustomAnalyticsIds
    {
        BlueSpellsOpponent = 0,
        BlueSpellsSelf = 1,
        RedSpellsOpponent = 2,
        RedSpellsSelf = 3,
    }

    private const float LaneHintSeconds = 3;

    private ReplicatedStatCollection<CustomAnalyticsIds> _serverStats = new();

    /// <summary>The furthest that the local player has come along the track, from 0 to 1.</summary>
    private float _localPlayerProgress;
    /// <summary>
    /// Both heights stay 0 until OnClientReady finds a local player, and Update leaves the progress
    /// alone while the end isn't above the start.
    /// </summary>
    private float _localPlayerStartY;
    private float _localPlayerEndY;

    public override int GetValidInteractionAreaId(PlayerGo localPlayer) => localPlayer.Team == TeamId.HeroesB ? 1 : 0;

    public override void OnClientReady()
    {
        base.OnClientReady();
        if (_levelGo.ClientLevelScene is not { LevelUi: { } hud } scene)
            return;
        ShowPlayer(hud, 0, GetPlayer(TeamId.HeroesA), scene.IsObserver);
        ShowPlayer(hud, 1, GetPlayer(TeamId.HeroesB), scene.IsObserver);
        if (scene.IsObserver)
            hud.PlaybackSpeedButton();
        hud.InteractionAreas().SetMode(InteractionAreas.Mode.TwoVerticalLanes);
        ShadeOpponentsLane(hud, LaneHintSeconds);
        if (scene.LocalPlayer is { } player)
        {
            // The end is the base position that UnpackSpawn read, so the spawn data must have
            // arrived before this.
            _localPlayerStartY = GetTeamSpawnPoint(player.Team).y;
            _localPlayerEndY = (IsLocalPlayerB ? _playerBBasePos : _playerABasePos).y;
        }
        GlobalAudioHandler.Instance?.m_gameModeRace = true;
    }

    public override void OnGamePhaseChange(LevelPhase.Phase fromPhase, LevelPhase.Phase toPhase)
    {
        base.OnGamePhaseChange(fromPhase, toPhase);
        if (toPhase == LevelPhase.Phase.Preparing && _levelGo.LevelScene is ClientLevelScene { IsObserver: false, LevelUi: { } hud })
            ShadeOpponentsLane(hud, LevelPhase.TotalPreparePhaseTime);
    }

    public override void Update(LevelGo.PauseMode pauseMode)
    {
        base.Update(pauseMode);
        if (_levelGo.LevelScene is not ClientLevelScene scene)
            return;
        // An end above the start also keeps the division below from a zero or negative length.
        if (_localPlayerEndY > _localPlayerStartY && LevelPhase.CurrentPhase == LevelPhase.Phase.Running)
        {
            var progress = (scene.CameraFocalPos.y - _localPlayerStartY) / (_localPlayerEndY - _localPlayerStartY);
            // The old progress is the lower limit, so the value never falls. On a track from 200
            // to 1200 a camera at 700 gives 0.5; back at 600 it would give 0.4, but 0.5 stays.
            _localPlayerProgress = Math.Clamp(progress, _localPlayerProgress, 1);
        }
        GlobalAudioHandler.Instance?.m_musicIntensity = _localPlayerProgress;
    }

    public override void OnSerializeAnalyticsAtAGameOver(TypedBinaryWriter writer)
    {
        // The base's data comes first here and in OnDeserializeAnalyticsAtGameOver; the two must
        // keep the same order.
        base.OnSerializeAnalyticsAtAGameOver(writer);
        _serverStats.Serialize(writer);
    }

    public override void OnDeserializeAnalyticsAtGameOver(TypedBinaryReader reader)
    {
        base.OnDeserializeAnalyticsAtGameOver(reader);
        _serverStats = ReplicatedStatCollection<CustomAnalyticsIds>.Deserialize(reader);
    }

    public override void GatherAnalytics(
        GameModeClientFlow? flow,
        string analyticsModeId,
        bool didWin,
        GameOverProperties.ReasonType reason
    )
    {
        if (StashBattleEndEvent(flow, "race", analyticsModeId, didWin, reason) is null)
            return;
        var data = GenerateRespawnsAnalyticsEvent();
        data["spells_opponent"] = _serverStats.GetInt(
            IsLocalPlayerB ? CustomAnalyticsIds.RedSpellsOpponent : CustomAnalyticsIds.BlueSpellsOpponent
        );
        data["spells_self"] = _serverStats.GetInt(IsLocalPlayerB ? CustomAnalyticsIds.RedSpellsSelf : CustomAnalyticsIds.BlueSpellsSelf);
        data["progress"] = 0f;
        flow?.StashAnalyticsData("race_end", data);
    }

    /// <summary>
    /// A slot without a player is left as it is; only an observer also gets the player's in-game
    /// info, anchored to that slot.
    /// </summary>
    private static void ShowPlayer(LevelUiMaster hud, int slot, PlayerGo? player, bool isObserver)
    {
        if (player is null)
            return;
        var ui = hud.RaceModeUi();
        ui.SetPlayerInfo(slot, player.DisplayName, player.DisplayLevel, player.DisplayPlayerIcon, player.DisplayPlayerIconFrame);
        if (isObserver)
            hud.AddInGamePlayerInfo(player, ui.GetPlayerInfoAnchor(slot));
    }

    /// <summary>
    /// Picks the area that GetValidInteractionAreaId doesn't return: 0 for player B, 1 otherwise.
    /// </summary>
    private void ShadeOpponentsLane(LevelUiMaster hud, float seconds) => hud.InteractionAreas().ShowFor(IsLocalPlayerB ? 0 : 1, seconds);
}
