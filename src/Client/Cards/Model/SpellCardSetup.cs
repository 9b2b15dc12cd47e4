/*
 * Describes a spell card by its id, which alone decides equality, hash and sorting; level
 * questions go to the rules with that id.
 */
using Proto;

/// <summary>Cards of the same spell are equal, whatever their levels.</summary>
public sealed class SpellCardSetup(SpellTypeId id) : CardSetup
{
    public readonly SpellTypeId SpellId = id;
    public int Level = -1;

    private readonly string _sortParam = id.ToString();

    public override bool Equals(object? obj) => obj is SpellCardSetup other && other.SpellId == SpellId;

    public override int GetHashCode() => SpellId.GetHashCode();

    public override bool CanLevelUpCard() => Rules.CanSpellLevelUp(SpellId);

    public override bool IsMaxLevel() => Rules.IsOwnedSpellMaxLevel(SpellId);

    public override string GetSortParameter() => _sortParam;

    public override Modal? OpenInspectModalInExamineMode()
    {
        var modal = InspectSpellModal.Open();
        // The inspector gets a new level 1 record, whatever the card's Level is.
        modal.SetSpell(InspectModalTools.CreateSpell(SpellId, 1), Modal.InspectModalViewMode.Examine);
        return modal;
    }
}
