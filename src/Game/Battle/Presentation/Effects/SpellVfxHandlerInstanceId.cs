/// <summary>Travels with a cast, so that its magic instance finds the effects that the client has already started.</summary>
public enum SpellVfxHandlerInstanceId : byte
{
    NONE = 0,
}
