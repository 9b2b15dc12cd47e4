using Network;

/// <summary>An argument of a <see cref="UiEvent"/>'s text.</summary>
public sealed class UiEventArg
{
    public enum Type
    {
        FloatValue = 0,
        IntValue = 1,
        PlayerName = 2,
    }

    private Type _type;
    private float _floatVal;
    private int _intVal;
    private SyncedObjectId _sid;

    public static UiEventArg FloatValue(float value) => new() { _type = Type.FloatValue, _floatVal = value };

    public static UiEventArg IntValue(int value) => new() { _type = Type.IntValue, _intVal = value };

    public static UiEventArg PlayerName(SyncedObjectId player) => new() { _type = Type.PlayerName, _sid = player };

    public static UiEventArg Deserialize(TypedBinaryReader r) =>
        new()
        {
            _type = (Type)r.ReadInt(),
            _floatVal = r.ReadFloat(),
            _intVal = r.ReadInt(),
            _sid = r.ReadSyncedObjectId(),
        };

    public void Serialize(TypedBinaryWriter w)
    {
        w.WriteInt((int)_type);
        w.WriteFloat(_floatVal);
        w.WriteInt(_intVal);
        w.WriteSyncedObjectId(_sid);
    }

    public object ResolveToLocalizationArg(LevelGo level) =>
        _type switch
        {
            Type.FloatValue => _floatVal,
            Type.IntValue => _intVal,
            Type.PlayerName => level.FindSyncedObjectWithId<PlayerGo>(_sid)?.DisplayName ?? "",
            _ => "",
        };
}
