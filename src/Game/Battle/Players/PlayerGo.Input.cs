/*
 * Turns map taps and drags into local effects and commands to the server. A drag runs through
 * start, move and end: the local preview follows every call, while reports for other clients go
 * out at the start, at intervals during moves and at the end, and only with a remote server. A
 * successful end also sends the ability or the cast. _selectionEffectSet holds the characters
 * marked by the spell preview, and SendCast takes its target from there, so it must survive until
 * the command is built. Drag and cast positions are mirrored before they are sent.
 */
using CharacterAssets;
using Proto;

// What the HUD and the client's bot call while a portrait or a card is dragged. Positions are in the client's frame.
public sealed partial class PlayerGo
{
    public enum DragState
    {
        Normal = 0,
        InvalidTargetingOrCost = 1,
        InvalidPos = 2,
    }

    public static readonly IReadOnlyDictionary<DragState, Color> DragColors = new Dictionary<DragState, Color>
    {
        [DragState.Normal] = new(0.78f, 0.99f, 0.28f, 1),
        [DragState.InvalidTargetingOrCost] = new(0.5f, 0.5f, 0.5f, 1),
        [DragState.InvalidPos] = new(0.99f, 0.28f, 0.28f, 1),
    };

    /// <summary>
    /// Limits move reports to about five a second for each kind of drag.
    /// </summary>
    private const float DragReportInterval = 0.2f;
    private const float AttackOrderPickRadius = 100;
    /// <summary>
    /// Keeps only the low thirteen bits of the opponent mask when a tap looks for a target.
    /// </summary>
    private const CombatMaths.TeamId CharacterTeams = (CombatMaths.TeamId)0x1FFF;

    /// <summary>
    /// The characters that show the target effect now. It mirrors the last list given to
    /// SetTargetedCharacters, so an effect is started and cleared once per change and not on every
    /// move.
    /// </summary>
    private readonly List<CharacterGo> _selectionEffectSet = [];
    /// <summary>
    /// Reused between moves to avoid a new list each time. It is not readonly because the target
    /// search takes it by reference.
    /// </summary>
    private List<CharacterGo> _previewTargets = [];
    /// <summary>
    /// Counts down below zero; a move report may go out once it is no longer positive.
    /// </summary>
    private float _syncDragSpellSendCmdTimeout;
    private float _syncDragAbilitySendCmdTimeout;

    private DevOptions? DevOptions => ClientLevelScene is null ? null : Init.Instance.Player.SaveGame.Dev;
    private bool DarkensNonTargets => DevOptions is { DarkenNonTargets: true };

    /// <summary>An embedded server has no other client to show the drags to.</summary>
    private bool ReportsDrags => ClientLevelScene is { IsRemoteServer: true };

    /// <summary>Only does something under the developer option that turns taps into attack orders.</summary>
    public void HandleMapClick(Vec2 mapPos)
    {
        AssertIsClient();
        // Raised before the checks, so every tap uses up an id, even one that gives no order. The
        // recall button draws from the same counter.
        _lastInteractionId++;
        if (DebugGlobals.DevContext != DebugGlobals.DevInteractionContext.PlayLevel || DevOptions is not { TargetEnemy: true })
            return;

        List<CharacterGo> nearest = [];
        CombatMaths.GetAllCharactersInAreaSorted(
            LevelScene.Registry.QueryAllCharactersWp(),
            mapPos,
            AttackOrderPickRadius,
            nearest,
            1,
            GameMode.GetOpponentTeamMask(Team) & CharacterTeams,
            true,
            true,
            SizeComponent.HitTest.HitArea
        );
        // With nobody in reach the list is empty and the current attack order stands.
        if (nearest is not [var target, ..])
            return;

        // A second tap on the current target withdraws the order.
        if (target == Squad.AttackOrderTarget)
        {
            Squad.ClearAttackOrderTarget(_lastInteractionId);
            BuildCommand(CmdCancelSquadAttack).WriteInt(_lastInteractionId).Send();
            return;
        }

        // The order takes effect locally before the server has it. Both carry the same interaction
        // id.
        Squad.SetAttackOrderTarget(target, _lastInteractionId);
        BuildCommand(CmdSquadAttack).WriteSyncedObjectId(target.SyncedObjectId).WriteInt(_lastInteractionId).Send();
    }

    public void HandlePortraitDragStart(CharacterGo hero, float capDist, Vec2 worldPos, bool costMet)
    {
        AssertIsClient();
        CreatePortraitDragEffect(hero, capDist, worldPos, costMet);
        if (!ReportsDrags)
            return;

        // The start is itself a report, so the first move report waits a full interval.
        _syncDragAbilitySendCmdTimeout = DragReportInterval;
        GetPortraitDragStartCmd(hero, MirrorAbsPos(worldPos), costMet).Send();
    }

    public void HandlePortraitDragMove(CharacterGo hero, Vec2 worldPos, bool validAim, bool costMet, bool isVisible)
    {
        AssertIsClient();
        MovePortraitDragEffect(hero, worldPos, validAim, costMet, isVisible);
        if (!ReportsDrags || _syncDragAbilitySendCmdTimeout > 0)
            return;

        _syncDragAbilitySendCmdTimeout = DragReportInterval;
        GetPortraitDragMoveCmd(MirrorAbsPos(worldPos), validAim, costMet, isVisible).Send();
    }

    public void HandlePortraitDragEnd(CharacterGo hero, Vec2 worldPos, bool success)
    {
        AssertIsClient();
        // The local preview ends whether or not the ability is used.
        CancelSpecialAbilityInteraction();
        // The ability is sent and counted only if a command could be built for this hero and
        // position.
        if (success && GetSpecialAbilityUseCmd(hero, worldPos, out var command))
        {
            SendSpecialAbility(hero, command);
            hero.Analytics.SpecialsUsed++;
        }

        // Sent whatever the timeout or the outcome, so that the end is not lost to the throttle.
        if (ReportsDrags)
            GetPortraitDragEndCmd().Send();
    }

    public void HandleSpellCardDragStart(NewSpellAsset spell, Vec2 worldPos, bool costMet)
    {
        // The preview starts hidden; a move with isVisible set reveals it.
        CreateSpellDraggingEffect(spell, worldPos, false, costMet, false);
        if (!ReportsDrags)
            return;

        _syncDragSpellSendCmdTimeout = DragReportInterval;
        GetSpellDragStartCmd(spell, costMet, MirrorAbsPos(worldPos), MirrorFlipY(false)).Send();
    }

    public void HandleSpellCardDragMove(NewSpellAsset spell, Vec2 worldPos, float spellNameAlpha, bool costMet, bool isVisible)
    {
        MoveSpellDraggingEffect(spell, worldPos, spellNameAlpha, false, costMet, isVisible);
        if (!ReportsDrags || _syncDragSpellSendCmdTimeout > 0)
            return;

        _syncDragSpellSendCmdTimeout = DragReportInterval;
        GetSpellDragMoveCmd(MirrorAbsPos(worldPos), costMet, isVisible).Send();
    }

    /// <summary>Returns whether the cast command was sent.</summary>
    public bool HandleSpellCardDragEnd(NewSpellAsset spell, int slotIndex, Vec2 worldPos, bool success)
    {
        // Must be worked out before the preview is destroyed, because a failed end clears the
        // marked targets. A spell that keeps its targets needs at least one of them, and the hero
        // pathfinder requirement must hold at the drop position.
        var casts =
            success && (!spell.Def.KeepTargets || _selectionEffectSet.Count > 0) && CheckSpellHeroPathfinderRequirement(spell, worldPos);
        var handlerId = DestroySpellDraggingEffect(spell, worldPos, casts);
        // The handler's id travels with the command; OnSpellMagicInstanceCreated later finds the
        // running effects by such an id.
        if (casts)
            SendCast(spell, slotIndex, worldPos, handlerId);
        if (ReportsDrags)
            GetSpellDragEndCmd().Send();
        return casts;
    }

    public void CleanupAfterGameplayContinue() => CancelSpellInteraction();

    public void SetTargetedCharacters(List<CharacterGo> targets)
    {
        if (DarkensNonTargets)
            DimAllBut(targets);

        // New targets are added first, then the ones no longer listed are removed. With A and B
        // marked and B and C passed in, C gains the effect, A loses it and B's is not restarted.
        foreach (var target in targets)
        {
            if (_selectionEffectSet.Contains(target))
                continue;

            target.SetTargetVfx();
            _selectionEffectSet.Add(target);
        }

        // Runs backwards so that RemoveAt does not shift members still to be visited.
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
        DebugOutputLogger.LogSpellCast(id.ToString(), GetSpellLevelFromInventory(id), SquadRowFromTop());
        // Clearing here empties the set, so the command below carries no target character. A spell
        // that keeps its targets leaves them marked and only lifts the dimming.
        if (!spell.Def.KeepTargets)
            ClearTargetedCharacters();
        else if (DarkensNonTargets)
            DimAllBut(null);

        GetSpellUseCmd(spell, slotIndex, MirrorAbsPos(worldPos), _selectionEffectSet.FirstOrDefault(), handlerId, true, out var command);
        command.Send();
        // ManaCharge subtracts this at once: with 7 mana, a spell costing 4 leaves 3 to spend
        // before the server answers. CountManaOnItsWay later rebuilds the sum from the unanswered
        // casts.
        _manaOnItsWay += spell.Def.ManaCost;
        if (ClientLevelScene is { } scene)
            scene.SpellsUsed[id] = scene.SpellsUsed.GetValueOrDefault(id) + 1;
        UserActivityTimer.OnAction();
    }

    /// <summary>A null list dims nothing.</summary>
    private void DimAllBut(List<CharacterGo>? targets)
    {
        foreach (var character in LevelScene.Registry.QueryAllCharacters().Iterate())
        {
            if (targets is null || targets.Contains(character))
                character.ClearNotTargeted();
            else
                character.SetNotTargeted();
        }
    }

    /// <summary>
    /// Uses unscaled time, so the report rate does not change with the game speed.
    /// </summary>
    private void UpdateDragReportTimeouts()
    {
        _syncDragSpellSendCmdTimeout -= Clock.UnscaledDelta;
        _syncDragAbilitySendCmdTimeout -= Clock.UnscaledDelta;
    }

    private static Color PreviewLabelColor(bool costMet) => costMet ? Color.White : DragColors[DragState.InvalidTargetingOrCost];
}
