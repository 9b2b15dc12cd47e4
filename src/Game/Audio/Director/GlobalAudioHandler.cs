/*
 * Holds the state that the scene, story and music code share: the last state of each group, the
 * scene to resume, and the music that plays or waits. InitAudio comes first, since mute settings
 * are ignored before it. After that, callers report changes as they happen, while OnUpdate
 * finishes what had to wait for a bank and follows the clock's speed and a race. Calls to the
 * sound engine go through AudioWrapper.Instance and do nothing when there is none.
 */
using AudioWrappers.Core;
using Proto;

/// <summary>Turns the game's state into music, background sounds and loaded banks.</summary>
public sealed partial class GlobalAudioHandler : SingletonAudioScript<GlobalAudioHandler>
{
    /// <summary>
    /// Says that the first banks have been asked for, not that they are loaded; IsLoadingBanksDone
    /// answers that.
    /// </summary>
    private bool m_isInit;
    private bool m_gameAmbienceStartedPlaying;
    private string m_previousAmbienceEvent = "";
    private string m_previousMusicState = "";
    /// <summary>
    /// Maps each state group to the state last set, which lets SetGlobalState skip repeats.
    /// </summary>
    private readonly Dictionary<string, string> m_lastStates = [];
    /// <summary>
    /// The last menu, battle or story state, or idle after a clean-up. Empty until one of these has
    /// happened.
    /// </summary>
    private string m_lastScene = "";
    private bool m_musicPlaying;
    /// <summary>
    /// The music state whose bank is still loading; empty when nothing waits.
    /// </summary>
    private string m_waitingStateForMusicBank = "";
    private string m_pendingStoryMusicState = "";
    private string m_levelStateForMusic = "";
    private bool m_ambiencePlaying;
    private bool m_splashScreenOpenedInitially;
    private bool m_menuOpenedInitially;
    private float m_nextRtpcUpdate;
    private readonly Dictionary<string, int> m_loadedIngameBanks = [];

    /// <summary>
    /// Zero until the first update, which is why GetAudioTimeScale raises it to 1 before others
    /// divide by it.
    /// </summary>
    private static float m_setAudioTimeScale;

    /// <summary>Seconds between two updates of the music's intensity.</summary>
    public float m_rtpcUpdatePeriod = 5;

    /// <summary>A race is on, and <see cref="m_musicIntensity"/> follows the local player's progress.</summary>
    public bool m_gameModeRace;

    public float m_musicIntensity;

    /// <summary>What the game's state was last set to; dialogs restore it.</summary>
    public string LastGameState { get; private set; } = "";

    /// <summary>How much faster than real time sounds follow each other; at least 1.</summary>
    public static float GetAudioTimeScale() => MathF.Max(m_setAudioTimeScale, 1);

    /// <summary>
    /// Comparing with true turns a missing wrapper's null into false.
    /// </summary>
    public static bool IsBankLoaded(string bankName) => AudioWrapper.Instance?.IsBankLoaded(bankName) == true;

    public static bool IsInitBankLoaded() => IsBankLoaded("Init");

    public void InitAudio()
    {
        if (m_isInit)
            return;
        LoadBank(GlobalBank);
        LoadBank(MetaBank);
        LoadBank(DebugBank);
        // Must be set before UpdateMuteStates, which returns at once while it is false.
        m_isInit = true;
        UpdateMuteStates(null);
        Log.Audio.Log("Audio initialized.");
    }

    /// <summary>
    /// Before InitAudio the answer is true, because no bank has been asked for and nobody needs to
    /// wait.
    /// </summary>
    public bool IsLoadingBanksDone() => !m_isInit || IsBankLoaded(GlobalBank) && IsBankLoaded(MetaBank) && IsBankLoaded(DebugBank);

    public bool IsInit()
    {
        if (!m_isInit)
            Log.Audio.Log("Audio not initialized. Sounds may not play properly.");
        return m_isInit;
    }

    /// <summary>Applies the player's mute settings, for one group or, without a name, for both.</summary>
    public void UpdateMuteStates(string? stateGroupName)
    {
        if (!m_isInit)
            return;
        // A null name passes both checks, so both groups are updated.
        if (stateGroupName is null or MuteSfx)
            SetMuted(MuteSfx, GetMuteState(MuteSfx));
        if (stateGroupName is null or MuteSongs)
            SetMuted(MuteSongs, GetMuteState(MuteSongs));
    }

    public void UpdateFocus(bool focus)
    {
        // SetGlobalState drops unchanged values, so regaining focus sends something only if the
        // saved choice differs from what was last set, for example after MuteMusicAndSfx(true).
        // Losing focus changes nothing.
        if (focus)
            UpdateMuteStates(null);
    }

    /// <summary>Silences everything, or goes back to what the player chose.</summary>
    public static void MuteMusicAndSfx(bool mute)
    {
        // Lifting the mute falls back to the saved option: with mute false and MuteSfx on in the
        // options, the group stays muted.
        Instance?.SetMuted(MuteSfx, mute || GetMuteState(MuteSfx));
        Instance?.SetMuted(MuteSongs, mute || GetMuteState(MuteSongs));
    }

    /// <summary>
    /// Reads the saved options at each call; an unknown or null name counts as not muted.
    /// </summary>
    public static bool GetMuteState(string? stateGroupName) =>
        stateGroupName switch
        {
            MuteSfx => SaveGame.Load().Options.MuteSfx,
            MuteSongs => SaveGame.Load().Options.MuteMusic,
            _ => false,
        };

    public void PlayPurchaseSound(ShopProductV2.PriceOneofCase productPrice)
    {
        // Every purchase gets this sound; paying with gems or gold adds a second one.
        Post("play_ui_resource_shop_purchase");
        if (productPrice == ShopProductV2.PriceOneofCase.GemPrice)
            Post("play_ui_resource_shop_purchase_gem");
        else if (productPrice == ShopProductV2.PriceOneofCase.GoldPrice)
            Post("play_ui_resource_shop_purchase_coin");
    }

    protected override void OnUpdate()
    {
        // Copied before the attempt, so that the log names the song that was waiting.
        var waiting = m_waitingStateForMusicBank;
        if (waiting.Length > 0 && TryPlayingMusicIfBankLoaded())
            Log.Audio.Log("Music started after soundbank loaded for music song: " + waiting);
        CheckPendingStoryMusicState();
        FollowTimeScale();
        FollowRace();
    }

    /// <summary>
    /// The field is static and outlives this component. Back at 0, it makes the next instance send
    /// its scale again.
    /// </summary>
    protected override void OnDestroyed() => m_setAudioTimeScale = 0;

    private static void Post(string eventName) => AudioWrapper.Instance?.PostEvent(eventName);

    private static void LoadBank(string bankName) => AudioWrapper.Instance?.LoadBank(bankName);

    private static void UnloadBank(string bankName) => AudioWrapper.Instance?.UnLoadBank(bankName);

    private void SetMuted(string group, bool muted) => SetGlobalState(group, muted ? Muted : None);

    private static void FollowTimeScale()
    {
        // Slow motion and a stopped clock count as 1, so sounds are not slowed down.
        var scale = MathF.Max(Clock.Scale, 1);
        var old = m_setAudioTimeScale;
        // The stored value starts at 0 and the scale is at least 1, so the first update gets past
        // this check.
        if (scale == old)
            return;
        AudioWrapper.Instance?.SetParameter("TimeScale", scale);
        // Stretching is switched only when the scale crosses 2: from 1.5 to 3 enables it, from 3
        // to 2 does nothing, and from 2 to 1 disables it.
        if (scale >= 2 && old < 2)
            Post("util_timestretch_enable");
        else if (scale < 2 && old >= 2)
            Post("util_timestretch_disable");
        m_setAudioTimeScale = scale;
    }

    private void FollowRace()
    {
        if (!m_gameModeRace || Clock.Time <= m_nextRtpcUpdate)
            return;
        // With a period of 5, an update at 12 seconds of game time holds back the next until after
        // 17.
        m_nextRtpcUpdate = Clock.Time + m_rtpcUpdatePeriod;
        AudioWrapper.Instance?.SetParameter("MusicIntensity", m_musicIntensity);
    }
}
