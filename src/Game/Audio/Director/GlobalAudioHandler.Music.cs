/*
 * Chooses and plays songs, stingers and ambience through global states and events. A song needs
 * its bank: PlayMusic requests it and keeps the name in m_waitingStateForMusicBank, and
 * TryPlayingMusicIfBankLoaded starts the song, at once or in a later call when the bank has
 * arrived. A replaced song's bank is freed when its stop event ends, unless it is MetaBank or
 * wanted again. m_previousMusicState keeps the last song's name even after it stops, so it tells
 * what is playing only together with m_musicPlaying.
 */
using AudioWrappers.Core;

// Songs, stingers and background sounds.
public sealed partial class GlobalAudioHandler
{
    public void SetMusicState(Music musicState, LevelType level, bool allowDuplication)
    {
        if (!IsInit())
            return;
        if (musicState == Music.Undefined)
        {
            Log.Audio.Warning("PlayMusic request denied: Undefined AudioScene.");
            return;
        }
        var isSame = m_musicPlaying && musicState.ToString() == m_previousMusicState;
        // Any other repeat goes on to PlayMusic, which stores the level type but does not restart
        // a song that is playing.
        if (isSame && musicState == Music.st_mus_meta && !allowDuplication)
        {
            Log.Audio.Log("PlayMusic request denied: Same AudioScene as the current one.");
            return;
        }
        PlayMusic(musicState.ToString(), level, false);
    }

    /// <summary>Reads a level's music: a state's name, with ":boss" appended for a boss's level.</summary>
    public static bool TryParseMusicState(string taggedMusicState, out Music musicState, out LevelType levelType)
    {
        levelType = LevelType.st_leveltype_regular;
        var parts = taggedMusicState.Split(':');
        // TryParse alone would also take numbers and lists of names.
        if (
            !Enum.TryParse(parts[0], true, out musicState)
            || !parts[0].Trim().Equals(Enum.GetName(musicState), StringComparison.OrdinalIgnoreCase)
        )
        {
            // Text such as "3" may have parsed to a value, so it is reset before failing.
            musicState = Music.Undefined;
            return false;
        }
        if (parts.Length == 1)
            return true;
        // The tag is compared with case, unlike the name: "ST_MUS_ICE:boss" is accepted, while
        // "st_mus_ice:Boss" fails with musicState already set.
        if (parts[1] != "boss")
            return false;
        levelType = LevelType.st_leveltype_boss;
        return true;
    }

    public void PlayMusic(string musicState, LevelType levelState, bool isStinger)
    {
        if (isStinger)
        {
            SetGlobalState(StingerGroup, musicState);
            Post("play_mus_stinger");
            Log.Audio.Log("Playing music stinger: " + musicState);
            return;
        }

        // An empty name also gets here: it stops the last song, and the return below then starts
        // nothing.
        if (m_previousMusicState.Length > 0 && m_previousMusicState != musicState)
            StopSong(m_previousMusicState);
        m_levelStateForMusic = levelState.ToString();
        if (string.IsNullOrEmpty(musicState) || musicState == m_previousMusicState && m_musicPlaying)
            return;

        // Another song that still waits is given up first, so that its bank does not stay loaded
        // unused. If this very song is waiting, its request is kept.
        if (m_waitingStateForMusicBank != musicState)
            StopWaitingForMusic();
        LoadBank(GetBankNameForMusicState(musicState));
        m_waitingStateForMusicBank = musicState;
        if (!TryPlayingMusicIfBankLoaded())
            Log.Audio.Log("Waiting soundbank to load for music song: " + musicState);
    }

    public static string GetBankNameForMusicState(string? musicState)
    {
        // st_mus_default shares the bank of st_mus_genericbattle. Otherwise "st_mus_ice" gives
        // "sb_mus_ice", and null or a name with neither prefix gives MetaBank.
        if (musicState == nameof(Music.st_mus_default))
            musicState = nameof(Music.st_mus_genericbattle);
        return
            musicState is not null
            && (musicState.StartsWith("st_", StringComparison.Ordinal) || musicState.StartsWith("sb_", StringComparison.Ordinal))
            ? "sb_" + musicState[3..]
            : MetaBank;
    }

    public bool TryPlayingMusicIfBankLoaded()
    {
        // A song must be waiting, since an empty name is looked up as MetaBank.
        var state = m_waitingStateForMusicBank;
        if (!IsBankLoaded(GetBankNameForMusicState(state)))
            return false;
        m_waitingStateForMusicBank = "";
        // PlaySong is the same event for every song, so the states that select the song and the
        // level type are set before it is posted.
        SetGlobalState(MusicGroup, state);
        if (m_levelStateForMusic.Length > 0)
            SetGlobalState("ST_LevelType", m_levelStateForMusic);
        Post(PlaySong);
        m_previousMusicState = state;
        m_musicPlaying = true;
        Log.Audio.Log("Playing music song: " + state);
        return true;
    }

    /// <summary>A level without an environment of its own uses the one that belongs to its music.</summary>
    public void SetEnvironment(string? env, Music musicState)
    {
        if (!IsInit())
            return;
        if (string.IsNullOrEmpty(env) || env is None or nameof(Environment.st_env_default))
            env = HomeOf(musicState);
        SetGlobalState("ST_Environment", env);
        if (!m_gameAmbienceStartedPlaying)
            PlayAmbience(AudioScene.st_gs_game);
    }

    public void PlayAmbience(AudioScene audioScene)
    {
        if (!IsInit())
            return;
        var ambience = audioScene switch
        {
            AudioScene.st_gs_game => "amb_game",
            AudioScene.st_gs_meta => "amb_meta",
            _ => "",
        };
        if (ambience.Length == 0)
        {
            Log.Audio.Warning(
                $"Ambience event name is empty. Make sure the current audio scene communicated to the {nameof(GlobalAudioHandler)}."
            );
            return;
        }
        if (ambience == m_previousAmbienceEvent)
            return;
        // The old ambience is stopped before the new one starts, because this also posts
        // util_stop_allscenesounds.
        StopMusicOrAmbience(StopAmbience, m_ambiencePlaying);
        Post("play_" + ambience);
        m_ambiencePlaying = true;
        m_previousAmbienceEvent = ambience;
        m_gameAmbienceStartedPlaying = audioScene == AudioScene.st_gs_game;
    }

    public void StopMusicOrAmbience(string audioEvent, bool isPlaying)
    {
        // No flag tracks stingers, so their stop event is posted whatever isPlaying says; any
        // other event needs it to be true.
        if (isPlaying || audioEvent == StopStingers)
            Post(audioEvent);
        if (audioEvent == StopStingers)
            Log.Audio.Log("Stopped music stinger.");
        if (!isPlaying)
            return;
        if (audioEvent == StopSongs)
        {
            m_musicPlaying = false;
            Log.Audio.Log("Stopped music song.");
        }
        else if (audioEvent == StopAmbience)
        {
            m_ambiencePlaying = false;
            Post("util_stop_allscenesounds");
            Log.Audio.Log("Stopped all scene sounds.");
        }
    }

    /// <summary>The song's bank is unloaded when it has faded out.</summary>
    private void StopSong(string state)
    {
        // The callback runs later, and FreeMusicBank judges by the state at that time. If song A
        // gives way to B and is chosen again before its fade ends, A's bank is kept.
        AudioWrapper.Instance?.PostEvent(StopSongs, AudioCallBackTypes.EndOfEvent, (_, _) => FreeMusicBank(state));
        m_musicPlaying = false;
        Log.Audio.Log("Stopped music song: " + state);
    }

    private void StopWaitingForMusic()
    {
        var state = m_waitingStateForMusicBank;
        // Cleared before FreeMusicBank, which would otherwise find the bank still wanted and keep
        // it.
        m_waitingStateForMusicBank = "";
        if (state.Length > 0)
            FreeMusicBank(state);
    }

    /// <summary>The same music may have been asked for again meanwhile.</summary>
    private void FreeMusicBank(string state)
    {
        var bank = GetBankNameForMusicState(state);
        // Banks are compared, not names, because two names can share one: while st_mus_default
        // waits, the bank of st_mus_genericbattle is kept.
        var isWanted =
            m_waitingStateForMusicBank.Length > 0 && GetBankNameForMusicState(m_waitingStateForMusicBank) == bank
            || m_musicPlaying && GetBankNameForMusicState(m_previousMusicState) == bank;
        if (bank != MetaBank && !isWanted)
            UnloadBank(bank);
    }

    /// <summary>
    /// Music that is not listed gets st_env_default, and st_mus_meta gives its own name instead of
    /// an Environment value.
    /// </summary>
    private static string HomeOf(Music music) =>
        music switch
        {
            Music.st_mus_creepy => nameof(Environment.st_env_forest_magic),
            Music.st_mus_dungeon => nameof(Environment.st_env_castle_interior),
            Music.st_mus_genericbattle => nameof(Environment.st_env_dungeon),
            Music.st_mus_humans => nameof(Environment.st_env_village),
            Music.st_mus_ice => nameof(Environment.st_env_ice),
            Music.st_mus_meta => nameof(Music.st_mus_meta),
            Music.st_mus_orcs => nameof(Environment.st_env_forest_dark),
            Music.st_mus_overthetop => nameof(Environment.st_env_forest),
            Music.st_mus_psions => nameof(Environment.st_env_volcanic),
            Music.st_mus_pvp_arena => nameof(Environment.st_env_castle_interior),
            Music.st_mus_pvp_race_city => nameof(Environment.st_env_city),
            Music.st_mus_pvp_race_jungle => nameof(Environment.st_env_jungle),
            Music.st_mus_shades => nameof(Environment.st_env_dimensionofdread),
            Music.st_mus_swamp => nameof(Environment.st_env_swamp),
            _ => nameof(Environment.st_env_default),
        };
}
