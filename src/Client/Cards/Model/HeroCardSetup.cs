/*
 * Describes a hero card that is either live, with Level -1 and answers from the player's own hero,
 * or a snapshot with fixed levels. Only the id decides equality and sorting.
 */
using Proto;

/// <summary>Cards of the same hero are equal, whatever their levels.</summary>
public sealed class HeroCardSetup(CharacterTypeId id) : CardSetup
{
    public readonly CharacterTypeId HeroId = id;

    /// <summary>-1 for a live card, which asks the player's own hero.</summary>
    public int Level = -1;
    /// <summary>
    /// Used only when Level is not -1.
    /// </summary>
    public int SpecialAbilityLevel = -1;

    private readonly string _sortParam = id.ToString();

    public override bool Equals(object? obj) => obj is HeroCardSetup other && other.HeroId == HeroId;

    public override int GetHashCode() => HeroId.GetHashCode();

    /// <summary>
    /// A snapshot, such as one with Level 5, can't be levelled up, whatever the player owns.
    /// </summary>
    public override bool CanLevelUpCard() => Level == -1 && (Rules.CanHeroLevelUp(HeroId) || Rules.CanHeroUpgradeSpecialAbility(HeroId));

    /// <summary>
    /// Both the level and the special ability must be at their maximum.
    /// </summary>
    public override bool IsMaxLevel() =>
        Level == -1
            ? Rules.IsOwnedHeroMaxLevel(HeroId) && Rules.IsOwnedHeroMaxSpecialAbilityLevel(HeroId)
            : Rules.IsMaxHeroLevel(Level) && Rules.IsMaxHeroSpecialAbilityLevel(SpecialAbilityLevel, HeroId, true);

    public override string GetSortParameter() => _sortParam;

    public override Modal? OpenInspectModalInExamineMode()
    {
        var modal = InspectHeroModal.OpenRespectingStickyFlags();
        modal.SetHero(InspectModalTools.CreateHero(HeroId, 1), Modal.InspectModalViewMode.Examine);
        return modal;
    }
}
