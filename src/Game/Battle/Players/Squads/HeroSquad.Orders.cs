// Each requester has one order at most. The squad obeys the one with the highest priority.
public sealed partial class HeroSquad
{
    private const float OrderTimeout = 20;
    private const float StandOffUpdateInterval = 1;

    /// <summary>
    /// Relies on the default slot never being empty, which is why cancelling puts a free roam order
    /// there and CancelAllOrders leaves that slot alone.
    /// </summary>
    public StateRequestData CurrentStateData => _activeStates[(int)FindCurrentRequester()]!;
    public StateType CurrentState => CurrentStateData.State;

    /// <summary>
    /// Anything missing along the way to the feature flag counts as switched off.
    /// </summary>
    private bool IsOrderTimeoutEnabled =>
        _playerGo.LevelScene.GameConfiguration?.DynamicMetaGameSetup?.ClientFeatures?.SquadStateUnlock == true
        && GameMode.IsSquadOrderTimeoutEnabled;

    public OrderRequestSource FindCurrentRequester()
    {
        // Requesters are numbered by falling priority, from StagedFight to Default. The search
        // stops at Default without looking into its slot.
        var requester = OrderRequestSource.StagedFight;
        while (requester < OrderRequestSource.Default && _activeStates[(int)requester] is null)
            requester++;
        return requester;
    }

    /// <summary>
    /// This is an order like the others: it hides those of lower priority, whereas CancelOrder
    /// empties the slot and lets them show again.
    /// </summary>
    public void FreeRoam(OrderRequestSource requester)
    {
        Log.Squad.Log("Squad Order: Free roam");
        SetState(new StateRequestData(), requester);
    }

    public void HoldSquadPosition(
        OrderRequestSource requester,
        Vec2 holdPosition,
        Vec2 holdAreaSize,
        Vec2 direction,
        bool enableSquadOrderTimeout
    )
    {
        Log.Squad.Log("Squad Order: Hold position");
        SetState(AreaOrder(StateType.HoldPosition, holdPosition, holdAreaSize, direction, enableSquadOrderTimeout), requester);
    }

    /// <summary>
    /// Passes the direction unmirrored, because SetupNewState mirrors it when the order takes
    /// effect.
    /// </summary>
    public void HoldSquadPosition(OrderRequestSource requester, RectangleTrs trs, bool enableSquadOrderTimeout) =>
        HoldSquadPosition(requester, trs.CalcCenter(), trs.size, trs.CalcUp(), enableSquadOrderTimeout);

    public void DefendPosition(
        OrderRequestSource requester,
        Vec2 holdPosition,
        Vec2 holdAreaSize,
        Vec2 direction,
        bool enableSquadOrderTimeout
    )
    {
        Log.Squad.Log("Squad Order: Defend position");
        SetState(AreaOrder(StateType.DefendPosition, holdPosition, holdAreaSize, direction, enableSquadOrderTimeout), requester);
    }

    public void DefendPosition(OrderRequestSource requester, RectangleTrs trs, bool enableSquadOrderTimeout) =>
        DefendPosition(requester, trs.CalcCenter(), trs.size, trs.CalcUp(), enableSquadOrderTimeout);

    /// <summary>
    /// The target may be null. The order then holds, but the heroes get no new positions.
    /// </summary>
    public void SetStandOffFight(OrderRequestSource requester, CharacterGo? centralTarget, bool enableSquadOrderTimeout)
    {
        Log.Squad.Log("Squad Order: Stand Off");
        SetState(
            new StateRequestData
            {
                State = StateType.StandOff,
                Character = centralTarget,
                EnableSquadOrderTimeout = enableSquadOrderTimeout,
            },
            requester
        );
    }

    /// <summary>The default order cannot be cancelled: it goes back to free roam.</summary>
    public void CancelOrder(OrderRequestSource requester) =>
        SetState(requester == OrderRequestSource.Default ? new StateRequestData() : null, requester);

    public void CancelAllOrders()
    {
        // The default order survives, so the squad returns to that one, which need not be free
        // roam.
        Array.Clear(_activeStates, 0, (int)OrderRequestSource.Default);
        // Before the set-up, whose tick would otherwise time out again.
        _timeSinceLastStateChange = 0;
        // Runs even if the current order stays the same, so that heroes are given their targets
        // and brains anew.
        SetupNewState(CurrentStateData);
        ClearAttackOrderTarget(_lastInteractionId);
        // Without a path there is no trolley to move and no formation to refresh.
        if (_squadPath is null)
            return;
        UpdateFormation();
        TickFreeRoam();
    }

    private static StateRequestData AreaOrder(StateType state, Vec2 position, Vec2 size, Vec2 direction, bool enableTimeout) =>
        new()
        {
            State = state,
            Position = position,
            AreaSize = size,
            AreaDir = direction,
            EnableSquadOrderTimeout = enableTimeout,
        };

    private void SetState(StateRequestData? order, OrderRequestSource requester)
    {
        // Read before the slot changes, to tell whether the order in force is affected. One hidden
        // by a higher priority is only stored, and is set up later when nothing hides it any more.
        var before = CurrentStateData;
        _activeStates[(int)requester] = order;
        if (CurrentStateData != before)
            SetupNewState(CurrentStateData);
        // Restarts for a hidden order as well, so any request puts off the timeout.
        _timeSinceLastStateChange = 0;
    }

    private void SetupNewState(StateRequestData order)
    {
        // Clients just keep the order; placing heroes and choosing brains is the server's work.
        if (!IsServer)
            return;
        switch (order.State)
        {
            case StateType.FreeRoam:
                Tick();
                ActivateDefaultBrains("Free roam squad state set");
                break;
            case StateType.HoldPosition or StateType.DefendPosition:
                // An area of zero size leaves the pattern at its designed size; any other squeezes
                // it to fit.
                CalculateFormationPositions(
                    order.Position,
                    MirrorRelPos(order.AreaDir),
                    order.AreaSize,
                    _defaultPattern,
                    true,
                    _formationTargetCache
                );
                AssignFixedPositions(
                    order.State == StateType.HoldPosition ? "Hold position squad state set" : "Defend position squad state set"
                );
                break;
            case StateType.StandOff:
                // Places the heroes at once and lets a full interval pass before TickStandOff does
                // it again.
                _standOffUpdateTimer = 0;
                UpdateStandOffFormation();
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(order), order.State, "Unknown squad state");
        }
        // A defending squad keeps the catch-up values in its entries, although
        // AssignFixedPositions has already cleared those on the blackboards.
        if (order.State != StateType.DefendPosition)
            SetNoRubberBanding();
        ReevaluateSummonBrains();
    }

    private void ActivateDefaultBrains(string reason)
    {
        foreach (var entry in _members)
        {
            if (IsAlive(entry))
                entry.Hero.ActivateDefaultBrain(reason, false);
        }
    }

    /// <summary>Sends the members to the positions in the cache.</summary>
    private void AssignFixedPositions(string reason)
    {
        // Targets come first, so that a brain re-evaluated below finds the new position on its
        // blackboard.
        AssignFormationTargets();
        foreach (var entry in _members)
        {
            entry.Hero.Blackboard.SetCurrentFormationDeviance(0, Blackboard.FormationBehaviourMode.None);
            entry.Hero.ReevaluateCurrentBrain(reason);
        }
    }

    private void ReevaluateSummonBrains()
    {
        // Keeps only teams that belong to this player and are also in the AllEnemies mask.
        var summons = GameMode.GetTeamMaskOwnedByPlayer(Team) & CombatMaths.TeamId.AllEnemies;
        foreach (var character in GameplayQuery.Query.ActiveIn(_playerGo.LevelScene.Registry))
        {
            if (CombatMaths.IsTeamInMask(character.Team, summons))
                character.ReevaluateCurrentBrain("Associated squad changing/updating its state");
        }
    }

    private void TickStandOff()
    {
        _standOffUpdateTimer += Ticker.Dt.Fixed;
        // Lets the formation follow an opponent who moves without recalculating on every tick.
        if (_standOffUpdateTimer <= StandOffUpdateInterval)
            return;
        _standOffUpdateTimer = 0;
        UpdateStandOffFormation();
        ReevaluateSummonBrains();
    }

    /// <summary>Frees a squad that is stuck holding a position, for instance because an enemy cannot be reached.</summary>
    private void UpdateSquadOrderReleaseFallback()
    {
        // The order must have stood for more than 20, allow a timeout itself and have the feature
        // switched on, and the player must not be paused.
        if (
            _timeSinceLastStateChange <= OrderTimeout
            || !CurrentStateData.EnableSquadOrderTimeout
            || !IsOrderTimeoutEnabled
            || _playerGo.IsPaused
        )
            return;
        // The cast limits this method to the server.
        var scene = (ServerLevelScene)_playerGo.LevelScene;
        // Damage anywhere in the scene counts: an order 25 old stays in force if the last hit was
        // 5 ago.
        if (scene.Combat.TimeSinceLastDamageEvent <= OrderTimeout)
            return;

        Log.Squad.Warning("HACK: Squad State Unlock No Combat Timeout");
        LevelTriggerLogger.LogError("Squad State Unlock With No-Combat Timeout!", "Hack", "Code");
        // Also resets the timer, so the release does not repeat on the next tick.
        CancelAllOrders();
        _levelGo.HackKillRemainingInCurrentEncounter();
        // Every player's camera is unlocked, not only that of this squad's owner.
        foreach (var player in scene.Registry.AllPlayers)
            player.CameraOperator?.ServerSideExternalCameraControllerState.UnlockCamera();
    }
}
