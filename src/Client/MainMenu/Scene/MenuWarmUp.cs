/// <summary>
/// Readies what the player hasn't opened yet, a little in each frame in which the menu stands still, so that no frame is dropped when it
/// comes into view.
/// </summary>
internal sealed class MenuWarmUp(IEnumerable<MainMenuPanelBase> panels)
{
    private static readonly TimeSpan s_timePerFrame = TimeSpan.FromMilliseconds(2);

    private readonly Queue<MainMenuPanelBase> _panels = new(panels);

    /// <summary>Each takes several milliseconds once, and so gets a frame of its own.</summary>
    private readonly Queue<Action> _others = new([
        static () => _ = World.GearItems,
        static () => Init.Instance.RehearseModal(nameof(InspectHeroV2Modal)),
        static () => Init.Instance.RehearseModal(nameof(OpenChestModal)),
        static () => Init.Instance.RehearseModal(nameof(LoadoutV2Modal)),
    ]);

    public void Step()
    {
        if (_others.TryDequeue(out var prepare))
            prepare();
        else if (_panels.TryPeek(out var panel) && panel.PrepareUnseen(s_timePerFrame))
            _panels.Dequeue();
    }
}
