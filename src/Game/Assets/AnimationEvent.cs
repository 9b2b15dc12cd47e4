/// <summary>A named moment of a pose.</summary>
public sealed class AnimationEvent
{
    public string Name = "";

    /// <summary>Counts the steps of the sequence, not the frames of the sprite.</summary>
    public int TriggerAtFrame;
}
