// TODO: the spell inspector.
public partial class InspectSpellModal : Modal
{
    public static InspectSpellModal Open() => OpenModal<InspectSpellModal>();

    /// <summary>
    /// Accepts a null node; like the overload below, it leaves the opened modal unchanged.
    /// </summary>
    public void SetSpell(LinkedListNode<CardSetup>? spellSetupNode) { }

    public void SetSpell(Proto.Player.Inventory.Types.Spell stats, InspectModalViewMode modalViewMode) { }
}
