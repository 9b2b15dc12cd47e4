using CharacterAssets;
using LevelUi;

/// <summary>The HUD with both players' buildings and the recall button, and the analytics.</summary>
public sealed partial class GameModeCastleConquest
{
    /// <summary>Null until the client is ready, and for good on one that shows nothing.</summary>
    private CastleConquestUi? _ui;

    private Side LocalSide => IsLocalPlayerB ? _red : _blue;

    public override void OnClientReady()
    {
        base.OnClientReady();
        foreach (var side in (ReadOnlySpan<Side>)[_blue, _red])
        {
            FindTowers(side);
            ClearPlacesOfFallenTowers(side);
        }
        if (_levelGo.ClientLevelScene is not { LevelUi: { } hud } scene)
            return;
        _ui = hud.CastleConquestUi();
        if (IsAutoPlayEnabled)
            _ui.SetRecallButtonToLowerPos();
        foreach (var side in (ReadOnlySpan<Side>)[_blue, _red])
        {
            UpdateBaseUi(_ui, side, flash: false);
            if (GetPlayer(side.Heroes) is not { } player)
                continue;
            _ui.SetPlayerInfo(
                GetUiIndex(side),
                player.DisplayName,
                player.DisplayLevel,
                player.DisplayPlayerIcon,
                player.DisplayPlayerIconFrame
            );
            if (scene.IsObserver)
                hud.AddInGamePlayerInfo(player, _ui.GetPlayerInfoAnchor(GetUiIndex(side)));
        }
        _ui.RecallButton.OnClick.Add(OnSquadRecall);
        if (!scene.IsObserver)
            return;
        _ui.RecallButton.Object.SetActive(false);
        hud.PlaybackSpeedButton();
    }

    public override void GatherAnalytics(
        GameModeClientFlow? flow,
        string analyticsModeId,
        bool didWin,
        GameOverProperties.ReasonType reason
    )
    {
        if (StashBattleEndEvent(flow, "castleconquest", analyticsModeId, didWin, reason) is null)
            return;
        var data = GenerateRespawnsAnalyticsEvent();
        data["tower_health"] = GetOverallTowerHealthFraction(LocalSide.Heroes);
        data["castle_health"] = FindCharacter(LocalSide.Castle)?.HealthNormalised ?? -1;
        data["recalls"] = _levelGo.LocalPlayer?.GetRecallCount() ?? 0;
        data["small_minions"] = _serverStats.GetInt(LocalSide.MinionCounter);
        data["big_minions"] = 0;
        flow?.StashAnalyticsData("castleconquest_end", data);
    }

    private int GetUiIndex(Side side) => side == LocalSide ? 0 : 1;

    private void UpdateHud(LevelGo.PauseMode pauseMode)
    {
        if (!Exists(_ui))
            return;
        if (pauseMode == LevelGo.PauseMode.NotPaused && _levelGo.LocalPlayer is { } player)
            UpdateRecallButton(_ui, player);
        UpdateBaseUi(_ui, _blue, flash: true);
        UpdateBaseUi(_ui, _red, flash: true);
    }

    private static void UpdateRecallButton(CastleConquestUi ui, PlayerGo player)
    {
        var hasRecalls = player.HaveRecallsLeft();
        ui.RecallButton.Interactable = hasRecalls && player.IsRecallOrderReady();
        ui.RecallDial.Object.SetActive(hasRecalls);
        ui.RecallDial.Fill = player.GetClientRecallOrderCooldown();
    }

    /// <summary>A client that joins after a tower's end never gets to see it, so the tower itself can't open the map again where it stood.</summary>
    private void ClearPlacesOfFallenTowers(Side side)
    {
        if (NewCharacterAssets.Instance?.GetCharacterDef(side.TowerType, null).DistanceFieldStamp is not { } shape)
            return;
        foreach (var entity in _levelGo.Map.entities)
        {
            var place = _levelGo.MirrorAbsPos(new Vec2(entity.x, entity.y));
            if (
                entity.type == side.TowerType.ToString()
                && !side.Towers.Exists(tower => Vec2.Distance(tower.Position, place) < HeroSquad.CellSize)
                && CharacterGo.BuildStampFromShapeDef(_levelGo, shape, place) is { } stamp
            )
                _levelGo.PathFinder.StampTiles(stamp, false, default);
        }
    }

    private void UpdateBaseUi(CastleConquestUi ui, Side side, bool flash)
    {
        if (FindCharacter(side.Castle) is { } castle)
            ui.SetCastleHealthValue(GetUiIndex(side), castle.HealthNormalised, flash);
        ui.SetTowerHealthValue(GetUiIndex(side), GetOverallTowerHealthFraction(side.Heroes), flash);
    }

    private void OnSquadRecall()
    {
        if (_levelGo.CurrentPauseMode == LevelGo.PauseMode.NotPaused && _levelGo.LocalPlayer is { } player && player.IsRecallOrderReady())
            player.HandleRecallButton();
    }
}
