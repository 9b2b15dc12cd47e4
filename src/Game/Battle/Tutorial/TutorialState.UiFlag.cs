/*
 * Gives each kind of battle input its own bit, so that permissions can be combined and subtracted
 * as masks.
 */
namespace Tutorial;

public partial class TutorialState
{
    /// <summary>What a player may do in a battle.</summary>
    [Flags]
    public enum UiFlag
    {
        Spells = 1,
        HeroAbilities = 2,
        MapClick = 4,
        AutoPlay = 8,
        SkipTutorial = 16,
        GameSpeedChange = 32,
        SpellsAndHeroAbilities = Spells | HeroAbilities,
        AllButHeroAbilities = All & ~HeroAbilities,
        AllButSpells = All & ~Spells,
        /// <summary>
        /// The sum of the six single flags, 1 to 32. A new flag must be added here, or the AllBut
        /// masks will lack it.
        /// </summary>
        All = 63,
    }
}
