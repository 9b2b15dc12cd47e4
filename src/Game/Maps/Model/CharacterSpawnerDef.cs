/*
 * Holds plain settings without logic; both strings start empty, not null, while numbers start at
 * zero and flags at false.
 */
namespace LevelData;

/// <summary>What a spawner spawns.</summary>
public sealed class CharacterSpawnerDef
{
    public int spawnedCharacterLevel;
    public float spawnRate;
    public int charactersSpawnedAtATime;
    public int spawnerStock;
    public int maxSpawnsAllowed;
    public string spawnedCharacterType = "";
    public Vec2 destination;
    public bool destinationSet;
    public bool passTagsToSpawns;
    public string giveTagsToSpawns = "";
}
