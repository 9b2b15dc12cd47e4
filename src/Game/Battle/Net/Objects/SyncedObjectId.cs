/// <summary>Names a replicated object. The server counts from 1 and never uses a number again.</summary>
public enum SyncedObjectId : uint
{
    Invalid = 0,
}
