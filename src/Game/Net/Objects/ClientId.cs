/// <summary>Names a participant of a battle: players count from 0 to 30.</summary>
public enum ClientId
{
    Nobody = -1,

    /// <summary>Also the bit of a recording in a mask of clients.</summary>
    Observer = 31,
}
