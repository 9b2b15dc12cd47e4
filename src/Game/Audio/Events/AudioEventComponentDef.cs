/// <summary>Sound events that belong to a moment of an act.</summary>
public sealed class AudioEventComponentDef
{
    public AudioEvent[]? AudioEventsToPost;
}
