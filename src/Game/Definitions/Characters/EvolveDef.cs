/// <summary>The character that replaces one that dies.</summary>
public sealed class EvolveDef
{
    public Proto.CharacterTypeId CharacterId;

    /// <summary>Seconds.</summary>
    public float Delay = 0.2f;

    public float OffsetBackwards;
    public int SpawnCount = 1;
}
