/// <summary>Names a replicated object. The server counts from 1 and never reuses an id.</summary>
public enum SyncedObjectId : uint
{
    Invalid = 0,
}
