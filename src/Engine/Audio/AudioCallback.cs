namespace Brightoak.Engine;

/// <summary>Called on the main thread with the cookie that was posted with the event, and its playing id.</summary>
public delegate void AudioCallback(object? cookie, AudioNotice kind, uint playingId);
