/*
 * Runs story music through a pending request. PlayStoryMusic stores the wanted state and starts it
 * at once if the Story bank is loaded; otherwise OnUpdate retries through
 * CheckPendingStoryMusicState until it is. ExitStoryMusic returns to m_previousMusicState,
 * directly or by way of m_waitingStateForMusicBank.
 */
using AudioWrappers.Core;

// A story interrupts the music and resumes it afterwards.
public sealed partial class GlobalAudioHandler
{
    public void PlayStoryMusic(string storyMusicState)
    {
        SetGlobalState(GameStateGroup, InStory);
        Post("stop_mus_song_core");
        Post(StopAmbience);
        m_pendingStoryMusicState = storyMusicState;
        if (!IsBankLoaded(StoryBank))
            LoadBank(StoryBank);
        CheckPendingStoryMusicState();
        StopMusicOrAmbience(StopStingers, false);
    }

    public void CheckPendingStoryMusicState()
    {
        if (m_pendingStoryMusicState.Length == 0 || !IsBankLoaded(StoryBank))
            return;
        Log.Audio.Log("Story music started after Story soundbank loaded for storyMusicState: " + m_pendingStoryMusicState);
        SetGlobalState("ST_Music_Story", m_pendingStoryMusicState);
        Post("play_mus_song_story");
        // Emptying the request keeps the next update from posting the song again.
        m_pendingStoryMusicState = "";
    }

    public void ExitStoryMusic()
    {
        // Dropped first, so that OnUpdate can't start a story that the player has already left.
        m_pendingStoryMusicState = "";
        AudioWrapper.Instance?.PostEvent("stop_mus_song_story", AudioCallBackTypes.EndOfEvent, (_, _) => FreeStoryBank());
        EngineLog.Write(LogLevel.Log, "Previous music state: " + m_previousMusicState);
        if (m_previousMusicState.Length == 0)
            return;

        var bank = GetBankNameForMusicState(m_previousMusicState);
        if (IsBankLoaded(bank))
        {
            SetGlobalState(MusicGroup, m_previousMusicState);
            Post(PlaySong);
            m_musicPlaying = true;
            return;
        }
        LoadBank(bank);
        // OnUpdate sees this name and tries to start the music until its bank has arrived.
        m_waitingStateForMusicBank = m_previousMusicState;
    }

    /// <summary>The next story may be waiting for the bank already.</summary>
    private void FreeStoryBank()
    {
        if (m_pendingStoryMusicState.Length == 0)
            UnloadBank(StoryBank);
    }
}
