namespace Brightoak.Content.Sound;

/// <summary>A token of a song's line, with its position in bars.</summary>
internal readonly record struct SongNote(float Start, float Length, string Sign);
