/*
 * Carries out a bot's action on the server by building command messages and feeding them to the
 * player's own command handler. A drag becomes a start command, a move for each path point, an end
 * and finally the use command; an instantaneous action needs only the last. All of them pass
 * through the overload of ExecuteServerBotAction that takes a builder, which decodes the message
 * and then releases it.
 */
using Network;

namespace Bots;

// On the server a bot builds the commands that a client would send and hands them straight to its player.
public sealed partial class BotActionRunner
{
    /// <summary>How far into the camera's view, from the player's own edge, a drag starts.</summary>
    private const float DragStartDepth = 0.2f;

    private Vec2 GetServerDragStartPos()
    {
        var view = _player.CameraRectForAutoPlay;
        // With a view from y = 0 to 10 the drag starts at y = 2, or at y = 8 when the world is
        // mirrored for this team, as its own edge is then the upper one.
        return new Vec2(Rng.Range(view.xMin, view.xMax), view.yMin + view.height * (_spoofMirror ? 1 - DragStartDepth : DragStartDepth));
    }

    private Vec2 StartServerDrag()
    {
        var start = GetServerDragStartPos();
        if (DraggedSpell is { } spell)
            ExecuteServerBotAction(_player.GetSpellDragStartCmd(spell, _player.CanCastSpell(spell.Def), start, _spoofMirror));
        else if (Exists(_hero))
            ExecuteServerBotAction(_player.GetPortraitDragStartCmd(_hero, start, _hero.CanTriggerSpecialAbilityNow()));
        return start;
    }

    private void MoveServerDrag(Vec2 position)
    {
        if (DraggedSpell is { } spell)
            ExecuteServerBotAction(_player.GetSpellDragMoveCmd(position, _player.CanCastSpell(spell.Def), true));
        else if (Exists(_hero))
            ExecuteServerBotAction(_player.GetPortraitDragMoveCmd(position, true, _hero.CanTriggerSpecialAbilityNow(), true));
    }

    private void ExecuteServerBotAction(BotAction action, bool instantaneous)
    {
        if (action.Action == BotAction.ActionType.CastSpell)
        {
            // Closes the drag before the card is looked up, so it ends even if the spell is gone
            // or its use command can't be built.
            if (!instantaneous)
                ExecuteServerBotAction(_player.GetSpellDragEndCmd());
            if (
                _player.GetAssignedSpell(action.SpellIndex) is { } spell
                && _player.GetSpellUseCmd(
                    spell,
                    action.SpellIndex,
                    action.GetTargetPosition(),
                    action.TargetCharacter,
                    default,
                    false,
                    out var cast
                )
            )
                ExecuteServerBotAction(cast);
            return;
        }
        // For a drag, MayGoOn has checked the hero earlier in the same Tick. An instantaneous
        // action arrives without that check.
        if (FindHero(action) is not { } hero || !_player.CanUseSpecial(hero))
            return;
        if (!instantaneous)
            ExecuteServerBotAction(_player.GetPortraitDragEndCmd());
        // Both branches fill the same variable, and it is used only when the call returned true.
        if (
            instantaneous
                ? _player.GetPortraitClickCmd(hero, action.AimResult, out var use)
                : _player.GetSpecialAbilityUseCmd(hero, action.GetTargetPosition(), out use)
        )
            ExecuteServerBotAction(use!);
    }

    /// <summary>Reads the command back and runs it. Nothing is sent.</summary>
    private void ExecuteServerBotAction(CommandBuilder builder)
    {
        try
        {
            var reader = new TypedBinaryReader(builder.ArraySegment, _player.MirrorHeight);
            // Arguments are evaluated from left to right, so ReadCommandId has consumed the header
            // by the time OnCommand gets the reader, which then stands at the command's own data.
            _player.OnCommand(ReadCommandId(reader), reader, 0);
        }
        finally
        {
            // Runs even if decoding or the command throws, so the builder is given back in either
            // case.
            builder.Cancel();
        }
    }

    private static int ReadCommandId(TypedBinaryReader reader)
    {
        // Commands come with or without a network time, and each kind has its own header. The
        // matching type must unpack it, or the reader would stop at the wrong place.
        switch (reader.ReadUInt())
        {
            case ProjConnectionConfig.ObjCmdRPC:
                var call = new ObjCmdCall();
                call.Unpack(reader);
                return call.cmdId;
            case ProjConnectionConfig.ObjCmdRPCWithTimestamp:
                var timed = new ObjCmdCallWithNetworkTime();
                timed.Unpack(reader);
                return timed.cmdId;
            case var kind:
                throw new InvalidOperationException($"unexpected cmd {kind}");
        }
    }
}
