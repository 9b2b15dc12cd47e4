using Brightoak.Rules;
using CharacterAssets;
using Proto;
using Proto.Player;
using static Proto.AutoLoadouts.Types;
using EquipTarget = Proto.Api.Session.MultiEquipGearUidRequest.Types.EquipTarget;
using GearPieceData = Proto.Player.Inventory.Types.GearPieceData;

/// <summary>Builds loadouts from what the player owns. With too few heroes or spells, a loadout stays short.</summary>
public static class LevelLoadoutExtensions
{
    private static Player Player => Init.Instance.Player;
    private static AutoLoadouts Recipes => Player.GameConfiguration.AutoLoadouts;

    extension(LevelLoadout)
    {
        public static LevelLoadout GenerateRandomLoadout(LevelLoadoutFilter filter)
        {
            var loadout = new LevelLoadout();
            new SlotFiller<CharacterTypeId>(loadout.Heroes, filter.HeroesCount, HeroCandidates(filter)).TakeRandom();
            AddRandomSpells(loadout, filter);
            return loadout;
        }

        public static LevelLoadout GenerateBalancedLoadout(LevelLoadoutFilter filter, ElementalEnhancement? enhancement) =>
            GenerateLoadout(filter, enhancement, Quota(tanks: 1, damage: 2, support: 1, healers: 1));

        public static LevelLoadout GenerateTankyLoadout(LevelLoadoutFilter filter, ElementalEnhancement? enhancement) =>
            GenerateLoadout(filter, enhancement, Quota(tanks: 2, damage: 1, support: 1, healers: 1));

        public static LevelLoadout GenerateOffensiveLoadout(LevelLoadoutFilter filter, ElementalEnhancement? enhancement) =>
            GenerateLoadout(filter, enhancement, Quota(tanks: 0, damage: 4, support: 1, healers: 0));

        /// <summary>Takes the strongest heroes that fit the role quota, then the strongest others, and random spells.</summary>
        public static LevelLoadout GenerateLoadout(
            LevelLoadoutFilter filter,
            ElementalEnhancement? enhancement,
            Dictionary<HeroRoleType, int> quota
        )
        {
            var loadout = new LevelLoadout();
            var candidates = HeroCandidates(filter);
            SortInventoryHeroesByPower(candidates, enhancement);
            var withinQuota = candidates.GroupBy(RoleOf).SelectMany(role => role.Take(quota.GetValueOrDefault(role.Key))).ToHashSet();
            var heroes = new SlotFiller<CharacterTypeId>(loadout.Heroes, filter.HeroesCount, candidates);
            heroes.Take(withinQuota.Contains);
            heroes.TakeAny();
            AddRandomSpells(loadout, filter);
            return loadout;
        }

        /// <summary>Fills each configured recipe for the mode and returns the strongest with its gear, or two nulls if there is none.</summary>
        public static (LevelLoadout? loadout, List<EquipTarget>? equipTargets) GenerateLoadoutWithGear(
            LevelLoadoutFilter filter,
            ElementalEnhancement? enhancement,
            GameplayConfig.Types.GameModeType gameMode
        )
        {
            var suggestions = Recipes
                .Loadouts.Where(recipe => recipe.GameModes.Contains(gameMode))
                .Select(recipe => GenerateLoadoutSuggestion(filter, enhancement, recipe));
            var best = suggestions.OrderByDescending(suggestion => suggestion.power).FirstOrDefault();
            return best.power > 0
                ? (best.loadout, GearTools.ToEquipTargets(OwnedHeroes(best.loadout), best.gear, onlyEmptySlots: false))
                : default;
        }

        public static (LevelLoadout loadout, List<List<GearInfo>> gear, float power) GenerateLoadoutSuggestion(
            LevelLoadoutFilter filter,
            ElementalEnhancement? enhancement,
            AutoLoadout autoLoadout
        )
        {
            var loadout = new LevelLoadout();
            GenerateHeroesSuggestions(loadout, filter, enhancement, autoLoadout);
            GenerateSpellsSuggestions(loadout, filter, autoLoadout);
            var gear = GearTools.GetAutoEquipSuggestions(OwnedHeroes(loadout), includeEquipped: true, onlyEmptySlots: false);
            var heroPower = loadout
                .Heroes.Zip(gear, (id, pieces) => HeroPower(id, enhancement, pieces.ConvertAll(info => info.GearPiece), null))
                .Sum();
            return (loadout, gear, heroPower + loadout.SpellIds.Sum(SpellPower));
        }

        public static void GenerateHeroesSuggestions(
            LevelLoadout loadout,
            LevelLoadoutFilter filter,
            ElementalEnhancement? enhancement,
            AutoLoadout autoLoadout
        )
        {
            var candidates = HeroCandidates(filter).OrderByDescending(id => HeroPower(id, enhancement, null, SoulBonus(id)));
            var heroes = new SlotFiller<CharacterTypeId>(loadout.Heroes, filter.HeroesCount, [.. candidates]);
            foreach (var entry in autoLoadout.Heroes)
                heroes.Take(id => AcceptHero(entry, id), Math.Max(entry.Count, 1));
            foreach (var strategy in autoLoadout.HeroFillStrategy)
                Fill(heroes, strategy, autoLoadout);
        }

        public static void GenerateSpellsSuggestions(LevelLoadout loadout, LevelLoadoutFilter filter, AutoLoadout autoLoadout)
        {
            var spells = new SlotFiller<SpellTypeId>(
                loadout.SpellIds,
                filter.SpellsCount,
                [.. SpellCandidates(filter).OrderByDescending(SpellPower)]
            );
            foreach (var entry in autoLoadout.Spells)
                spells.Take(id => AcceptSpell(entry, id), Math.Max(entry.Count, 1));
            // Unlike the heroes' strategies, these are authored last to first.
            foreach (var strategy in autoLoadout.SpellFillStrategy.Reverse())
                Fill(spells, strategy, autoLoadout);
        }

        public static bool AcceptHero(AutoLoadout.Types.AutoHero entry, CharacterTypeId id) =>
            entry.TypeCase switch
            {
                AutoLoadout.Types.AutoHero.TypeOneofCase.Category => GetHeroesFromCategory(entry.Category).Contains(id),
                AutoLoadout.Types.AutoHero.TypeOneofCase.Id => entry.Id == id,
                AutoLoadout.Types.AutoHero.TypeOneofCase.RoleType => entry.RoleType == RoleOf(id),
                _ => true,
            };

        public static bool AcceptSpell(AutoLoadout.Types.AutoSpell entry, SpellTypeId id) =>
            entry.TypeCase switch
            {
                AutoLoadout.Types.AutoSpell.TypeOneofCase.Category => GetSpellsFromCategory(entry.Category).Contains(id),
                AutoLoadout.Types.AutoSpell.TypeOneofCase.Id => entry.Id == id,
                _ => true,
            };

        public static IList<CharacterTypeId> GetHeroesFromCategory(string id) =>
            Recipes.HeroCategories.FirstOrDefault(category => category.Id == id)?.Ids ?? [];

        public static IList<SpellTypeId> GetSpellsFromCategory(string id) =>
            Recipes.SpellCategories.FirstOrDefault(category => category.Id == id)?.Ids ?? [];

        public static (
            CharacterDef characterDef,
            Inventory.Types.Hero? inventoryHero,
            Proto.Config.Hero? heroDef
        ) GetAllHeroInfoFromInventory(CharacterTypeId id) =>
            (NewCharacterAssets.Instance!.GetCharacterDef(id, ""), Player.Inventory.FindHero(id), World.GetHeroDef(id));

        /// <summary>Sorts in place, the strongest first. Heroes of equal power keep their order.</summary>
        public static void SortInventoryHeroesByPower(List<CharacterTypeId> heroes, ElementalEnhancement? enhancement)
        {
            var sorted = heroes
                .OrderByDescending(id => HeroPower(id, enhancement, Player.Inventory.FindHero(id)?.Gear, SoulBonus(id)))
                .ToList();
            heroes.Clear();
            heroes.AddRange(sorted);
        }
    }

    private static List<CharacterTypeId> HeroCandidates(LevelLoadoutFilter filter) =>
        [.. Player.Inventory.Heroes.Select(hero => hero.Id).Where(id => filter.IsHeroValid(id))];

    private static List<SpellTypeId> SpellCandidates(LevelLoadoutFilter filter) =>
        [.. Player.Inventory.Spells.Select(spell => spell.TypeId).Where(id => filter.IsSpellValid(id))];

    private static void AddRandomSpells(LevelLoadout loadout, LevelLoadoutFilter filter) =>
        new SlotFiller<SpellTypeId>(loadout.SpellIds, filter.SpellsCount, SpellCandidates(filter)).TakeRandom();

    private static Dictionary<HeroRoleType, int> Quota(int tanks, int damage, int support, int healers) =>
        new()
        {
            [HeroRoleType.RoleTank] = tanks,
            [HeroRoleType.RoleDamage] = damage,
            [HeroRoleType.RoleSupport] = support,
            [HeroRoleType.RoleHealer] = healers,
        };

    private static HeroRoleType RoleOf(CharacterTypeId id) => World.GetHeroDef(id)?.RoleType ?? HeroRoleType.RoleInvalid;

    private static List<Inventory.Types.Hero> OwnedHeroes(LevelLoadout loadout) =>
        [.. loadout.Heroes.Select(id => Player.Inventory.FindHero(id)!)];

    private static void Fill(SlotFiller<CharacterTypeId> heroes, HeroFillStrategy strategy, AutoLoadout recipe)
    {
        switch (strategy)
        {
            case HeroFillStrategy.HighestPower:
                heroes.TakeAny();
                break;
            case HeroFillStrategy.HeroesListPrioritized:
                foreach (var entry in recipe.Heroes)
                    heroes.Take(id => AcceptHero(entry, id));
                break;
            case HeroFillStrategy.Random:
                heroes.TakeRandom();
                break;
            default:
                heroes.Take(id => RoleOf(id) == RoleWantedBy(strategy));
                break;
        }
    }

    private static HeroRoleType? RoleWantedBy(HeroFillStrategy strategy) =>
        strategy switch
        {
            HeroFillStrategy.Tank => HeroRoleType.RoleTank,
            HeroFillStrategy.Healer => HeroRoleType.RoleHealer,
            HeroFillStrategy.Support => HeroRoleType.RoleSupport,
            HeroFillStrategy.DamageDealer => HeroRoleType.RoleDamage,
            _ => null,
        };

    private static void Fill(SlotFiller<SpellTypeId> spells, SpellFillStrategy strategy, AutoLoadout recipe)
    {
        switch (strategy)
        {
            case SpellFillStrategy.HighestPower:
                spells.TakeAny();
                break;
            case SpellFillStrategy.SpellsListPrioritized:
                foreach (var entry in recipe.Spells)
                    spells.Take(id => AcceptSpell(entry, id));
                break;
            case SpellFillStrategy.Random:
                spells.TakeRandom();
                break;
        }
    }

    private static float HeroPower(
        CharacterTypeId id,
        ElementalEnhancement? enhancement,
        IReadOnlyList<GearPieceData>? gear,
        StatBonusDef? extra
    )
    {
        if (GetAllHeroInfoFromInventory(id) is not (var character, { } owned, { } def))
            return 0;
        var level = Player.MetaGame.GetAdjustedHeroLevelFromInventory(id, enhancement);
        return MetaGameTools.CalcHeroPower(
            character,
            level,
            owned.SpecialAbilityLevel,
            def.ElementalType,
            gear,
            owned.PassivesOwned,
            1,
            extra
        );
    }

    private static StatBonusDef? SoulBonus(CharacterTypeId id) =>
        Player.MetaGame.GetSoulBoundToHero(id)?.Stats is { } stats ? new StatBonusDef(stats) : null;

    private static float SpellPower(SpellTypeId id) =>
        id.GetSpellAssetDef() is { } def && id.GetInventorySpell() is { } spell
            ? MetaGameTools.CalcSpellPower(def, spell.Level, spell.AspectLevel)
            : 0;
}
