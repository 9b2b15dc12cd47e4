/// <summary>Where the characters that a character summons appear.</summary>
public sealed class SpawnCharacterOffsetDef
{
    public float SpawnOffsetX;
    public float SpawnOffsetY;
    public float SpawnOffsetMinX;
    public float SpawnOffsetMaxX;
    public float SpawnOffsetMinY;
    public float SpawnOffsetMaxY;
    public float SpawnOffsetRadius;

    /// <summary>Otherwise the offset counts from the aim.</summary>
    public bool UseCharacterPosition = true;
}
