/// <summary>The minions that the castles send out.</summary>
public sealed class CastleConquestLevelDef
{
    /// <summary>
    /// Left at its defaults, a phase has one level 1 Sceletor and a delay of 1.
    /// </summary>
    public sealed class PhaseSetup
    {
        public float SpawnerDelay = 1;
        public string SpawnedCharacter = "Sceletor";
        public int SpawnedLevel = 1;
        public int SpawnedCount = 1;
    }

    public float InitialSpawnerDelay;
    public float SpawnOffset = 100;
    /// <summary>
    /// Null unless set, as are the two lists for the colours.
    /// </summary>
    public PhaseSetup[]? Phases;
    public PhaseSetup[]? BluePhases;
    public PhaseSetup[]? RedPhases;
}
