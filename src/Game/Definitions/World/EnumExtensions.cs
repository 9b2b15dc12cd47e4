/*
 * Keeps no state beyond a colour table and passes lookups on to their owners: World for the game
 * configuration, NewCharacterAssets for asset definitions and Init.Instance.Player for what the
 * player owns. The asset lookups chain, so GetCharacterDef goes through GetHeroCharacterAsset, and
 * a missing link gives null instead of an exception. The switches for names and colours end in a
 * default arm, so an unlisted value still gets an answer.
 */
using CharacterAssets;
using Proto;
using Proto.Player;

/// <summary>Turns ids into their definitions, inventory entries, colours and fixed English names.</summary>
public static class EnumExtensions
{
    /// <summary>
    /// Looked up by exact value, so a combination of effects misses the table even when its parts
    /// are listed.
    /// </summary>
    private static readonly Dictionary<CombatMaths.SideEffectId, Color32> _sideEffectColors = new()
    {
        [CombatMaths.SideEffectId.Frozen] = new(215, 250, 247, 255),
        [CombatMaths.SideEffectId.Frightened] = new(121, 87, 203, 255),
        [CombatMaths.SideEffectId.Stunned] = new(229, 111, 55, 255),
        [CombatMaths.SideEffectId.Dazed] = new(93, 191, 218, 255),
        [CombatMaths.SideEffectId.Enraged] = new(224, 0, 143, 255),
        [CombatMaths.SideEffectId.Protected] = new(160, 202, 244, 255),
    };

    private static Color32 White => new(255, 255, 255, 255);

    public static Proto.Config.Hero? GetHeroDef(this CharacterTypeId id) => World.GetHeroDef(id);

    public static CharacterAsset? GetHeroCharacterAsset(this CharacterTypeId id) =>
        NewCharacterAssets.Instance?.GetCharacterAsset(id, true);

    public static CharacterDef? GetCharacterDef(this CharacterTypeId id) => id.GetHeroCharacterAsset()?.Def;

    /// <summary>
    /// Init.Instance and its Player must exist when this is called; a missing Inventory gives null.
    /// </summary>
    public static Inventory.Types.Hero? GetInventoryHero(this CharacterTypeId id) => Init.Instance.Player.Inventory?.FindHero(id);

    public static Proto.Config.Spell? GetWorldSpellDef(this SpellTypeId id) => World.GetSpellDef(id);

    public static NewSpellAsset? GetSpellAsset(this SpellTypeId id) => NewCharacterAssets.Instance?.GetSpellAsset(id);

    public static SpellDef? GetSpellAssetDef(this SpellTypeId id) => id.GetSpellAsset()?.Def;

    public static Inventory.Types.Spell? GetInventorySpell(this SpellTypeId id) => Init.Instance.Player.Inventory?.FindSpell(id);

    public static string CreateNonLocalizedString(this HeroRoleType role) =>
        role switch
        {
            HeroRoleType.RoleTank => "Tank",
            HeroRoleType.RoleSupport => "Support",
            HeroRoleType.RoleDamage => "Damage",
            HeroRoleType.RoleHealer => "Healer",
            _ => "Invalid role",
        };

    /// <summary>
    /// The two renamed elements come before the range arm, so they win even if their values lie
    /// inside it. The rest of the range uses the enum member's own name.
    /// </summary>
    public static string CreateNonLocalizedString(this ElementalType element) =>
        element switch
        {
            ElementalType.Morrowen => "Dark",
            ElementalType.Aether => "Light",
            >= ElementalType.Neutral and <= ElementalType.Water => element.ToString(),
            _ => "Invalid ElementalType",
        };

    /// <summary>White for a combination of side effects and for those without a colour.</summary>
    public static Color ToColor(this CombatMaths.SideEffectId id) => _sideEffectColors.GetValueOrDefault(id, White);

    /// <summary>
    /// Common is white at alpha 153 of 255, which is 60 percent opaque, while an unlisted rarity
    /// gets fully opaque white.
    /// </summary>
    public static Color32 GetRarityColor(this Rarity rarity) =>
        rarity switch
        {
            Rarity.Common => new(255, 255, 255, 153),
            Rarity.Rare => new(254, 201, 69, 255),
            Rarity.Epic => new(227, 63, 236, 255),
            _ => White,
        };

    /// <summary>
    /// Neutral has no arm and therefore comes out white, as does an unknown value.
    /// </summary>
    public static Color32 GetElementalColor(this ElementalType element) =>
        element switch
        {
            ElementalType.Air => new(166, 214, 224, 255),
            ElementalType.Morrowen => new(59, 62, 70, 255),
            ElementalType.Earth => new(101, 178, 76, 255),
            ElementalType.Fire => new(204, 11, 5, 255),
            ElementalType.Aether => new(253, 243, 114, 255),
            ElementalType.Water => new(81, 114, 210, 255),
            _ => White,
        };
}
