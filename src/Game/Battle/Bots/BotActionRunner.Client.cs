/*
 * Plays a bot's action on a client through the player's input handlers, keeping the spell card
 * slots in step. StartClientDrag, MoveClientDrag and then either ExecuteClientBotAction or
 * CancelClientDrag form one drag, driven by the runner's Update and Tick. They share the running
 * action and hero, which must stay set until the drag has ended.
 */
using Morrowen.Utils.Runtime.Extensions;

namespace Bots;

// On a client the bot calls the handlers that a finger calls, and moves the cards of the HUD as a finger would.
public sealed partial class BotActionRunner
{
    private ClientLevelScene Scene => _player.ClientLevelScene!;

    /// <summary>
    /// MayGoOn asks this on each Tick, so switching auto-play off in mid-drag cancels the drag,
    /// unless the arena flag still allows it.
    /// </summary>
    private bool ClientMayAct() => Scene.InteractionsEnabled() && (_player.CurrentAutoPlayEnabled || _player.ClientUseBotInArena);

    private SpellCardSlot SlotOf(BotAction action) => Scene.GetBottomLayoutDef.SpellCardSlots[action.SpellIndex];

    private LevelHeroPortrait? PortraitOf(BotAction action) =>
        Array.Find(
            Scene.GetBottomLayoutDef.LevelHeroPortraits,
            portrait => Exists(portrait.Hero) && portrait.Hero.SyncedObjectId == action.Hero
        );

    private Vec2 MapPointUnder(UiRect widget) => Scene.ScreenToRootPoint(widget.GetScreenAABox(Init.Instance.UICamera).Center);

    /// <summary>Returns where the drag starts, or null if there is nothing to drag.</summary>
    private Vec2? StartClientDrag()
    {
        if (DraggedSpell is { } spell)
        {
            var slot = SlotOf(_action);
            var cardPoint = MapPointUnder(slot.SelectableArea);
            _player.HandleSpellCardDragStart(spell, cardPoint, slot.CostMet);
            slot.StartPlacing();
            return cardPoint;
        }
        // Without a start point no path is laid, but the timer runs on. The portrait is looked up
        // again on release, and if it is still missing nothing happens.
        if (!Exists(_hero) || PortraitOf(_action) is not { } portrait)
            return null;
        var portraitPoint = MapPointUnder(portrait.Object.Rect);
        _player.HandlePortraitDragStart(_hero, 0, portraitPoint, _hero.CanTriggerSpecialAbilityNow());
        return portraitPoint;
    }

    private void MoveClientDrag(Vec2 position)
    {
        if (DraggedSpell is { } spell)
            _player.HandleSpellCardDragMove(spell, position, 1, SlotOf(_action).CostMet, true);
        else if (Exists(_hero))
            _player.HandlePortraitDragMove(_hero, position, true, _hero.CanTriggerSpecialAbilityNow(), true);
    }

    private void ExecuteClientBotAction(BotAction action, bool instantaneous)
    {
        // Reads the parameter and not _action, because an instantaneous action never enters the
        // run state and _action is then None.
        if (action.Action == BotAction.ActionType.CastSpell)
        {
            // Whether the spell can be cast is asked again at release, since that may have changed
            // during the drag. The handler's answer tells the slot how the placing ended.
            if (_player.GetAssignedSpell(action.SpellIndex) is { } spell)
                SlotOf(action)
                    .EndPlacing(
                        _player.HandleSpellCardDragEnd(
                            spell,
                            action.SpellIndex,
                            action.GetTargetPosition(),
                            _player.CanCastSpell(spell.Def)
                        )
                    );
        }
        else if (PortraitOf(action)?.Hero is { } hero)
        {
            // A click passes on the whole aim result, while a drag passes only a position.
            if (instantaneous)
                _player.HandlePortraitClick(hero, action.AimResult);
            else
                _player.HandlePortraitDragEnd(hero, action.GetTargetPosition(), true);
        }
    }

    private void CancelClientDrag()
    {
        // Before the first Update no handler has been told of a drag, so there is nothing to undo.
        if (!_dragStarted)
            return;
        if (DraggedSpell is { } spell)
        {
            _player.HandleSpellCardDragEnd(spell, _action.SpellIndex, _action.GetTargetPosition(), false);
            SlotOf(_action).EndPlacing(false);
        }
        else if (Exists(_hero))
            _player.HandlePortraitDragEnd(_hero, _action.GetTargetPosition(), false);
        else
            _player.CancelSpecialAbilityInteraction();
    }
}
