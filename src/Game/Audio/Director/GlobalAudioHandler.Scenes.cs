/*
 * Switches states, music and stingers as the player moves between screens. The game state goes
 * through SetGlobalState, which drops repeats and remembers the last menu, battle or story in
 * m_lastScene. SetTransitionState uses that memory to return after a dialog, and CleanUpAudio
 * overwrites it with idle. The splash screen and the menu each keep a flag, so that their first
 * opening behaves differently from later ones.
 */
using System.Collections;
using AudioWrappers.Core;

// Where the player is: menu, battle, story, dialogs and the transitions between them.
public sealed partial class GlobalAudioHandler
{
    /// <summary>Sets a group's state, unless it is what was set last.</summary>
    public void SetGlobalState(string stateGroup, string state)
    {
        // A repeat ends here, so neither the wrapper nor the remembered scene is touched.
        if (m_lastStates.TryGetValue(stateGroup, out var last) && last == state)
            return;
        AudioWrapper.Instance?.SetState(stateGroup, state, 0);
        Log.Audio.Log($"\"{stateGroup}\" set to \"{state}\"");
        m_lastStates[stateGroup] = state;
        if (stateGroup != GameStateGroup)
            return;
        LastGameState = state;
        // Transitions and idle change LastGameState alone. After st_gs_game and then
        // st_gs_transition, m_lastScene is still st_gs_game, and that is what a resume restores.
        if (state is InMenu or InGame or InStory)
            m_lastScene = state;
    }

    /// <summary>Entering looks at the screen's flags, leaving at the other three.</summary>
    public void SetTransitionState(
        bool onEnter,
        bool resumeLastState = false,
        bool isFullscreen = false,
        bool cleanUp = false,
        bool stopStinger = false,
        bool loadingscreen = false
    )
    {
        if (onEnter)
        {
            SetGlobalState(GameStateGroup, isFullscreen ? Idle : InTransition);
            // The loading screen replaces the state set just above with idle and cleans up the old
            // scene's audio.
            if (loadingscreen)
                EnterLoadingScreen();
            return;
        }
        // This must come before the clean-up below, which sets m_lastScene to idle. The scene is
        // empty until a menu, battle, story or clean-up has set it, and then there is nothing to
        // resume.
        if (resumeLastState && m_lastScene.Length > 0)
            SetGlobalState(GameStateGroup, m_lastScene);
        // Passing false leaves stingers to the separate flag below, so a caller can clean up and
        // still let one ring out.
        if (cleanUp)
            CleanUpAudio(false);
        if (stopStinger)
            StopMusicOrAmbience(StopStingers, false);
    }

    public void EnterLoadingScreen()
    {
        CleanUpAudio(false);
        SetGlobalState(GameStateGroup, Idle);
    }

    public void CleanUpAudio(bool stopStinger)
    {
        StopWaitingForMusic();
        StopMusicOrAmbience(StopSongs, m_musicPlaying);
        StopMusicOrAmbience(StopAmbience, m_ambiencePlaying);
        SetGlobalState("ST_LevelState", None);
        // A later resume leads to idle rather than back into the scene that was cleaned up.
        m_lastScene = Idle;
        m_gameAmbienceStartedPlaying = false;
        m_previousAmbienceEvent = "";
        Post("util_timestretch_disable");
        if (stopStinger)
            StopMusicOrAmbience(StopStingers, false);
    }

    public void EnterSplashScreen()
    {
        SetGlobalState(GameStateGroup, Idle);
        if (m_splashScreenOpenedInitially)
            return;
        // Set before the coroutine starts, so that a second visit while the bank is still loading
        // doesn't queue the stinger twice.
        m_splashScreenOpenedInitially = true;
        Run(PlayStingerWhenBankReady("st_stinger_meta_splashscreen", GlobalBank));
    }

    public void EnterMenu(bool isReEntrance)
    {
        SetGlobalState(GameStateGroup, InMenu);
        SetEnvironment("st_env_meta", Music.Undefined);
        // Taken before SetMusicState runs, so it tells whether the menu music was already playing
        // on arrival.
        var goesOn = m_musicPlaying && m_previousMusicState == nameof(Music.st_mus_meta);
        SetMusicState(Music.st_mus_meta, LevelType.st_leveltype_regular, isReEntrance);
        // Music that stood still has been started just now.
        if (isReEntrance && goesOn)
            Post(PlaySong);
        // The first opening skips this, so a stinger from the splash screen isn't cut off here.
        if (m_menuOpenedInitially)
            StopMusicOrAmbience(StopStingers, false);
        m_menuOpenedInitially = true;
    }

    /// <summary>The battle has finished loading.</summary>
    public void EnterGame() => SetViewModeAudio();

    public void SetViewModeAudio()
    {
        PrepareIngameBanks();
        SetGlobalState(GameStateGroup, InGame);
    }

    /// <summary>
    /// Entering the transition leaves m_lastScene alone, so UseResurrectionStone can go back to the
    /// battle and stop the defeat stinger.
    /// </summary>
    public void EnterContinueModal()
    {
        SetTransitionState(true);
        PlayMusic("st_stinger_level_state_defeat_battle", LevelType.st_leveltype_regular, true);
        Post("play_ui_game_stinger_defeat_battle");
    }

    public void UseResurrectionStone()
    {
        SetTransitionState(false, resumeLastState: true, stopStinger: true);
        Post("play_ui_battle_resurrectionstone_use");
    }

    /// <summary>The short music of a title.</summary>
    public void HandleTitleAudio(string? stingerState)
    {
        if (string.IsNullOrEmpty(stingerState))
            return;
        PlayMusic(stingerState, LevelType.st_leveltype_regular, true);
        Post("play_ui_game_stinger");
    }

    private IEnumerator PlayStingerWhenBankReady(string stinger, string bank)
    {
        // There is no time limit: the stinger stays pending until the bank is loaded. If it is
        // loaded already, the music starts without a wait.
        while (!IsBankLoaded(bank))
            yield return null;
        PlayMusic(stinger, LevelType.st_leveltype_regular, true);
    }
}
