namespace Brightoak.Content.Sound;

/// <summary>A sign of a song's line with its place in bars.</summary>
internal readonly record struct SongNote(float Start, float Length, string Sign);
