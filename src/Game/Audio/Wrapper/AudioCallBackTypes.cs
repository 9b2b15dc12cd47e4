/*
 * Bit flags that can be combined, so one event can ask for several callbacks; ExitStoryMusic
 * passes EndOfEvent to learn when the story music's stop event has ended.
 */
namespace AudioWrappers.Core;

/// <summary>The callbacks that the sender of an event can ask for.</summary>
[Flags]
public enum AudioCallBackTypes
{
    None = 0,
    EndOfEvent = 1,
    EndOfDynamicSequenceItem = 2,
    Marker = 4,
    Duration = 8,
    SpeakerVolumeMatrix = 16,
    Starvation = 32,
    MusicPlaylistSelect = 64,
    MusicPlayStarted = 128,
    MusicSyncBeat = 256,
    MusicSyncBar = 512,
    MusicSyncEntry = 1024,
    MusicSyncExit = 2048,
    MusicSyncGrid = 4096,
    MusicSyncUserCue = 8192,
    MusicSyncPoint = 16384,
    /// <summary>
    /// The sum of the seven MusicSync flags, 256 to 16384.
    /// </summary>
    MusicSyncAll = 32512,
    MIDIEvent = 65536,
    /// <summary>
    /// Masks the lowest 20 bits, so the Enable flags and those above fall outside it.
    /// </summary>
    CallbackBits = 1048575,
    EnableGetSourcePlayPosition = 1048576,
    EnableGetMusicPlayPosition = 2097152,
    EnableGetSourceStreamBuffering = 4194304,
    Monitoring = 536870912,
    /// <summary>
    /// This value and the next contain the Monitoring bit, so a bit test for Monitoring matches
    /// them too.
    /// </summary>
    AudioInterruption = 570425344,
    AudioSourceChange = 587202560,
    Bank = 1073741824,
}
