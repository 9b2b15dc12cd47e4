using static CharacterGo;

/// <summary>Performs the actions that a staged fight queues for the character.</summary>
public sealed class BrainStagedFight(CharacterGo character) : BrainBase(BrainId.StagedFight, character, false)
{
    private StagedFightActor Actor => _character.StagedFight!;
    private bool IsBusy =>
        _character.IsPerformingGenericAction() || _character.IsRegularAttacking() || _character.IsSpecialAbilityRunning();

    public override void OnEnterState() => StartIdle("Entering staged fight brain");

    public override void Tick()
    {
        switch (Actor.GetChargeState())
        {
            case StagedFightActor.QueueState.NothingQueued when !IsBusy:
                QueueNextAction();
                break;
            case StagedFightActor.QueueState.Charging:
                Actor.Ping(Ticker.Dt.Fixed);
                break;
            case StagedFightActor.QueueState.Ready when !IsBusy:
                ExecuteNextAction();
                break;
            case StagedFightActor.QueueState.Executing when !IsBusy:
                QueueNextAction();
                var next = Actor.GetNextTarget();
                StartIdle(Exists(next) ? next.Position : Vec2.Zero, Vec2.Zero, "Charging next attack");
                break;
        }
    }

    private void QueueNextAction()
    {
        var action = Actor.QueueNextAction();
        Log.StagedFight.Log($"Queueing action '{action.ActionId}' on SID {_character.SyncedObjectId}", _character);
    }

    private void ExecuteNextAction()
    {
        var action = Actor.ConsumeQueuedAction();
        if (action.IsPause)
            return;
        var aim = Actor.GetAimResultForQueuedAction();
        if (!aim.IsValid() || aim.Mode == AimResult.ModeType.Character && aim.Character!.IsDead())
            Actor.PickTargetForAction(action, ref aim);
        if (aim.IsValid())
            _character.StartAction(action.ActionId, AttackActParameters.CreateFromAimResult(aim), "Starting attack");
    }
}
