/*
 * Takes a character out of play and brings it back, with _alive as the state that both directions
 * share. On the server DieOnServer resolves the death power, clears combat state and enters Dying;
 * TransitionFromDyingToDead then completes the step to Dead, in the same call or in a later one.
 * DieOnClient does its own clean-up and goes straight to Dead. Revive serves both sides, and the
 * server announces death and revival with commands that carry the position.
 */
using PowerTags = Combat.PowerTags;

// Death and revive.
public abstract partial class CharacterGo
{
    private const float ReviveAngle = 90;

    /// <param name="allowEvolveOnDeathAndDeathPowersAndAbilities">False makes the character vanish without a death act.</param>
    public void DieOnServer(
        CharacterGo? source,
        CombatMaths.TeamId sourceTeam,
        string debugReason,
        bool allowEvolveOnDeathAndDeathPowersAndAbilities
    )
    {
        AssertIsServer();
        // Two death powers that reach each other's owners would otherwise set each other off without end.
        if (IsDead() || _isEnteringDeath)
            return;
        // Raised before the death power resolves, because _alive does not say Dying yet and a
        // nested call would run the whole death again.
        _isEnteringDeath = true;
        var combat = ServerLevelScene.Combat;
        // Resolves ahead of the clean-up below, so the power still finds the character's health,
        // effects and bookings in place.
        if (allowEvolveOnDeathAndDeathPowersAndAbilities && _def.DeathPower is { } power)
            combat.ResolvePower(this, Level, null, AimAtOwnPosition(), power, 0, PowerTags.SpecialAbility);

        RemoveMagicInstances(true);
        ClearImpactsAndRemoteControl();
        _cursedBySquads.Clear();
        combat.RemoveAllBookingsBy(this);
        combat.RemoveAllBookingsOn(this);
        SideEffectComponent.OnCharacterDie();
        CombatCounter.OnCharacterDie();

        _alive = AliveState.Dying;
        _isEnteringDeath = false;
        _health.Set(0);
        // Listeners run after the state is Dying and health is 0, but before the squad is left at
        // the end.
        LevelScene.GameplayEvents.TriggerOnCharacterDied(this, source, sourceTeam);
        _targetFinder.Clear();
        LiftStampOnDeath();
        BuildCommand(CmdDie).WriteVector2(_collision.Position).Send();

        if (allowEvolveOnDeathAndDeathPowersAndAbilities)
        {
            EvolveOnDeathComponent?.Spawn();
            ActivateBrain(BrainId.Death, false, debugReason);
        }
        else
        {
            Object.SetActive(false);
            EnableCollision(false);
        }
        // An inactive character reaches Dead within this call, so the died event comes first and
        // the gone event second. An active one stays Dying until TransitionFromDyingToDead is
        // called.
        if (!IsActive())
            TransitionFromDyingToDead();
        LeaveGhostSquads();
    }

    public void TransitionFromDyingToDead()
    {
        AssertIsServer();
        // Accepting only Dying makes the gone event fire once per death, however often this is
        // called.
        if (_alive != AliveState.Dying)
            return;
        _alive = AliveState.Dead;
        LevelScene.GameplayEvents.TriggerOnCharacterDiedAndGone(this);
    }

    public void DieOnClient()
    {
        AssertIsClient();
        SideEffectComponent.OnCharacterDie();
        _isCursed = false;
        _cursedVfx = default;
        ClearTargetVfx();
        RemoveMagicInstances(false);
        RemoveEffectInstances();
        ClearImpactsAndRemoteControl();
        SoundsComponent?.OnCharacterDie();
        _alive = AliveState.Dead;
        ExpendCharge();
        _health.Set(0);
        LiftStampOnDeath();
        LeaveGhostSquads();
        Analytics.LevelProgressOnDeath = TiledTilePositionY;
        Analytics.EncounterNumberOnDeath = LevelGo.CurrentEncounterIndex + 1;
    }

    public void Revive(Vec2 position, bool keepPowerCharge)
    {
        if (!IsDead())
            return;
        SetInitialPosition(position);
        // Both angles are set, so the revived character has no turn left to make.
        _serverAngle = ReviveAngle;
        _targetAngle = ReviveAngle;
        _health.SetToCapacity();
        ResetArmor("Revived");
        _alive = AliveState.Alive;
        Blackboard.KilledBySuicide = false;
        Blackboard.PreviousDamageParcel = Combat.DamageParcel.NoneDamageParcel;
        Analytics.Resurrections += 1;
        ResetToDefaultVariation();

        Object.SetActive(true);
        EnableCollision(true);
        if (IsClient)
            SetVisible(true);
        else
            ActivateDefaultBrain("Revived", false);
        if (!keepPowerCharge)
            ExpendCharge();
        if (IsServer)
        {
            BuildCommand(CmdRevive).WriteVector2(_collision.Position).Send();
            LevelScene.GameplayEvents.TriggerOnCharacterRevived(this);
        }
        _charRender.RenderingLayer = "Characters";
        _healthbar?.ResetRevive();
    }

    /// <summary>
    /// Only a GhostSquad is told to drop the character; another kind of owning squad is not
    /// touched.
    /// </summary>
    private void LeaveGhostSquads()
    {
        (_ownedBySquad as GhostSquad)?.RemoveFromSquad(this);
        _cursedBySquads.Clear();
    }
}
