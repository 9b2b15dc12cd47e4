namespace Brightoak.Engine;

/// <summary>Told on the main thread, with the cookie that was given with the event and the number of its playing.</summary>
public delegate void AudioCallback(object? cookie, AudioNotice kind, uint playingId);
