/*
 * Shows the local player's drags as effects and turns finished gestures into commands. A drag runs
 * through start, move and end: each call updates the preview, while the move reports to the server
 * are spaced by two countdowns that UpdateDragReportTimeouts has to lower every frame.
 * SetTargetedCharacters keeps a list of highlighted characters in step with the aim, and
 * HandleSpellCardDragEnd reads that list to decide whether a spell may be cast and at whom.
 * Positions in drag reports and spell casts go through MirrorAbsPos first; previews and local
 * checks use them unmirrored.
 */
using CharacterAssets;
using Proto;
using static PlayerGo;

/// <summary>Turns what the local player touches and drags into commands.</summary>
public sealed class TouchComponent(PlayerGo player) : PlayerComponentBase(player)
{
    /// <summary>
    /// Seconds between two move reports of a drag, so at most about five a second are sent, however
    /// often the finger moves.
    /// </summary>
    private const float DragReportInterval = 0.2f;
    private const float AttackOrderPickRadius = 100;
    /// <summary>
    /// ANDed with the opponents' mask in HandleMapClick, so that only teams in the lowest thirteen
    /// bits can be picked.
    /// </summary>
    private const CombatMaths.TeamId CharacterTeams = (CombatMaths.TeamId)0x1FFF;

    /// <summary>
    /// The characters that show the target effect now, oldest first. The first one becomes the
    /// target in the cast command, so the order matters.
    /// </summary>
    private readonly List<CharacterGo> _selectionEffectSet = [];
    /// <summary>
    /// Counts down in real seconds; a move report may go out once it is zero or less. Abilities
    /// have their own, so one kind of drag does not hold back the other.
    /// </summary>
    private float _syncDragSpellSendCmdTimeout;
    private float _syncDragAbilitySendCmdTimeout;

    public DevOptions? DevOptions => _player.ClientLevelScene is null ? null : Init.Instance.Player.SaveGame.Dev;
    private bool DarkensNonTargets => DevOptions is { DarkenNonTargets: true };

    /// <summary>An embedded server has no other client to show the drags to.</summary>
    private bool ReportsDrags => _player.ClientLevelScene is { IsRemoteServer: true };

    /// <summary>Only does something under the developer option that turns taps into attack orders.</summary>
    public void HandleMapClick(Vec2 mapPos)
    {
        _player.AssertIsClient();
        var interactionId = _player.Recall.NextInteractionId();
        if (DebugGlobals.DevContext != DebugGlobals.DevInteractionContext.PlayLevel || DevOptions is not { TargetEnemy: true })
            return;

        List<CharacterGo> nearest = [];
        CombatMaths.GetAllCharactersInAreaSorted(
            _player.LevelScene.Registry.QueryAllCharactersWp(),
            mapPos,
            AttackOrderPickRadius,
            nearest,
            1,
            _player.GameMode.GetOpponentTeamMask(_player.Team) & CharacterTeams,
            true,
            true,
            SizeComponent.HitTest.HitArea
        );
        // An empty result ends here, so a tap on open ground leaves the current attack order as it
        // is.
        if (nearest is not [var target, ..])
            return;

        // A second tap on the same target takes the order back, while a tap on another one
        // replaces it. The squad is changed at once, and the command carries the same interaction
        // id.
        if (target == _player.Squad.AttackOrderTarget)
        {
            _player.Squad.ClearAttackOrderTarget(interactionId);
            _player.BuildCommand(CmdCancelSquadAttack).WriteInt(interactionId).Send();
            return;
        }

        _player.Squad.SetAttackOrderTarget(target, interactionId);
        _player.BuildCommand(CmdSquadAttack).WriteSyncedObjectId(target.SyncedObjectId).WriteInt(interactionId).Send();
    }

    public void HandlePortraitDragStart(CharacterGo hero, float capDist, Vec2 worldPos, bool costMet)
    {
        _player.AssertIsClient();
        _player.AbilityPreview.CreatePortraitDragEffect(hero, capDist, worldPos, costMet);
        if (!ReportsDrags)
            return;

        // The start already reports a position, so the first move report waits a full interval.
        _syncDragAbilitySendCmdTimeout = DragReportInterval;
        _player.GetPortraitDragStartCmd(hero, _player.MirrorAbsPos(worldPos), costMet).Send();
    }

    public void HandlePortraitDragMove(CharacterGo hero, Vec2 worldPos, bool validAim, bool costMet, bool isVisible)
    {
        _player.AssertIsClient();
        _player.AbilityPreview.MovePortraitDragEffect(hero, worldPos, validAim, costMet, isVisible);
        // A skipped move is not stored: the next report carries the position of its own moment.
        if (!ReportsDrags || _syncDragAbilitySendCmdTimeout > 0)
            return;

        _syncDragAbilitySendCmdTimeout = DragReportInterval;
        _player.GetPortraitDragMoveCmd(_player.MirrorAbsPos(worldPos), validAim, costMet, isVisible).Send();
    }

    public void HandlePortraitDragEnd(CharacterGo hero, Vec2 worldPos, bool success)
    {
        _player.AssertIsClient();
        _player.CancelSpecialAbilityInteraction();
        // The command is non-null only when the call returns true; a failed drag does not even
        // build it.
        if (success && _player.GetSpecialAbilityUseCmd(hero, worldPos, out var command))
        {
            _player.HeroPowers.SendSpecialAbility(hero, command);
            hero.Analytics.SpecialsUsed++;
        }

        if (ReportsDrags)
            _player.GetPortraitDragEndCmd().Send();
    }

    public void HandleSpellCardDragStart(NewSpellAsset spell, Vec2 worldPos, bool costMet)
    {
        _player.SpellPreview.CreateSpellDraggingEffect(spell, worldPos, false, costMet, false);
        if (!ReportsDrags)
            return;

        _syncDragSpellSendCmdTimeout = DragReportInterval;
        _player.GetSpellDragStartCmd(spell, costMet, _player.MirrorAbsPos(worldPos), _player.MirrorFlipY(false)).Send();
    }

    public void HandleSpellCardDragMove(NewSpellAsset spell, Vec2 worldPos, float spellNameAlpha, bool costMet, bool isVisible)
    {
        _player.SpellPreview.MoveSpellDraggingEffect(spell, worldPos, spellNameAlpha, false, costMet, isVisible);
        if (!ReportsDrags || _syncDragSpellSendCmdTimeout > 0)
            return;

        _syncDragSpellSendCmdTimeout = DragReportInterval;
        _player.GetSpellDragMoveCmd(_player.MirrorAbsPos(worldPos), costMet, isVisible).Send();
    }

    /// <summary>Returns whether the cast command was sent.</summary>
    public bool HandleSpellCardDragEnd(NewSpellAsset spell, int slotIndex, Vec2 worldPos, bool success)
    {
        // A spell with KeepTargets also needs a highlighted character: dropped with an empty list,
        // it is not cast even if success is true.
        var casts =
            success
            && (!spell.Def.KeepTargets || _selectionEffectSet.Count > 0)
            && _player.CheckSpellHeroPathfinderRequirement(spell, worldPos);
        // Has to run before SendCast, because the id it returns travels in the cast command. It
        // also runs when nothing is cast, to end the preview.
        var handlerId = _player.DestroySpellDraggingEffect(spell, worldPos, casts);
        if (casts)
            SendCast(spell, slotIndex, worldPos, handlerId);
        if (ReportsDrags)
            _player.GetSpellDragEndCmd().Send();
        return casts;
    }

    public void CleanupAfterGameplayContinue() => _player.CancelSpellInteraction();

    /// <summary>
    /// Takes the complete list of current targets, not a change to it. With A and B highlighted and
    /// targets B and C, C is added, then A is removed, and the effect on B is not started again.
    /// </summary>
    public void SetTargetedCharacters(List<CharacterGo> targets)
    {
        if (DarkensNonTargets)
            DimAllBut(targets);

        foreach (var target in targets)
        {
            if (_selectionEffectSet.Contains(target))
                continue;

            target.SetTargetVfx();
            _selectionEffectSet.Add(target);
        }

        // Runs backwards, so that RemoveAt only shifts entries that have been checked already.
        for (var i = _selectionEffectSet.Count - 1; i >= 0; i--)
        {
            var member = _selectionEffectSet[i];
            if (targets.Contains(member))
                continue;

            member.ClearTargetVfx();
            _selectionEffectSet.RemoveAt(i);
        }
    }

    public void ClearTargetedCharacters()
    {
        if (DarkensNonTargets)
            DimAllBut(null);
        foreach (var member in _selectionEffectSet)
            member.ClearTargetVfx();
        _selectionEffectSet.Clear();
    }

    private void SendCast(NewSpellAsset spell, int slotIndex, Vec2 worldPos, SpellVfxHandlerInstanceId handlerId)
    {
        var id = spell.Def.Id;
        DebugOutputLogger.LogSpellCast(id.ToString(), _player.GetSpellLevelFromInventory(id), _player.HeroPowers.SquadRowFromTop());
        // Without KeepTargets the list is emptied here, so FirstOrDefault below gives null and the
        // command names no target. With it the highlights stay and only the dimming ends.
        if (!spell.Def.KeepTargets)
            ClearTargetedCharacters();
        else if (DarkensNonTargets)
            DimAllBut(null);

        _player.GetSpellUseCmd(
            spell,
            slotIndex,
            _player.MirrorAbsPos(worldPos),
            _selectionEffectSet.FirstOrDefault(),
            handlerId,
            true,
            out var command
        );
        command.Send();
        _player.Hand.AddCastOnItsWay(spell.Def);
        if (_player.ClientLevelScene is { } scene)
            scene.SpellsUsed[id] = scene.SpellsUsed.GetValueOrDefault(id) + 1;
        _player.UserActivityTimer.OnAction();
    }

    /// <summary>A null list dims nothing.</summary>
    private void DimAllBut(List<CharacterGo>? targets)
    {
        foreach (var character in _player.LevelScene.Registry.QueryAllCharacters().Iterate())
        {
            if (targets is null || targets.Contains(character))
                character.ClearNotTargeted();
            else
                character.SetNotTargeted();
        }
    }

    public void UpdateDragReportTimeouts()
    {
        // Unscaled time keeps the report rate the same at any game speed.
        _syncDragSpellSendCmdTimeout -= Clock.UnscaledDelta;
        _syncDragAbilitySendCmdTimeout -= Clock.UnscaledDelta;
    }

    public static Color PreviewLabelColor(bool costMet) => costMet ? Color.White : DragColors[DragState.InvalidTargetingOrCost];
}
