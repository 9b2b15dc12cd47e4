using Brightoak.UI;
using CharacterAssets;
using Proto;
using Tutorial;

public sealed partial class BottomLayoutDef
{
    private const string SlowdownRequest = "UiUseSlowdown";

    private LevelHeroPortrait? _draggedPortrait;
    private NewSpellAsset? _draggedSpell;
    private int _dragFromSpellSlotIndex = -1;

    /// <summary>The press on a portrait has turned into a drag onto the map, so its release is not a tap.</summary>
    private bool _cancelButtonPress;

    public bool IsDraggingSpell => _dragFromSpellSlotIndex >= 0;
    public bool IsDraggingFromPortrait => _draggedPortrait is not null;

    private static DevOptions? DevOptions => Init.Instance.Player.SaveGame.Dev;

    public void OnOpenSettingsModal() => CancelDrags();

    public void CleanupAfterGameplayContinue() => CancelDrags();

    private void UpdateGameplayInteractions(PlayerGo player)
    {
        var pointer = Pointer.Position;
        if (Pointer.Pressed && !PointerModule.IgnoredPress)
            OnPress(player, pointer);

        // Without the focus, the release of a card is not a decision to cast it there.
        if (!App.HasFocus || !Pointer.Held && !Pointer.Released)
            CancelDrags();
        else if (_draggedPortrait?.Hero is { } hero)
            HandlePortraitInteractions(player, hero, pointer);
        else if (_draggedSpell is { } spell)
            HandleSpellInteractions(player, spell, pointer);
    }

    private void OnPress(PlayerGo player, Vec2 pointer)
    {
        CancelDrags();
        _cancelButtonPress = false;
        if (IsCovered(pointer))
            return;

        var world = _screenToRootPointConverter(pointer);
        if (IsScreenPointInMapArea(pointer))
        {
            if (_currentTutorialStep?.MapClickAllowed != false)
                player.HandleMapClick(world);
            if (DevOptions is { EnableDragHeroAbilities: true } && PortraitOfHeroAt(world) is { } picked)
                StartPortraitDrag(player, picked, world);
            return;
        }

        foreach (var portrait in _levelHeroPortraits)
        {
            if (!portrait.IsInUse() || !IsPressAccepted(pointer, portrait.Object.Rect))
                continue;
            if (CanAim(portrait.Hero))
            {
                StartPortraitDrag(player, portrait, world);
                return;
            }
            if (IsUncharged(portrait.Hero))
                portrait.Refuse();
        }

        for (var i = 0; i < _spellCardSlots.Length; i++)
        {
            var slot = _spellCardSlots[i];
            if (
                !slot.ActiveAndEnabled
                || !IsPressAccepted(pointer, slot.SelectableArea)
                || player.GetAssignedSpell(i) is not { } spell
                || !TutorialAllows(spell)
            )
                continue;

            _dragFromSpellSlotIndex = i;
            _draggedSpell = spell;
            OnDragStarted(player);
            player.HandleSpellCardDragStart(spell, world, slot.CostMet);
            slot.StartPlacing();
            return;
        }
    }

    /// <summary>The bar reads the pointer directly, so it has to check for itself whether a modal or a panel lies over it.</summary>
    private bool IsCovered(Vec2 pointer) => Ui.Hit(pointer) is { } hit && hit.Object.GetInParents<BottomLayoutDef>() != this;

    private bool IsPressAccepted(Vec2 pointer, UiRect area)
    {
        if (!IsScreenPointInArea(pointer, area))
            return false;
        if (_currentTutorialStep is not { SpellsAndHeroAbilitiesDisabled: true })
            return true;

        ZQFloatingTextManager.Instance?.ShowDisabledDuringTutorial();
        return false;
    }

    private bool CanAim(CharacterGo? hero) => Exists(hero) && hero.IsActiveAndNotDead() && TutorialAllows(hero) && IsTargetable(hero);

    private bool IsUncharged(CharacterGo? hero) =>
        Exists(hero)
        && hero.IsActiveAndNotDead()
        && hero.HasSpecialAbility()
        && TutorialAllows(hero)
        && !hero.CanTriggerSpecialAbilityNow();

    private static bool IsTargetable(CharacterGo hero) => hero.TargetableSpecialAbilityType != CharacterDef.TargetableType.None;

    private LevelHeroPortrait? PortraitOfHeroAt(Vec2 world) =>
        _levelHeroPortraits
            .Where(portrait => CanAim(portrait.Hero) && portrait.Hero!.SizeComponent.HitArea.ContainsPoint(world))
            .MinBy(portrait => portrait.Hero!.SizeComponent.HitArea.GetDistanceToRim(world));

    private void StartPortraitDrag(PlayerGo player, LevelHeroPortrait portrait, Vec2 world)
    {
        var hero = portrait.Hero!;
        _draggedPortrait = portrait;
        OnDragStarted(player);
        var reach =
            CombatMaths.GetAttackRangeFromCenter(hero, hero.SpecialAbility!) * CombatMaths.SLACK_RANGES[CombatMaths.SlackType.Entering];
        player.HandlePortraitDragStart(hero, reach, world, hero.CanTriggerSpecialAbilityNow());
    }

    private static void OnDragStarted(PlayerGo player)
    {
        player.CancelBotAction();
        if (DevOptions is { SlowTimeWhenCastingSpell: not 0 and var scale })
            GameTimeManager.Instance.SetTimeScale(SlowdownRequest, scale, 0.5f);
    }

    private void HandlePortraitInteractions(PlayerGo player, CharacterGo hero, Vec2 pointer)
    {
        if (!Exists(hero) || !hero.IsActiveAndNotDead())
        {
            CancelDrags();
            return;
        }

        var world = _screenToRootPointConverter(pointer);
        var inMap = IsScreenPointInMapArea(pointer);
        var areaId = player.LevelScene.GameMode.GetValidInteractionAreaId(player);
        var inValidArea = areaId < 0 || _levelUi?.InteractionAreas().Hit(pointer, CanvasCamera, areaId) != false;
        var isCharged = hero.CanTriggerSpecialAbilityNow();
        var forced = _currentTutorialStep as ForcedHeroAbility;
        if (Pointer.Released)
        {
            var success = inMap && isCharged && (inValidArea || hero.SpecialAbility!.AllowManualAimPositionInInvalidAreas());
            if (!isCharged)
                _draggedPortrait?.Refuse();
            if (forced is not null)
                success &= (world - forced.TargetCenter).Length <= forced.TargetRadius;
            var portrait = _draggedPortrait;
            EndPortraitDrag(player, hero, forced is { HasTarget: true } ? ForcedAim(player, forced) : world, success);
            if (success)
                ExplainUnusedPower(portrait, hero);
        }
        else if (forced is not { HasTarget: false })
        {
            player.HandlePortraitDragMove(hero, world, inValidArea, isCharged, inMap);
            _cancelButtonPress |= inMap;
        }
    }

    private static Vec2 ForcedAim(PlayerGo player, ForcedHeroAbility step)
    {
        var inCircle = CombatMaths.GetAllCharactersInArea(
            player.LevelScene,
            step.TargetCenter,
            step.TargetRadius,
            CombatMaths.TeamId.Everyone,
            true
        );
        foreach (var character in inCircle.Iterate())
        {
            if (character.TypeId == step.TargetHeroTypeId)
                return character.Position;
        }

        return step.TargetCenter;
    }

    private void HandleSpellInteractions(PlayerGo player, NewSpellAsset spell, Vec2 pointer)
    {
        var slot = _spellCardSlots[_dragFromSpellSlotIndex];
        if (player.GetAssignedSpell(_dragFromSpellSlotIndex) != spell || !slot.ActiveAndEnabled)
        {
            CancelDrags();
            return;
        }

        var world = _screenToRootPointConverter(pointer);
        var inMap = IsScreenPointInMapArea(pointer);
        if (!Pointer.Released)
        {
            _bottomPanel.ScreenToLocal(pointer, CanvasCamera, out var local);
            player.HandleSpellCardDragMove(spell, world, 1 - slot.DragMovePlacing(local), CanCastSpell(spell), inMap);
        }
        else if (_currentTutorialStep is ForcedSpell forced)
            EndSpellDrag(
                player,
                spell,
                forced.TargetCenter,
                inMap && TutorialAllows(spell) && (world - forced.TargetCenter).Length <= forced.TargetRadius
            );
        else
        {
            var lacksMana = !player.CanCastSpell(spell.Def) && TutorialAllows(spell);
            EndSpellDrag(player, spell, world, inMap && CanCastSpell(spell));
            if (!lacksMana)
                return;
            slot.Refuse();
            _mana.ShowLack(spell.Def.ManaCost);
        }
    }

    private void OnClickPortrait(LevelHeroPortrait portrait)
    {
        if (!_interactionsEnabled || _isObserver || _assignedPlayer is not { } player || portrait.Hero is not { } hero)
            return;
        if (!TutorialAllows(hero) || _currentTutorialStep is ForcedHeroAbility { HasTarget: true })
            return;

        if (hero.IsDead())
            player.HandlePortraitClickRevive(hero);
        else if (!_cancelButtonPress)
        {
            player.CancelBotAction();
            player.HandlePortraitClick(hero, AimResult.NoneResults);
            ExplainUnusedPower(portrait, hero);
        }
    }

    /// <summary>A power without a target keeps its charge.</summary>
    private static void ExplainUnusedPower(LevelHeroPortrait? portrait, CharacterGo hero)
    {
        if (!hero.CanTriggerSpecialAbilityNow())
            return;
        portrait?.Refuse();
        ZQFloatingTextManager.ShowToastText("nobody_in_reach", AppTexts.General("hud:nobody_in_reach"));
    }

    private void CancelDrags()
    {
        if (!Exists(_assignedPlayer))
            return;

        if (_draggedPortrait?.Hero is { } hero)
            EndPortraitDrag(_assignedPlayer, hero, Vec2.Zero, false);
        if (_draggedSpell is { } spell)
            EndSpellDrag(_assignedPlayer, spell, Vec2.Zero, false);
    }

    private void EndPortraitDrag(PlayerGo player, CharacterGo hero, Vec2 aim, bool success)
    {
        _draggedPortrait = null;
        EndSlowdown();
        player.HandlePortraitDragEnd(hero, aim, success);
    }

    private void EndSpellDrag(PlayerGo player, NewSpellAsset spell, Vec2 aim, bool success)
    {
        var slotIndex = _dragFromSpellSlotIndex;
        _dragFromSpellSlotIndex = -1;
        _draggedSpell = null;
        EndSlowdown();
        var wasCast = player.HandleSpellCardDragEnd(spell, slotIndex, aim, success);
        _spellCardSlots[slotIndex].EndPlacing(wasCast);
    }

    private static void EndSlowdown() => GameTimeManager.Instance.SetTimeScale(SlowdownRequest, 1, 0.25f);
}
