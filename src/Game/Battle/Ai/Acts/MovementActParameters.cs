/*
 * Carries the orders for one walk to the act that performs it, and on to clients. A factory method
 * fills the fields that its mode needs, and on the server MovementAct chooses the target by that
 * mode. Pack and Unpack send a shorter form whose layout depends on the mode, so the two have to
 * change together.
 */
using Network;

/// <summary>Where a <see cref="MovementAct"/> goes.</summary>
public sealed class MovementActParameters() : ActParameters(Type.Movement)
{
    /// <summary>
    /// The value travels as a byte, and both Pack and Unpack take PathAndTarget as the highest: a
    /// mode numbered 5 would be refused until both bounds are raised.
    /// </summary>
    public enum Mode : byte
    {
        None = 0,
        Position = 1,
        Character = 2,
        CharacterFormationTarget = 3,
        PathAndTarget = 4,
    }

    public Vec2 position;
    public CharacterGo? character;
    public Mode mode;

    /// <summary>Never sent to clients.</summary>
    public CharacterGo.Path? path;

    /// <summary>Replaces the ordinary move pose.</summary>
    public CharacterGo.AnimationId? moveAnimId;

    /// <summary>Above 0: this multiple of the base walk speed, whatever side effects and the formation ask for.</summary>
    public float moveSpeedMultiplier;

    public static MovementActParameters Position(Vec2 pos) => new() { mode = Mode.Position, position = pos };

    public static MovementActParameters Character(CharacterGo c) => new() { mode = Mode.Character, character = c };

    public static MovementActParameters FormationTarget(Vec2 pos) => new() { mode = Mode.CharacterFormationTarget, position = pos };

    public static MovementActParameters PathAndTarget(CharacterGo.Path precalculatedPath, CharacterGo? target) =>
        new()
        {
            mode = Mode.PathAndTarget,
            path = precalculatedPath,
            character = target,
        };

    public override void Pack(TypedBinaryWriter w)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan((byte)mode, (byte)Mode.PathAndTarget, nameof(mode));
        w.WriteByte((byte)mode, true);
        // A formation move sends no position, so the reader sets zero. A null or destroyed
        // character still sends an id, which keeps the fields after it in place.
        if (mode == Mode.Position)
            w.WriteVector2(position);
        else if (mode is Mode.Character or Mode.PathAndTarget)
            w.WriteSyncedObjectId(Exists(character) ? character.SyncedObjectId : SyncedObjectId.Invalid);
        w.WriteString(moveAnimId?.ToString() ?? "");
        w.WriteFloat(moveSpeedMultiplier);
    }

    public override void Unpack(TypedBinaryReader r, NetworkBehaviour resolver)
    {
        mode = (Mode)r.ReadByte();
        if (mode > Mode.PathAndTarget)
            throw new UnexpectedNetworkStreamStateException($"Unknown movement mode {mode}");
        position = mode == Mode.Position ? r.ReadVector2AbsPos() : Vec2.Zero;
        character = mode is Mode.Character or Mode.PathAndTarget
            ? resolver.FindSyncedObjectWithId<CharacterGo>(r.ReadSyncedObjectId())
            : null;
        // Null was packed as an empty string and becomes null again here.
        moveAnimId = r.ReadString() is { Length: > 0 } animation ? new CharacterGo.AnimationId(animation) : null;
        moveSpeedMultiplier = r.ReadFloat();
    }
}
