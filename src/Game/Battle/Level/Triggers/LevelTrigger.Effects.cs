/*
 * Carries out a trigger's effects on the server. ExecuteEffect is called by Fire for immediate
 * effects and by TickDelayedEffects for delayed ones; it logs the effect and then picks a path by
 * its type. Some types go to ApplyToCharacter for each living target or to ApplyToPlayer for each
 * player, and others call the level, the game mode or the hero player directly. The remaining
 * types only become a level command, which BuildPresentationCommand assembles with Command and
 * WriteSlots.
 */
using LevelData;
using Morrowen.Utils.Runtime;
using static CombatMaths;
using OrderSource = HeroSquad.OrderRequestSource;

public sealed partial class LevelTrigger
{
    /// <summary>
    /// The position is the corner with the highest y, so half the height is subtracted: position
    /// (10, 20) with size (4, 6) gives (12, 17).
    /// </summary>
    private Vec2 AreaCenter =>
        new(_triggerSetup.position.x + _triggerSetup.size.x * 0.5f, _triggerSetup.position.y - _triggerSetup.size.y * 0.5f);
    /// <summary>
    /// Looked up on each use. It may be null, in which case the message box and tutorial effects do
    /// nothing.
    /// </summary>
    private PlayerGo? HeroPlayer => Registry.GetPlayer(TeamId.HeroesA);

    public void ExecuteEffect(TriggerEffect effect)
    {
        // There is no entry for an effect that isn't in this trigger's setup, nor for any effect
        // after ClearOnCompletion. The effect then runs with no character targets.
        var targets = _targetsWithEffect.GetValueOrDefault(effect) ?? [];
        LevelTriggerLogger.LogTriggerEvent(effect, _triggerSetup.Name, _triggerSetup.CleanId, _triggerSetup.rectanglePosition, targets);
        Log.LevelTrigger.Log($"Executing level trigger '{_triggerSetup.Id}', type '{effect.EffectType}'");
        var tag = effect.TargetTag ?? "";
        switch (effect.EffectType)
        {
            case EffectType.SetMode or EffectType.Activate or EffectType.SetPriorityType or EffectType.SetIsInvulnerable:
                // The targets were collected when the trigger was created, so some may have died
                // or been destroyed since. They are filtered at this point, when the effect really
                // runs, which can be long after that.
                foreach (var target in targets.Where(static target => Exists(target) && !target.IsDead()))
                    ApplyToCharacter(effect, target);
                break;
            case EffectType.LockCamera
            or EffectType.UnlockCamera
            or EffectType.SetCameraLeadingDistOffset
            or EffectType.ResetCameraLeadingDistOffset
            or EffectType.SetZoomValue
            or EffectType.HoldPosition
            or EffectType.CancelHoldPosition:
                foreach (var player in Registry.AllPlayers)
                    ApplyToPlayer(effect, player);
                break;
            case EffectType.TriggerCondition:
                // Null tags become empty strings here and in IsConditionMet, so the two sides
                // still match. The signal stays in the set, so a condition that is checked only
                // later still sees it.
                _remotelyTriggeredConditions.Add(tag);
                break;
            case EffectType.CompleteLevel:
                EndGame(effect, "Level trigger (DEPRECATED!)");
                break;
            case EffectType.EndLevel:
                // Unlike CompleteLevel, which stops after EndGame, this type also starts the end
                // sequence.
                EndGame(effect, "Level trigger");
                GameMode.StartEndLevelSequence(
                    EnumTools.Parse(effect.Parameter, GameModeBase.EndLevelSequenceVariation.Victory),
                    true,
                    TeamId.None,
                    TeamId.None
                );
                break;
            case EffectType.KillAllWithTag:
                // Looks the tag up now instead of using the stored targets, so characters that
                // spawned after the trigger was created die too. The copy keeps the loop valid if
                // a death changes the registry's collection.
                foreach (var character in Registry.GetCharactersWithTag(tag).ToList())
                    character.DieOnServer(null, TeamId.None, "Killed by level trigger", effect.AllowDeathEvolutionAndPowers);
                break;
            case EffectType.RaiseFlag:
                _levelGo.LevelVariables.RaiseFlag(effect.Variable);
                break;
            case EffectType.LowerFlag:
                _levelGo.LevelVariables.LowerFlag(effect.Variable);
                break;
            case EffectType.StartEffect or EffectType.StopEffect:
                _levelGo.SetStateOfVfxWithTag(tag, effect.EffectType == EffectType.StartEffect);
                break;
            case EffectType.SetEncounterCompleted:
                _levelGo.ActivateNextEncounter();
                break;
            case EffectType.ChainTeleport:
                // Only modes with chained maps can do this. Other modes log an error and the
                // trigger carries on with its next effect.
                if (GameMode is IChainedMapMode chain)
                    chain.ActivateNextChainedMap();
                else
                    Log.LevelTrigger.Error("ChainTeleport was used in non GameModeEndlessRunner game mode");
                break;
            case EffectType.ShowMsgBox:
                HeroPlayer?.ShowTutorialMsgBox(effect.Id ?? "", effect.MsgBox ?? new MsgBox());
                break;
            case EffectType.CloseMsgBox:
                HeroPlayer?.CloseTutorialMsgBox(effect.Id ?? "");
                break;
            // A range over the enum's numeric values: a new effect type numbered between these two
            // is sent to the hero player as a tutorial effect unless an earlier case takes it.
            case >= EffectType.TutorialDisableUi and <= EffectType.TutorialForcedHeroAbility:
                HeroPlayer?.AddTutorialEffect(effect);
                break;
            case EffectType.StartStagedFight:
                GameMode.TriggerStagedFight(effect.Variable);
                break;
            case EffectType.NextStageInStagedFight:
                GameMode.TriggerNextStageInStagedFight(effect.Variable);
                break;
            case EffectType.PlayMiniCut:
                GameMode.MiniCuts.PlayMiniCut(effect.Parameter, TeamId.Everyone);
                break;
            case EffectType.HeroesInCombat:
                _levelGo.CombatStateFromLevelTrigger = IsTrue(effect.Parameter);
                break;
            case EffectType.Onboarding:
                // An id of 0 means that the effect names no step. A missing Init instance or
                // onboarding object also skips the call.
                if (effect.OnboardingTriggerId != 0)
                    Init.Instance?.Onboarding?.OnGenericStepCompleted(effect.OnboardingTriggerId);
                break;
            case EffectType.DeactivateSwitchableCollision:
                // An empty tag leaves the switch before the level is changed or a command is sent.
                if (tag == "")
                    break;
                _levelGo.DeactivateSwitchableCollision(tag);
                // The server has changed its own level above; the command carries the same tag so
                // that receivers can do likewise.
                _levelGo.BuildCommand(LevelGo.CmdDeactivateSwitchableCollision).WriteString(tag).Send();
                break;
            default:
                // Types without a case above change nothing on the server here. One that
                // BuildPresentationCommand doesn't know either throws, so a new effect type needs
                // an arm in one of the two switches.
                BuildPresentationCommand(effect).Send();
                break;
        }
    }

    private void ApplyToCharacter(TriggerEffect effect, CharacterGo target)
    {
        switch (effect.EffectType)
        {
            case EffectType.SetMode:
                var reason = $"Trigger {_triggerSetup.Id} activated";
                target.SetDefaultBrainFromAiMode(EnumTools.Parse(effect.Parameter, AiMode.Seek), reason);
                target.ActivateDefaultBrain(reason, false);
                break;
            // With no default case, a target that is already active matches nothing and is left as
            // it is.
            case EffectType.Activate when !target.IsActive():
                target.ActivateDeactivatedTileActiveBooleanFlag();
                target.Activate("LevelTrigger " + _triggerSetup.Id);
                break;
            case EffectType.SetPriorityType:
                target.SetTargetingPriority(
                    CharacterGo.PriorityChanger.LevelTriggers,
                    EnumTools.Parse(effect.Parameter, CharacterDef.PriorityType.Normal)
                );
                break;
            case EffectType.SetIsInvulnerable:
                target.SetInvulnerable(IsTrue(effect.Parameter));
                break;
        }
    }

    private void ApplyToPlayer(TriggerEffect effect, PlayerGo player)
    {
        // Read for every effect type, so each player must have a camera operator by the time a
        // camera or hold effect runs; otherwise this throws.
        var camera = player.CameraOperator!.ServerSideExternalCameraControllerState;
        var direction = GameMode.GetTeamDirectionVector(player.Team);
        // The setting disables the timeout and the squad calls take a flag that enables it, hence
        // the negation.
        var timeout = !effect.DisableSquadOrderTimeout;
        switch (effect.EffectType)
        {
            case EffectType.LockCamera:
                camera.LockCamera(AreaCenter);
                // The camera is locked in either case. The squad gets its order to hold the area's
                // center only if the setup doesn't say that the position is set elsewhere.
                if (!effect.HoldPosSetExternally)
                    player.Squad.HoldSquadPosition(OrderSource.LevelTriggerCameraLock, AreaCenter, Vec2.Zero, direction, timeout);
                break;
            case EffectType.UnlockCamera:
                // Uses the same order source as LockCamera. HoldPosition and CancelHoldPosition
                // share another one, so each cancelling effect names the kind of order that its
                // counterpart gave.
                player.Squad.CancelOrder(OrderSource.LevelTriggerCameraLock);
                camera.UnlockCamera();
                break;
            case EffectType.SetCameraLeadingDistOffset:
                camera.SetLeadingDist(effect.CameraOffset);
                break;
            case EffectType.ResetCameraLeadingDistOffset:
                camera.SetLeadingDist(0);
                break;
            case EffectType.SetZoomValue:
                camera.SetZoom(effect.TargetZoomValue, effect.TimeToZoom);
                break;
            case EffectType.HoldPosition when effect.SquadBehaviour == SquadBehaviour.Guard:
                player.Squad.HoldSquadPosition(OrderSource.LevelTriggerHoldPosition, AreaCenter, Vec2.Zero, direction, timeout);
                break;
            case EffectType.HoldPosition when effect.SquadBehaviour == SquadBehaviour.Defend:
                player.Squad.DefendPosition(OrderSource.LevelTriggerHoldPosition, AreaCenter, Vec2.Zero, direction, timeout);
                break;
            case EffectType.CancelHoldPosition:
                player.Squad.CancelOrder(OrderSource.LevelTriggerHoldPosition);
                break;
            default:
                // Every other type that ExecuteEffect passes on has a case, so only a HoldPosition
                // with a behaviour other than Guard or Defend gets here. That is why the exception
                // reports SquadBehaviour.
                throw new ArgumentOutOfRangeException(nameof(effect), effect.SquadBehaviour, "A position is held with Guard or Defend");
        }
    }

    private void EndGame(TriggerEffect effect, string reason)
    {
        // An effect without a crew counts for the heroes' team. Otherwise the crew is converted to
        // its player team, and EndGame receives the mask of that team's own side.
        var team = effect.Crew == AiCrew.None ? TeamId.HeroesA : GameMode.ConvertCrewToPlayerTeam(effect.Crew);
        GameMode.EndGame(GameMode.GetTeamMaskFromFilter(team, TargetTeam.SameTeam), reason, false, GameOverProperties.ReasonType.Completed);
    }

    /// <summary>
    /// Returns a command that is not sent yet. The order and types of the writes are the message's
    /// format, so a change here must be matched where the command is read. Strings passed to
    /// Command come first, then the values chained after it.
    /// </summary>
    private Network.CommandBuilder BuildPresentationCommand(TriggerEffect e) =>
        e.EffectType switch
        {
            EffectType.Title => Command(LevelGo.CmdDisplayTitle, e.Text)
                .WriteFloat(e.FontSize)
                .WriteString(e.FontColor ?? "")
                .WriteFloat(e.DisplayTime)
                .WriteInt((int)e.TransitionIn)
                .WriteFloat(e.TransitionInTime)
                .WriteInt((int)e.TransitionOut)
                .WriteFloat(e.TransitionOutTime),
            EffectType.SetFade => Command(LevelGo.CmdSetFadeOverlayValue).WriteFloat(e.FadeValue).WriteFloat(e.FadeTime),
            EffectType.TriggerVfx => Command(LevelGo.CmdTriggerVfx, e.Parameter, e.TargetTag),
            EffectType.TriggerVfxOnCharacters => Command(LevelGo.CmdTriggerVfxOnCharacters, e.Parameter, e.TargetTag)
                .WriteBool(e.AttachToCharacter),
            EffectType.StartSkeletonAnim => WriteSlots(
                Command(LevelGo.CmdStartSkeletonAnim, e.Parameter, e.Id, e.AnimPrefix).WriteFloat(e.DisplayTime),
                e.AnimSlots
            ),
            EffectType.StopSkeletonAnim => Command(LevelGo.CmdStopSkeletonAnim, e.Id),
            EffectType.UpdateSkeletonAnim => WriteSlots(Command(LevelGo.CmdUpdateSkeletonAnim, e.Id, e.Parameter), e.AnimSlots),
            EffectType.DisplaySpeechBubble => Command(LevelGo.CmdDisplaySpeechBubble, e.SpeechBubbleText)
                .WriteFloat(e.SpeechBubbleDuration)
                .WriteInt(e.SpeechBubbleSpeakerIndex)
                .WriteUInt((uint)e.SpeechBubbleCharacterId),
            EffectType.SetUiElementActive => Command(LevelGo.CmdSetUiElementActive)
                .WriteUInt((uint)e.UiElementToActivate)
                .WriteBool(e.UiElementIsActive),
            _ => throw new ArgumentOutOfRangeException(nameof(e), e.EffectType, null),
        };

    /// <summary>Begins a level command with its leading strings. Trigger JSON may hold null for any of them.</summary>
    private Network.CommandBuilder Command(int cmd, params ReadOnlySpan<string?> texts)
    {
        var command = _levelGo.BuildCommand(cmd);
        // A null is written as an empty string instead of being left out, so the number of strings
        // stays fixed for each command and later values keep their place.
        foreach (var text in texts)
            command.WriteString(text ?? "");
        return command;
    }

    private static Network.CommandBuilder WriteSlots(Network.CommandBuilder command, Dictionary<string, string>? slots)
    {
        // The count goes first so that a reader knows how many pairs follow: two slots give 2,
        // slot, value, slot, value. A null dictionary gives just 0.
        command.WriteInt(slots?.Count ?? 0);
        foreach (var (slot, value) in slots ?? [])
            command.WriteString(slot).WriteString(value ?? "");
        return command;
    }

    /// <summary>
    /// Accepts "true" in any letter case. Null, empty text and anything else, such as "1", count as
    /// false.
    /// </summary>
    private static bool IsTrue(string? text) => bool.TryParse(text, out var value) && value;
}
