using Network;

/// <summary>What an ability, a spell or a power is aimed at: nothing, a character or a position.</summary>
public readonly struct AimResult(AimResult.ModeType mode, CharacterGo? character, Vec2 position, Vec2 direction, CatchArea customCatchArea)
{
    public enum ModeType
    {
        None = 0,
        Character = 1,
        Position = 2,
    }

    public static readonly AimResult NoneResults = default;

    public readonly ModeType Mode = mode;

    /// <summary>May have been destroyed since: check <see cref="IsValid"/> first.</summary>
    public readonly CharacterGo? Character = character;
    public readonly Vec2 Position = position;

    /// <summary>Not necessarily normalised.</summary>
    public readonly Vec2 Direction = direction;
    public readonly CatchArea CustomCatchArea = customCatchArea;

    /// <summary>Aims at a character. A missing or destroyed one gives the empty aim.</summary>
    public static AimResult Create(CharacterGo? target, Vec2 pos, Vec2 dir, CatchArea customCatchArea) =>
        Exists(target) ? new AimResult(ModeType.Character, target, pos, dir, customCatchArea) : NoneResults;

    public static AimResult Create(ModeType mode, CharacterGo? target, Vec2 pos, Vec2 dir, CatchArea customCatchArea) =>
        new(mode, target, pos, dir, customCatchArea);

    public static AimResult Create(CharacterGo target, CatchArea customCatchArea) =>
        Create(target, target.Position, target.Forward, customCatchArea);

    public static AimResult Create(Vec2 position, Vec2 direction, CatchArea customCatchArea) =>
        new(ModeType.Position, null, position, direction, customCatchArea);

    public AimResult CopyWithPosition(Vec2 pos) => new(Mode, Character, pos, Direction, CustomCatchArea);

    public AimResult CopyWithCustomCatchArea(CatchArea catchArea) => new(Mode, Character, Position, Direction, catchArea);

    public bool IsNone() => Mode == ModeType.None;

    public bool IsValid() =>
        Mode switch
        {
            ModeType.None => false,
            ModeType.Character => Exists(Character),
            ModeType.Position => true,
            _ => throw new ArgumentOutOfRangeException(nameof(Mode), Mode, "Unknown aim mode"),
        };

    public static void Serialize(AimResult aim, TypedBinaryWriter w)
    {
        w.WriteInt((int)aim.Mode);
        if (aim.Mode is not (ModeType.Character or ModeType.Position))
        {
            if (!aim.IsNone())
                Log.Combat.Warning($"Unknown AimResult mode {(int)aim.Mode}");
            return;
        }
        if (aim.Mode == ModeType.Character)
            w.WriteSyncedObjectId(Exists(aim.Character) ? aim.Character.SyncedObjectId : SyncedObjectId.Invalid);
        w.WriteVector2AbsPos(aim.Position);
        w.WriteVector2RelPos(aim.Direction);
        aim.CustomCatchArea.Serialize(w);
    }

    /// <summary>Reads an aim. If the resolver does not know its character, it stays a character aim that is not valid.</summary>
    public static AimResult Deserialize(TypedBinaryReader r, NetworkBehaviour resolver)
    {
        var mode = (ModeType)r.ReadInt();
        if (mode == ModeType.None)
            return NoneResults;
        if (mode is not (ModeType.Character or ModeType.Position))
        {
            var message = $"Unknown AimResult mode {(int)mode}";
            // The length of the payload is unknown, so the rest of a client's packet cannot be trusted.
            if (resolver.IsServer)
                throw new NetworkStreamException(message);
            Log.Combat.Warning(message);
            return NoneResults;
        }
        var character = mode == ModeType.Character ? resolver.FindSyncedObjectWithId<CharacterGo>(r.ReadSyncedObjectId()) : null;
        var position = r.ReadVector2AbsPos();
        var direction = r.ReadVector2RelPos();
        return new AimResult(mode, character, position, direction, CatchArea.Deserialize(r));
    }
}
