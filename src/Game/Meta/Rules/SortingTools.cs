using Proto;
using Hero = Proto.Player.Inventory.Types.Hero;
using Spell = Proto.Player.Inventory.Types.Spell;

/// <summary>The sort orders of the hero and spell collections. Null entries and missing definitions come first.</summary>
public static partial class SortingTools
{
    public static readonly List<SortHeroes> DefaultHeroSorters =
    [
        SortHeroes.Name,
        SortHeroes.Level,
        SortHeroes.Element,
        SortHeroes.Rarity,
        SortHeroes.Role,
        SortHeroes.New,
    ];

    public static readonly List<SortSpells> DefaultSpellSorters =
    [
        SortSpells.Name,
        SortSpells.Level,
        SortSpells.Rarity,
        SortSpells.Cost,
        SortSpells.New,
    ];

    public static readonly Dictionary<SortHeroes, Comparison<Hero?>> HeroSorters = new()
    {
        [SortHeroes.Unlock] = By(static (Hero _) => 0),
        [SortHeroes.Name] = ByName(static (Hero hero) => hero.Id.GetHeroCharacterAsset()?.LocalizedName),
        [SortHeroes.Level] = By(static (Hero hero) => (-hero.Level, -hero.SpecialAbilityLevel)),
        [SortHeroes.Element] = By(static (Hero hero) => (ElementRank(hero.Id.GetHeroDef()?.ElementalType), -hero.Level)),
        [SortHeroes.Rarity] = By(static (Hero hero) => (-(int?)hero.Id.GetHeroDef()?.Rarity, hero.Level)),
        [SortHeroes.Role] = By(static (Hero hero) => (RoleRank(hero.Id.GetHeroDef()?.RoleType), -hero.Level)),
        [SortHeroes.New] = By(static (Hero hero) => NewItems?.Heroes.Contains(hero.Id) != true),
    };

    public static readonly Dictionary<SortSpells, Comparison<Spell?>> SpellSorters = new()
    {
        [SortSpells.Unlock] = By(static (Spell _) => 0),
        [SortSpells.Name] = ByName(static (Spell spell) => spell.TypeId.GetSpellAsset()?.LocalizedName),
        [SortSpells.Level] = By(static (Spell spell) => (-spell.Level, -spell.AspectLevel)),
        [SortSpells.Rarity] = By(static (Spell spell) => (-(int?)spell.TypeId.GetWorldSpellDef()?.Rarity, spell.Level)),
        [SortSpells.Cost] = By(static (Spell spell) => (spell.TypeId.GetSpellAssetDef()?.ManaCost, -spell.Level)),
        [SortSpells.New] = By(static (Spell spell) => NewItems?.Spells.Contains(spell.TypeId) != true),
    };

    private static readonly ElementalType?[] s_elementOrder =
    [
        ElementalType.Aether,
        ElementalType.Air,
        ElementalType.Morrowen,
        ElementalType.Earth,
        ElementalType.Fire,
        ElementalType.Neutral,
        ElementalType.Water,
    ];

    private static readonly HeroRoleType?[] s_roleOrder =
    [
        HeroRoleType.RoleDamage,
        HeroRoleType.RoleHealer,
        HeroRoleType.RoleInvalid,
        HeroRoleType.RoleSupport,
        HeroRoleType.RoleTank,
    ];

    private static Proto.Player.Inventory.Types.NewItems? NewItems => Init.Instance.Player.Inventory?.NewItems;

    private static int ElementRank(ElementalType? element) => Array.IndexOf(s_elementOrder, element);

    private static int RoleRank(HeroRoleType? role) => Array.IndexOf(s_roleOrder, role);

    private static Comparison<T?> ByName<T>(Func<T, LocalizationGlobals.LocalizedKey?> name)
        where T : class => By((T entry) => name(entry)?.GetLocalizedString(), StringComparer.CurrentCulture);

    private static Comparison<T?> By<T, TKey>(Func<T, TKey> key, IComparer<TKey>? comparer = null)
        where T : class =>
        (x, y) =>
            x is null || y is null
                ? (x is not null).CompareTo(y is not null)
                : (comparer ?? Comparer<TKey>.Default).Compare(key(x), key(y));
}
