using Brightoak.UI;
using Proto;

/// <summary>
/// Readies what the player hasn't opened yet, a little in each frame in which the menu stands still, so that no frame is dropped when it
/// comes into view.
/// </summary>
internal sealed class MenuWarmUp(IEnumerable<MainMenuPanelBase> panels)
{
    private const int TeamSize = Globals.NOMINAL_HERO_COUNT;

    /// <summary>
    /// Little enough for a collection that takes a few milliseconds, and for the next screen to open before the runtime collects by itself.
    /// </summary>
    private const long BytesPerCollection = 1 << 20;

    /// <summary>A frame that allocates more is still building something.</summary>
    private const long BytesInIdleFrame = 64 << 10;

    private static readonly TimeSpan s_timePerFrame = TimeSpan.FromMilliseconds(2);

    private readonly Queue<MainMenuPanelBase> _panels = new(panels);

    /// <summary>Each takes several milliseconds once, and so gets a frame of its own.</summary>
    private readonly Queue<Action> _others = new([
        static () => _ = World.GearItems,
        static () => Init.Instance.RehearseModal<InspectHeroV2Modal>(),
        static () => Init.Instance.RehearseModal<OpenChestModal>(),
        static () => Init.Instance.RehearseModal<LoadoutV2Modal>(),
        // The editor and the inspector work out the power of heroes.
        static () => Heroes.ForEach(static hero => _ = new HeroBonuses(hero, ElementalType.Neutral, null)),
        static () => MetaGameTools.GetHeroSynergies(Team, Team.FirstOrDefault()),
        static () => MetaGameTools.CalcHeroesPower(Team, Team.FirstOrDefault(), synergies: []),
        static () => Init.Instance.RehearseModal<LoadoutV2Modal>(static editor => editor.Rehearse()),
    ]);

    private long _collectedAt;
    private long _ownBytes;

    private static List<Proto.Player.Inventory.Types.Hero> Heroes => [.. Init.Instance.Player.Inventory.Heroes.Take(TeamSize)];

    private static List<CharacterTypeId> Team => Heroes.ConvertAll(static hero => hero.Id);

    public void Step()
    {
        // In a frame of its own, or it would fall into one in which a screen opens.
        var allocated = GC.GetTotalAllocatedBytes();
        var ownBytes = GC.GetAllocatedBytesForCurrentThread();
        var isIdle = ownBytes - _ownBytes < BytesInIdleFrame;
        _ownBytes = ownBytes;
        if (isIdle && allocated - _collectedAt > BytesPerCollection)
        {
            GC.Collect(1);
            _collectedAt = allocated;
        }
        else if (_others.TryDequeue(out var prepare))
            prepare();
        else if (_panels.TryPeek(out var panel) && panel.PrepareUnseen(s_timePerFrame))
            _panels.Dequeue();
    }
}
