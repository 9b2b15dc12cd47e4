/*
 * Takes a character from alive to dead and back. DieOnServer sets off the death power, clears
 * effects, bookings and remote control, tells the clients and starts the death act; the character
 * then counts as dying until TransitionFromDyingToDead ends that state. DieOnClient does the
 * client's share of the cleaning up and goes straight to dead. Revive has branches for both sides
 * and resets what dying left behind. IsDead turns true only after the death power has resolved.
 */
using static CharacterGo;
using PowerTags = Combat.PowerTags;

/// <summary>Death and revival.</summary>
public sealed class LifeComponent(CharacterGo character) : CharacterComponentBase(character)
{
    private const float ReviveAngle = 90;

    private AliveState _alive;

    /// <summary>Set while the death power resolves, during which the character still counts as alive.</summary>
    private bool _isEnteringDeath;

    public AliveState Alive => _alive;

    /// <summary>The team for which everything counts that the character's death power kills. Null if it has not set one off.</summary>
    public CombatMaths.TeamId? DeathPowerTeam { get; private set; }

    /// <param name="allowEvolveOnDeathAndDeathPowersAndAbilities">False makes the character vanish without a death act.</param>
    public void DieOnServer(
        CharacterGo? source,
        CombatMaths.TeamId sourceTeam,
        string debugReason,
        bool allowEvolveOnDeathAndDeathPowersAndAbilities
    )
    {
        _character.AssertIsServer();
        // Two death powers that reach each other's owners would otherwise set each other off without end.
        if (IsDead() || _isEnteringDeath)
            return;
        // Until _alive changes, damage still gets past IsDead checks, and this flag is what stops
        // a second death during the power.
        _isEnteringDeath = true;
        var combat = _character.ServerLevelScene.Combat;
        if (allowEvolveOnDeathAndDeathPowersAndAbilities && _character.Def.DeathPower is { } power)
        {
            // One powder keg may set off the next.
            DeathPowerTeam = source?.Life.DeathPowerTeam ?? sourceTeam;
            // DeathPowerTeam is set before this call, because victims of the power read it from
            // their killer. If team A destroys keg 1 and its blast destroys keg 2, keg 2 takes
            // over team A rather than the team passed in as the source.
            combat.ResolvePower(
                _character,
                _character.Level,
                null,
                _character.Abilities.AimAtOwnPosition(),
                power,
                0,
                PowerTags.SpecialAbility
            );
        }

        _character.RemoveMagicInstances(true);
        _character.ClearImpactsAndRemoteControl();
        _character.Targets.ClearCurses();
        combat.RemoveAllBookingsBy(_character);
        combat.RemoveAllBookingsOn(_character);
        _character.SideEffectComponent.OnCharacterDie();
        _character.CombatCounter.OnCharacterDie();

        // The state changes before the hit points are emptied and the event is raised, so
        // listeners find the character dead with none left.
        _alive = AliveState.Dying;
        _isEnteringDeath = false;
        _character.Health.DepleteHealth();
        _character.LevelScene.GameplayEvents.TriggerOnCharacterDied(_character, source, sourceTeam);
        _character.TargetFinder.Clear();
        _character.Body.LiftStampOnDeath();
        _character.BuildCommand(CmdDie).WriteVector2(_character.AuthPosition).Send();

        if (allowEvolveOnDeathAndDeathPowersAndAbilities)
        {
            _character.EvolveOnDeathComponent?.Spawn();
            _character.ActivateBrain(BrainId.Death, false, debugReason);
        }
        else
        {
            _character.Object.SetActive(false);
            _character.EnableCollision(false);
        }
        // An inactive character goes on to dead within this call; an active one stays dying until
        // TransitionFromDyingToDead is called from elsewhere.
        if (!_character.IsActive())
            TransitionFromDyingToDead();
        LeaveGhostSquads();
    }

    public void TransitionFromDyingToDead()
    {
        _character.AssertIsServer();
        // Ignores repeated calls, and a late one after a revival, so the event is raised once per
        // death.
        if (_alive != AliveState.Dying)
            return;
        _alive = AliveState.Dead;
        _character.LevelScene.GameplayEvents.TriggerOnCharacterDiedAndGone(_character);
    }

    public void DieOnClient()
    {
        _character.AssertIsClient();
        _character.SideEffectComponent.OnCharacterDie();
        _character.Visuals.ForgetCurse();
        _character.ClearTargetVfx();
        _character.RemoveMagicInstances(false);
        _character.RemoveEffectInstances();
        _character.ClearImpactsAndRemoteControl();
        _character.SoundsComponent?.OnCharacterDie();
        _alive = AliveState.Dead;
        _character.ExpendCharge();
        _character.Health.DepleteHealth();
        _character.Body.LiftStampOnDeath();
        LeaveGhostSquads();
        _character.Analytics.LevelProgressOnDeath = _character.TiledTilePositionY;
        _character.Analytics.EncounterNumberOnDeath = _character.LevelGo.CurrentEncounterIndex + 1;
    }

    public void Revive(Vec2 position, bool keepPowerCharge)
    {
        // Lets through a character that is still dying as well as one that is dead.
        if (!IsDead())
            return;
        _character.SetInitialPosition(position);
        _character.Body.ResetAngle(ReviveAngle);
        // Hit points come back before the state changes, so the character isn't briefly alive with
        // none.
        _character.SetCurrentHpToMax();
        _character.ResetArmor("Revived");
        _alive = AliveState.Alive;
        DeathPowerTeam = null;
        _character.Blackboard.KilledBySuicide = false;
        _character.Blackboard.PreviousDamageParcel = Combat.DamageParcel.NoneDamageParcel;
        _character.Analytics.Resurrections += 1;
        _character.Variations.ResetToDefaultVariation();

        _character.Object.SetActive(true);
        _character.EnableCollision(true);
        if (_character.IsClient)
            _character.SetVisible(true);
        else
            _character.ActivateDefaultBrain("Revived", false);
        if (!keepPowerCharge)
            _character.ExpendCharge();
        if (_character.IsServer)
        {
            _character.BuildCommand(CmdRevive).WriteVector2(_character.AuthPosition).Send();
            _character.LevelScene.GameplayEvents.TriggerOnCharacterRevived(_character);
        }
        _character.Renderer.RenderingLayer = "Characters";
        _character.HealthBar?.ResetRevive();
    }

    /// <summary>Also true while dying.</summary>
    public bool IsDead() => _alive != AliveState.Alive;

    /// <summary>
    /// The cast gives null for a character without a squad or in another kind of squad, and then
    /// only the curses are cleared. DieOnClient has no other ClearCurses call and relies on this
    /// one.
    /// </summary>
    private void LeaveGhostSquads()
    {
        (_character.GetSquad() as GhostSquad)?.RemoveFromSquad(_character);
        _character.Targets.ClearCurses();
    }
}
