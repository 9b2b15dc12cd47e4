// The banks that a battle needs.
public sealed partial class GlobalAudioHandler
{
    private const string SpellEvent = "play_spell",
        StoryEvent = "play_story",
        BossEvent = "play_char_boss_";

    public void CloseIngameBanks()
    {
        UnloadBank(GameBank);
        foreach (var bank in m_loadedIngameBanks.Keys)
            UnloadBank(bank);
        m_loadedIngameBanks.Clear();
    }

    /// <summary>Requests the bank on the first call, and returns whether it is loaded.</summary>
    public bool CheckLoadedIngameBank(string bankName)
    {
        if (m_loadedIngameBanks.TryAdd(bankName, 1))
            LoadBank(bankName);
        return IsBankLoaded(bankName);
    }

    /// <summary>The bank that holds a spell's or a story's event; null for any other.</summary>
    public static string? GetSoundbankName(string eventName)
    {
        if (eventName.StartsWith(SpellEvent, StringComparison.Ordinal))
        {
            var name = eventName[Math.Min(SpellEvent.Length + 1, eventName.Length)..];
            return "sb_sfx_spell_" + name.Split('_')[0];
        }
        return eventName.StartsWith(StoryEvent, StringComparison.Ordinal) ? eventName.Replace(StoryEvent, "sb_story") : null;
    }

    public bool PreLoadSoundbank(string? eventName)
    {
        if (!AudioEventHandler.ValidateSoundDefPath(eventName, "", null) || GetSoundbankName(eventName!) is not { } bank)
            return false;
        CheckLoadedIngameBank(bank);
        Log.Audio.Log($"Soundbank {bank} pre-loaded for audio event: {eventName}");
        return true;
    }

    /// <summary>Loads a boss's bank when the path is one of a boss's sounds; false while the bank is loading.</summary>
    public bool CheckEnemySoundbankFromSoundDefPath(string? soundDefPath)
    {
        var at = soundDefPath?.IndexOf(BossEvent, StringComparison.Ordinal) ?? -1;
        if (at < 0)
            return true;
        var rest = soundDefPath![(at + BossEvent.Length)..];
        var end = rest.IndexOf('_');
        return end < 0 || CheckLoadedIngameBank("sb_boss_" + rest[..end].ToLowerInvariant());
    }

    private static void PrepareIngameBanks() => LoadBank(GameBank);
}
