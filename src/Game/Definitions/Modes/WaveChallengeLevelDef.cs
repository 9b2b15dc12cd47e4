/// <summary>The waves of a wave-challenge level and their order.</summary>
public sealed class WaveChallengeLevelDef
{
    public sealed class WaveDef
    {
        public string id = "";

        /// <summary>The wave is done once its enemies have lost this percentage of their health.</summary>
        public float doneAtHealthPctLeft = 100;

        /// <summary>Seconds; negative for no limit.</summary>
        public float doneAfterTime = -1;
        public List<SpawnDef> spawns = [];
    }

    public sealed class SpawnDef
    {
        public string character = "";
        public bool isBoss;
        public int level = 1;
        public float levelMul = 1;
        public int count = 1;
        public float timeDelaySec;
        public string spawnerName = "";
        public BonusDef? KillBonus;
        public bool _done;
    }

    public sealed class BonusDef
    {
        public enum BonusType
        {
            Time = 0,
            GiveHealth = 1,
            GiveMana = 2,
            GiveHeroCharge = 3,
            MirrorSpawn = 4,
        }

        public BonusType Bonus;
        public float Value;
    }

    public sealed class WaveSequenceDef
    {
        /// <summary>Counted from 1.</summary>
        public int validFromFloor;
        public int randomSeed;

        /// <summary>Lists of wave ids.</summary>
        public string[][] waveSequence = [];
    }

    public float startTime = 60;

    /// <summary>0 for no target.</summary>
    public float targetTime;
    public List<WaveDef> Waves = [];
    public WaveSequenceDef[]? WaveSequence;

    /// <summary>The longest that any wave may last; negative for no limit.</summary>
    public float DefaultWaveDoneAfterTime = -1;
    public float[]? FloorDifficultyDecrease;
}
