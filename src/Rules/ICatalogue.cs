namespace Brightoak.Rules;

/// <summary>The few facts about authored battle content that the rules need and the game configuration does not carry.</summary>
public interface ICatalogue
{
    IReadOnlyList<GearKind> GearKinds { get; }

    /// <summary>Returns how many special-ability upgrade levels are authored for a hero; 0 for an unknown one.</summary>
    int GetSpecialAbilityUpgradeCount(CharacterTypeId hero);

    /// <summary>Returns how many aspects are authored for a spell; 0 for an unknown one.</summary>
    int GetAspectCount(SpellTypeId spell);
}
