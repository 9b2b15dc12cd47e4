/*
 * Collects a command's payload through chained writes and then reports to a callback whether to
 * send or drop it. The bytes are written by the base TypedBinaryWriter; each method here forwards
 * to it and returns the builder, so that a call can read WriteInt(3).WriteBool(true).Send(). The
 * builder itself transmits nothing: Send and Cancel only invoke the callback, which has to be set
 * by then.
 */
using Google.Protobuf;

namespace Network;

/// <summary>
/// A call of a numbered command under construction. The caller adds the payload and calls <see cref="Send"/> or <see cref="Cancel"/> once.
/// </summary>
public class CommandBuilder(Action<bool>? onDone) : TypedBinaryWriter(0)
{
    /// <summary>
    /// Not cleared after use, so a second Send or Cancel would invoke it again; without a callback
    /// both do nothing.
    /// </summary>
    private Action<bool>? _onDone = onDone;

    /// <summary>Called with true to send and with false to drop what was written.</summary>
    public void SetOnDone(Action<bool> onDone) => _onDone = onDone;

    public void Send() => _onDone?.Invoke(true);

    public void Cancel() => _onDone?.Invoke(false);

    // The writer's own operations, in a form that can be chained up to the sending.

    public new CommandBuilder WriteString(string v)
    {
        // The explicit base is essential, as a plain WriteString would call this method again
        // without end. These methods hide the writer's and don't override them: through a
        // TypedBinaryWriter reference the base version runs, and the chain can't go on to Send.
        base.WriteString(v);
        return this;
    }

    public new CommandBuilder WriteInt(int v)
    {
        base.WriteInt(v);
        return this;
    }

    public new CommandBuilder WriteUInt(uint v)
    {
        base.WriteUInt(v);
        return this;
    }

    /// <summary>
    /// The argument's type picks the overload: WriteUInt(5) comes here, WriteUInt(5u) goes to the
    /// one above.
    /// </summary>
    public new CommandBuilder WriteUInt(int v)
    {
        base.WriteUInt(v);
        return this;
    }

    public new CommandBuilder WriteULong(ulong v)
    {
        base.WriteULong(v);
        return this;
    }

    public new CommandBuilder WriteLong(long v)
    {
        base.WriteLong(v);
        return this;
    }

    public new CommandBuilder WriteVector2(Vec2 v)
    {
        base.WriteVector2(v);
        return this;
    }

    public new CommandBuilder WriteVector2AbsPos(Vec2 v)
    {
        base.WriteVector2AbsPos(v);
        return this;
    }

    public new CommandBuilder WriteVector2RelPos(Vec2 v)
    {
        base.WriteVector2RelPos(v);
        return this;
    }

    public new CommandBuilder WriteRect(Rect v)
    {
        base.WriteRect(v);
        return this;
    }

    public new CommandBuilder WriteFloat(float v)
    {
        base.WriteFloat(v);
        return this;
    }

    /// <summary>
    /// Has no "new" because the base method takes a second argument, fixed to true here; with a
    /// single parameter this is an overload and hides nothing.
    /// </summary>
    public CommandBuilder WriteByte(byte v)
    {
        base.WriteByte(v, true);
        return this;
    }

    public new CommandBuilder WriteBool(bool v)
    {
        base.WriteBool(v);
        return this;
    }

    public new CommandBuilder WriteChars(char[] v, int index, int count)
    {
        base.WriteChars(v, index, count);
        return this;
    }

    public new CommandBuilder WriteRawBytes(byte[] v)
    {
        base.WriteRawBytes(v);
        return this;
    }

    public new CommandBuilder WriteRawBytes(byte[] v, int index, int count)
    {
        // Index and count are passed on as given, without a range check here.
        base.WriteRawBytes(v, index, count);
        return this;
    }

    public new CommandBuilder WriteBytes(byte[] v)
    {
        base.WriteBytes(v);
        return this;
    }

    public new CommandBuilder WriteBytes(byte[] v, int index, int count)
    {
        base.WriteBytes(v, index, count);
        return this;
    }

    public new CommandBuilder WriteSyncedObjectId(SyncedObjectId v)
    {
        base.WriteSyncedObjectId(v);
        return this;
    }

    public new CommandBuilder WriteDebugTag(uint tag)
    {
        base.WriteDebugTag(tag);
        return this;
    }

    public new CommandBuilder WriteProtoObject(IMessage message)
    {
        base.WriteProtoObject(message);
        return this;
    }

    /// <summary>
    /// Null is allowed and handed to the base writer like any other value.
    /// </summary>
    public new CommandBuilder WriteObject(TypedBinary.TypedSerialized? v)
    {
        base.WriteObject(v);
        return this;
    }
}
