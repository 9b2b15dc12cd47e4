/// <summary>The callback for a pose reaching a named moment.</summary>
public sealed class AnimationEventElement
{
    private CharacterRenderer.AnimationFrameHit? _animationFrameHitEvent;

    public void Add(CharacterRenderer.AnimationFrameHit listener) => _animationFrameHitEvent += listener;

    public void Remove(CharacterRenderer.AnimationFrameHit listener) => _animationFrameHitEvent -= listener;

    /// <summary>
    /// Calls the listeners in the order in which they were added; without any, nothing happens.
    /// </summary>
    public void Invoke(string name) => _animationFrameHitEvent?.Invoke(name);

    /// <summary>
    /// Changes the left element itself and returns it, so += keeps the same object along with the
    /// listeners it already has.
    /// </summary>
    public static AnimationEventElement operator +(AnimationEventElement element, CharacterRenderer.AnimationFrameHit listener)
    {
        element.Add(listener);
        return element;
    }

    public static AnimationEventElement operator -(AnimationEventElement element, CharacterRenderer.AnimationFrameHit listener)
    {
        element.Remove(listener);
        return element;
    }
}
