// TODO: the hero inspector.
public partial class InspectHeroModal : Modal
{
    public static InspectHeroModal OpenRespectingStickyFlags() => OpenModal<InspectHeroModal>();

    /// <summary>
    /// Accepts a null node. Both overloads leave the modal as it is, though a subclass may override
    /// them.
    /// </summary>
    public virtual void SetHero(LinkedListNode<CardSetup>? heroSetupNode) { }

    public virtual void SetHero(Proto.Player.Inventory.Types.Hero stats, InspectModalViewMode modalViewMode) { }
}
