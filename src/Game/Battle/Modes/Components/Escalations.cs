/*
 * Runs two kinds of battle effects. Tick advances a timer by the fixed step and fires each timed
 * setup once its Seconds are reached, while OnCharacterDied counts hero deaths for the opposing
 * side and fires a team effect when a def's TargetCount is met. Both paths end in an Execute
 * method that first changes the players or the mode and then announces it. The Execute methods
 * touch neither the timer nor the counters, so calling one directly applies its effect on top of
 * the scheduled ones.
 */
using static CombatMaths;
using TeamEffect = TeamEscalationDef.Type;
using TimedEffect = TimedEscalationSetupDef.Type;

/// <summary>Speeds a battle up as it goes on, and rewards teams for the opposing heroes' deaths. Server only.</summary>
public sealed class Escalations(
    GameModeBase gameMode,
    TimedEscalationSetupDef[]? globalDefs,
    TimedEscalationSetupDef[]? localDefs,
    TeamEscalationDef[]? teamEscalationDefs,
    TeamEscalationDef? teamEscalationDef
) : GameModeComponent(gameMode)
{
    /// <summary>Those that have not fired yet.</summary>
    private readonly List<TimedEscalationSetupDef> _escalations = [.. globalDefs ?? [], .. localDefs ?? []];
    /// <summary>
    /// Deaths counted towards the next reward, kept apart for each opposing mask and def. A missing
    /// key counts as zero.
    /// </summary>
    private readonly Dictionary<(TeamId, TeamEscalationDef), int> _killBonusCounter = [];
    private float _timer;

    /// <summary>
    /// The single def comes first, so its effect also runs first when one death earns several
    /// rewards.
    /// </summary>
    public List<TeamEscalationDef> TeamEscalationDefs { get; } =
        teamEscalationDef is null ? [.. teamEscalationDefs ?? []] : [teamEscalationDef, .. teamEscalationDefs ?? []];

    public override void Tick()
    {
        _timer += Ticker.Dt.Fixed;
        for (var i = 0; i < _escalations.Count; i++)
        {
            var setup = _escalations[i];
            // The setups aren't sorted by Seconds, so a later one may be due even when this one
            // isn't.
            if (_timer < setup.Seconds)
                continue;
            // Removing before executing keeps a setup from firing again if its effect throws.
            // Stepping i back makes the loop visit the setup that slid into this place: after
            // removal at 1, the former item 2 is checked next.
            _escalations.RemoveAt(i--);
            ExecuteTimedEscalationEffect(setup);
        }
    }

    public void OnCharacterDied(TeamId attackerTeam, TeamId defenderTeam)
    {
        if (TeamEscalationDefs.Count == 0 || !IsTeamInMask(defenderTeam, TeamId.AllHeroes))
            return;
        // The mask of all heroes opposing the dead one. It is used whole as the counter key, so
        // those teams share one count. The attacker plays no part, and a hero's death counts
        // whatever caused it.
        var team = _gameMode.GetOpponentTeamMask(defenderTeam) & TeamId.AllHeroes;
        foreach (var def in TeamEscalationDefs.Where(def => IsTeamInMask(team, def.TeamMask)))
        {
            var count = _killBonusCounter.GetValueOrDefault((team, def)) + 1;
            var earned = count >= def.TargetCount;
            // With a TargetCount of 3, the stored counts go 1, 2, and then 0 as the third death
            // earns the effect. A TargetCount of 1 or less earns it at every death.
            _killBonusCounter[(team, def)] = earned ? count - def.TargetCount : count;
            if (earned)
                ExecuteTeamEscalationEffect(team, def);
        }
    }

    public void ExecuteTimedEscalationEffect(TimedEscalationSetupDef setup)
    {
        var value = setup.Value;
        var players = _levelGo.LevelScene.Registry.AllPlayers;
        switch (setup.EffectType)
        {
            case TimedEffect.GlobalAttackModifier:
                _gameMode.SetAttackMultiplier(value);
                Announce("esl:damage_multiplier", UiEventArg.FloatValue(_gameMode.Modifiers.GlobalAttackScale));
                break;
            case TimedEffect.GlobalAttackModifierAdd:
                _gameMode.AddAttackMultiplier(value);
                // Read back after the change, so players see the resulting scale and not the
                // amount just added.
                Announce("esl:damage_multiplier", UiEventArg.FloatValue(_gameMode.Modifiers.GlobalAttackScale));
                break;
            case TimedEffect.ManaChargeModifier:
                players.ForEach(player => player.SetManaChargeModifier(value));
                Announce("esl:mana_recharge_multiplier", UiEventArg.FloatValue(value));
                break;
            case TimedEffect.ManaChargeModifierAdd:
                players.ForEach(player => player.AddManaChargeModifier(value));
                // Announces the amount added, as team effects can leave players with different
                // modifiers and there is no single total to show.
                Announce("esl:mana_recharge_multiplier_changed", UiEventArg.FloatValue(value));
                break;
            case TimedEffect.GiveMana:
                players.ForEach(player => player.GiveMana(value));
                Announce("esl:everyone_earned_mana", UiEventArg.FloatValue(value));
                break;
            case TimedEffect.HeroChargeTimed:
                players.ForEach(player => player.SetHeroChargeSpeed(value));
                // A value of zero or less is announced as the end of the timed charge.
                Announce(value > 0 ? "esl:power_charge_increased" : "esl:no_longer_charge");
                break;
            case TimedEffect.GiveHeroCharge:
                players.ForEach(player => player.GiveHeroCharge(value));
                Announce("esl:free_charge_for_everyone");
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(setup), setup.EffectType, null);
        }
    }

    /// <summary>Does nothing unless exactly one player opposes the dead hero.</summary>
    public void ExecuteTeamEscalationEffect(TeamId team, TeamEscalationDef def)
    {
        // OnCharacterDied has already taken the cost off the counter, so a reward that finds no
        // single player is lost, not postponed.
        if (_levelGo.LevelScene.Registry.GetPlayer(team) is not { } player)
            return;
        var name = UiEventArg.PlayerName(player.SyncedObjectId);
        switch (def.EffectType)
        {
            case TeamEffect.ManaChargeModifier:
                player.SetManaChargeModifier(def.Value);
                Announce("esl:mana_charge_now", name, UiEventArg.FloatValue(player.ManaChargeModifier));
                break;
            case TeamEffect.ManaChargeModifierAdd:
                player.AddManaChargeModifier(def.Value);
                Announce("esl:mana_charge_now", name, UiEventArg.FloatValue(player.ManaChargeModifier));
                break;
            case TeamEffect.GiveMana:
                player.GiveMana(def.Value);
                Announce("esl:player_earned_mana", name, UiEventArg.FloatValue(def.Value));
                break;
            case TeamEffect.SpawnCharacter:
                // Only this effect acts through the mode; the player found above just supplies the
                // name for the message.
                _gameMode.SpawnEnemyForHeroTeam(def.SpawnedCharacter, def.SpawnedLevel, def.SpawnedCount, team);
                Announce("esl:player_giant_minion", name);
                break;
            case TeamEffect.HeroChargeTimed:
                player.SetHeroChargeSpeed(def.Value);
                Announce("esl:charge_heroes_over_time", name);
                break;
            case TeamEffect.GiveHeroCharge:
                player.GiveHeroCharge(def.Value);
                Announce("esl:player_free_charge", name);
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(def), def.EffectType, null);
        }
    }

    /// <summary>
    /// Team effects are announced to everyone too, which is why their messages carry the player's
    /// name.
    /// </summary>
    private void Announce(string key, params UiEventArg[] args) => _levelGo.DisplayUiEvent(UiEvent.Default(TeamId.Everyone, key, args));
}
