/// <summary>The gameplay log of developer builds. A release build keeps only the match's identity and discards every message.</summary>
public static class DebugOutputLogger
{
    public struct ResolvePowerMessageInput
    {
        public CharacterGo? attacker;
        public CharacterGo? target;
        public float healAmount;
        public float damageAmount;
        public PowerDef? powerDef;
        public bool wasCritical;
        public float healthBeforeDamageOrHeal;
    }

    /// <summary>Null outside the campaign.</summary>
    public static string? UniqueMatchId;
    public static float LevelStartTime;

    private static bool _initialized;
    private static bool _logToDisk;
    private static bool _logToAnalytics;

    static DebugOutputLogger() =>
        EngineHost.OnReset(static () =>
        {
            Reset();
            UniqueMatchId = null;
            LevelStartTime = 0;
        });

    public static bool Initialized => _initialized;
    public static bool Enabled => _logToDisk || _logToAnalytics;

    public static void Setup(string? levelPath, string? suffix, List<CharacterGo>? heroes, bool forceLogToAnalytics)
    {
        _logToDisk = false;
        _logToAnalytics = forceLogToAnalytics && UniqueMatchId is not null;
    }

    public static void Reset() => _initialized = _logToDisk = _logToAnalytics = false;

    public static void AppendMessage(string? newMessage) { }

    public static void AppendMessage(string? action, string? source, string? target, string? data) { }

    public static void AppendResolvePowerResultMessage(ResolvePowerMessageInput input) { }

    public static void AppendResolvePowerResultMessage(
        CharacterGo? attacker,
        CharacterGo? target,
        int healAmount,
        int damageAmounter,
        bool wasCritical
    ) { }

    public static void LogResurrectionStoneUsed() { }

    public static void LogSpellCast(string? spellName, int spellLevel, int tiledPositionY) { }

    public static void LogEnemyTap() { }

    public static void LogDamage(string? heroName, float damage) { }

    public static void LogDamageReceived(string? heroName, float damage) { }

    public static void LogKill(string? heroName) { }

    public static void LogSpecialAbilityUsed(string? heroName, int heroLevel, int heroPowerLevel, int tiledPositionY) { }

    public static void AppendGameEndStats(bool won, string? debugText) { }
}
