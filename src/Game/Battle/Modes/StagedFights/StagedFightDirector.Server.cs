/*
 * Drives the fight on the server, from StartFight through its stages to CompleteFight. Tick ends
 * an intro when its mini-cut is over and calls NextStageInFight once an actor is flagged for
 * completion. That method follows _stageSequence: it undoes the old stage's effects and starts the
 * next stage, or completes the fight when there is none. StartStage takes over the characters,
 * picks the boss, heals and enters a state, and then tells the clients. The transitions share
 * _currentStage and _controlled, so their order matters.
 */
using static CombatMaths;
using static StagedFightDef;
using BonusCondition = StatBonusComponent.StatBonusCondition;

/// <summary>The server's stage transitions.</summary>
public sealed partial class StagedFightDirector
{
    private const float HeroCombatStance = 30;

    private GameRegistry Registry => _levelGo.LevelScene.Registry;

    public void StartFight()
    {
        _levelGo.AssertIsServer();
        if (IsRunning)
        {
            Log.StagedFight.Error($"Staged fight '{Name}' already running");
            return;
        }
        Log.StagedFight.Log($"Starting staged fight '{Name}'");
        // Looked up before a flag is raised or a command is sent, so a fight without a playable
        // first stage changes nothing.
        if (FindStage(_stageSequence.GetValueOrDefault(SequenceStart, "")) is not { } first)
            return;
        SetFlag(_def.FightFlag, true);
        BuildCommand(LevelGo.CmdStagedFightStartFight).Send();
        foreach (var hero in Registry.GetAllHeroes())
            hero.AddToCombatStanceBucket(HeroCombatStance);
        StartStage(first);
    }

    /// <summary>Completes the fight after its last stage. Does nothing while the fight isn't running.</summary>
    public void NextStageInFight()
    {
        _levelGo.AssertIsServer();
        if (_currentStage is not { } current)
            return;
        // The fight ends when the tag has no successor or the successor names no known stage. With
        // the sequence start to a, a to b, the lookup for b fails and the fight completes.
        if (!_stageSequence.TryGetValue(current.Tag, out var nextTag) || FindStage(nextTag) is not { } next)
        {
            CompleteFight(current);
            return;
        }
        Log.StagedFight.Log($"Advancing staged fight '{Name}'");
        // Must come before StartStage, which replaces _controlled; the old bonuses and spells
        // could no longer be found through it.
        RemoveStageEffects();
        EndStage(current);
        StartStage(next);
    }

    public void Tick(LevelGo.PauseMode pauseMode)
    {
        // Other pause modes than HardPause let the fight go on.
        if (pauseMode == LevelGo.PauseMode.HardPause || !IsRunning || _levelGo.IsClient)
            return;
        _serverStateTimer += Ticker.Dt.Fixed;
        // A stage that leaves its intro in this tick is checked for completion in the next one at
        // the earliest, because of the else.
        if (CurrentState == State.Intro && !_levelGo.GameMode.MiniCuts.IsRunning(TeamId.Everyone))
            TriggerGameplayState();
        else if (
            CurrentState == State.Gameplay
            && _controlled.Exists(static actor => actor.Character.StagedFight is { FlaggedForCompletion: true })
        )
            NextStageInFight();
    }

    /// <summary>
    /// Doesn't look at the current state or stop a mini-cut; it enters Gameplay and restarts the
    /// state timer.
    /// </summary>
    public void TriggerGameplayState() => EnterState(State.Gameplay);

    private void StartStage(StageDef stage)
    {
        _currentStage = stage;
        Log.StagedFight.Log($"Starting stage '{stage.Tag}' in fight '{Name}'");
        if (_stageDefOverrides.TryGetValue(stage.Tag, out var stageOverride))
            Log.StagedFight.Log($"Found override for '{stage.Tag}' in fight '{Name}'");
        SetFlag(stage.StageFlag, true);
        // Releases the characters that leave before the new ones are commandeered. The loop below
        // also covers characters that stay, as their bonuses and spells belong to one stage.
        ChangeActors(FindActors(stage));
        foreach (var actor in _controlled)
            Commandeer(actor, stage);
        // The first character found, in the stage's order, is the boss. If the first one named is
        // missing, the next takes its place; if none is found, there is no boss.
        SetPrimaryEnemy(_controlled.FirstOrDefault()?.Character);
        if (stage.Intro is { TitleDuration: > 0 } intro && !string.IsNullOrWhiteSpace(intro.Title))
            _levelGo.DisplayUiEvent(UiEvent.DefaultUnlocalized(TeamId.Everyone, intro.Title, intro.TitleDuration));
        // An override's fraction goes before the stage's own.
        HealUpAll(stageOverride?.HealUpFraction ?? stage.HealUpFraction);
        var miniCut = stage.Intro?.MiniCutId;
        // Without a mini-cut Tick would have nothing to wait for, so such a stage goes straight to
        // Gameplay.
        EnterState(string.IsNullOrWhiteSpace(miniCut) ? State.Gameplay : State.Intro);
        if (CurrentState == State.Intro)
            _levelGo.GameMode.MiniCuts.PlayMiniCut(miniCut, TeamId.Everyone);
        // Built last, because PackStage reads the actors, title and boss that were set above.
        var command = BuildCommand(LevelGo.CmdStagedFightStartStage);
        PackStage(command, stage);
        command.Send();
    }

    /// <summary>
    /// A missing character is logged and left out, so the stage starts with those that were found.
    /// </summary>
    private List<ControlledCharacter> FindActors(StageDef stage)
    {
        var actors = new List<ControlledCharacter>();
        foreach (var def in stage.Characters ?? [])
        {
            if (Registry.GetFirstCharacterWithInstanceName(def.TiledName) is { } character && Exists(character))
                actors.Add(new ControlledCharacter(character, def));
            else
                Log.StagedFight.Error($"Character with name '{def.TiledName}' not found for staged fight '{Name}'");
        }
        return actors;
    }

    private void Commandeer(ControlledCharacter actor, StageDef stage)
    {
        var (character, def) = actor;
        character.ActivateDeactivatedTileActiveBooleanFlag();
        character.Activate("Commandeered for staged fight");
        character.CommandeerForStagedFight(this, stage, def);
        // Logged as an error, but the bonuses are still applied below, and RemoveStageEffects
        // takes them off with the same condition.
        if (def.StatBonuses is { Length: > 0 })
            Log.StagedFight.Error("Using statsbonuses through level json for staged fights is DEPRECATED!");
        foreach (var bonus in def.StatBonuses ?? [])
            character.ApplyPassiveStatBonus(bonus, BonusCondition.Always, false);
        var aim = AimResult.Create(character, CatchArea.None);
        foreach (var spell in def.StageSpells ?? [])
        {
            // Remembered with the actor so that RemoveStageEffects can end the spells along with
            // the stage.
            actor.SpawnedStageSpells.Add(
                _levelGo.ServerLevelScene.SpawnCharacterSpell(
                    character,
                    spell,
                    null,
                    aim,
                    [character.SyncedObjectId],
                    Combat.PowerTags.None,
                    character.LevelStruct,
                    FollowType.Target
                )!
            );
        }
    }

    private void SetPrimaryEnemy(CharacterGo? boss)
    {
        PrimaryEnemy = boss;
        _title = "";
        if (boss is null)
            return;
        // Takes the first name that isn't blank: with a blank instance name and the definition
        // name "Ogre" the title is "Ogre". The type id is the last resort.
        _title =
            ((string?[])[boss.InstanceName, boss.Def.Name]).FirstOrDefault(static name => !string.IsNullOrWhiteSpace(name))
            ?? boss.TypeId.ToString();
        foreach (var player in Registry.AllPlayers)
        {
            // Squads that count the boss's team among their opponents are ordered to fight it;
            // CompleteFight cancels the order through the same request source.
            if (IsTeamInMask(boss.Team, _levelGo.GameMode.GetOpponentTeamMask(player.Team)))
                player.Squad.SetStandOffFight(HeroSquad.OrderRequestSource.StagedFight, boss, true);
        }
    }

    private void HealUpAll(float fraction)
    {
        // The clamp turns 1.5 into full health and a negative fraction into 0.
        foreach (var actor in _controlled)
            actor.Character.SetHitpointsFraction(Math.Clamp(fraction, 0, 1), "Staged Fight Start Stage");
    }

    private void RemoveStageEffects()
    {
        foreach (var actor in _controlled.Where(static actor => Exists(actor.Character)))
        {
            foreach (var bonus in actor.Def.StatBonuses ?? [])
                actor.Character.RemovePassiveStatBonus(bonus, BonusCondition.Always);
            foreach (var spell in actor.SpawnedStageSpells.Where(static spell => Exists(spell)))
                spell.Kill(false);
        }
    }

    /// <summary>
    /// Leaves _currentStage as it is: the caller sets the next stage or clears it.
    /// </summary>
    private void EndStage(StageDef stage)
    {
        Log.StagedFight.Log($"Ending stage '{stage.Tag}' in fight '{Name}'");
        SetFlag(stage.StageFlag, false);
        BuildCommand(LevelGo.CmdStagedFightEndStage).WriteString(stage.Tag).Send();
    }

    private void CompleteFight(StageDef lastStage)
    {
        Log.StagedFight.Log($"Completing staged fight '{Name}'");
        // Has to run before ChangeActors empties _controlled, which it goes through.
        RemoveStageEffects();
        ChangeActors([]);
        foreach (var player in Registry.AllPlayers)
            player.Squad.CancelOrder(HeroSquad.OrderRequestSource.StagedFight);
        EndStage(lastStage);
        EnterState(State.Finished);
        SetFlag(_def.FightFlag, false);
        var results = _levelGo.GameMode.GetStagedFightResults(false);
        // The count goes first, as OnCommand uses it to know how many pairs to read.
        var command = BuildCommand(LevelGo.CmdStagedFightCompleteFight).WriteInt(results.Count);
        foreach (var result in results)
            command.WriteInt(result.DamageDealt).WriteInt(result.StagesCompleted);
        command.Send();
        // IsRunning turns false here, after the results are sent; until then StartFight would
        // refuse to start again.
        _currentStage = null;
    }

    private void EnterState(State state)
    {
        CurrentState = state;
        // Restarted with the state, so the timer gives the time spent in the current one, which
        // PackUpdate sends during an intro.
        _serverStateTimer = 0;
    }

    private void SetFlag(string? flag, bool raised)
    {
        // Flags are optional for a fight and a stage, so a blank name is skipped.
        if (string.IsNullOrWhiteSpace(flag))
            return;
        if (raised)
            _levelGo.LevelVariables.RaiseFlag(flag);
        else
            _levelGo.LevelVariables.LowerFlag(flag);
    }

    /// <summary>
    /// The name comes first, because the game mode reads it to find the fight before it calls
    /// OnCommand. Callers append their own fields and send.
    /// </summary>
    private Network.CommandBuilder BuildCommand(int cmd) => _levelGo.BuildCommand(cmd).WriteString(Name);
}
