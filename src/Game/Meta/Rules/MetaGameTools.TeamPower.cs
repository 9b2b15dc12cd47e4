using CharacterAssets;
using Google.Protobuf.Collections;
using Proto;
using Proto.Config;
using GearPieceData = Proto.Player.Inventory.Types.GearPieceData;
using OwnedHero = Proto.Player.Inventory.Types.Hero;
using Passive = Proto.Player.Inventory.Types.Passive;
using Synergy = Proto.Synergies.Types.Synergy;

// The power of a team and its synergies. The sums ignore spell aspects.
public sealed partial class MetaGameTools
{
    private sealed record Member(OwnedHero Hero, IReadOnlyList<GearPieceData> Gear, Proto.StatBonusDef? SoulStats);

    private const int MaxSynergies = 6;

    private static MetaGameTools Current => Init.Instance.Player.MetaGame;

    /// <summary>Returns the power of a team of owned heroes. Empty slots are removed from <paramref name="heroes"/> itself.</summary>
    /// <param name="elementalEnhancement">Extra levels by element.</param>
    /// <param name="synergies">The synergies to count; null for those that the team meets.</param>
    /// <param name="heroGearOverrides">Gear to score in place of what each hero wears, in the order of the heroes.</param>
    public static float CalcHeroesPower(
        List<CharacterTypeId> heroes,
        CharacterTypeId heroLeader,
        Dictionary<ElementalType, int>? elementalEnhancement = null,
        List<Synergy>? synergies = null,
        bool getSynergiesIfNull = true,
        List<RepeatedField<GearPieceData>>? heroGearOverrides = null
    )
    {
        heroes.RemoveAll(id => id == CharacterTypeId.None);
        var squad = new List<Member>();
        for (var i = 0; i < heroes.Count; i++)
            if (Current.Inventory.FindHero(heroes[i]) is { } hero)
                squad.Add(new Member(hero, heroGearOverrides?[i] ?? hero.Gear, Current.GetSoulBoundToHero(hero.Id)?.Stats));
        synergies ??= GetHeroSynergies(heroes, heroLeader);
        return CalcSquadPower(squad, heroLeader, elementalEnhancement) + synergies.Sum(synergy => synergy.PowerScore);
    }

    /// <summary>Scores a loadout by what it carries itself, so another player's loadout does not gain from the viewer's souls.</summary>
    public static (float heroes, float spells) CalcLoadoutPower(LoadoutInstance loadoutInstance)
    {
        var squad = loadoutInstance.Heroes.Where(entry => World.GetHeroDef(entry.HeroId) is not null).Select(ToMember).ToList();
        var heroes = CalcSquadPower(squad, loadoutInstance.HeroLeader, null);
        foreach (
            var synergy in GetHeroSynergies([.. squad.Select(member => member.Hero.Id)], loadoutInstance.HeroLeader, loadoutInstance.Heroes)
        )
            heroes += synergy.PowerScore;

        var spells = 0f;
        foreach (var spell in loadoutInstance.Spells)
            spells += BaseSpellPower(spell.SpellId, spell.Level);
        return (heroes, spells);
    }

    /// <summary>Spells that the player does not own count for nothing.</summary>
    public static float CalcSpellsPower(List<SpellTypeId> spells)
    {
        var power = 0f;
        foreach (var id in spells)
            power += BaseSpellPower(id, Current.Inventory.FindSpell(id)?.Level ?? 0);
        return power;
    }

    /// <summary>Returns the first six synergies that a team meets, at most one of each title.</summary>
    /// <param name="loadoutHeroes">The heroes' levels and passives; null to take them from the player's inventory.</param>
    public static List<Synergy> GetHeroSynergies(
        List<CharacterTypeId> heroes,
        CharacterTypeId leaderHero,
        RepeatedField<LoadoutInstance.Types.Hero>? loadoutHeroes = null
    )
    {
        var team = heroes.Where(id => id != CharacterTypeId.None).ToList();
        var defs = team.Select(World.GetHeroDef).OfType<Hero>().ToList();
        var ranges = team.Select(id => id.GetCharacterDef()?.GetAttackRangeType(null)).ToList();
        return [.. Current.Config.Synergies.Synergies_.Where(IsMet).DistinctBy(synergy => synergy.Title).Take(MaxSynergies)];

        bool IsMet(Synergy synergy) =>
            synergy.Heroes.All(need =>
                team.Contains(need.Id) && (!need.IsLeader || leaderHero == need.Id) && IsTrained(FindHero(need.Id), need)
            )
            && synergy.AttackRanges.All(need => ranges.Count(range => range == need.Type) >= Math.Max(need.Count, 1))
            && synergy.Elements.All(need => defs.Count(def => def.ElementalType == need.Type) >= need.Count)
            && synergy.Roles.All(need => defs.Count(def => def.RoleType == need.Role) >= need.Count);

        OwnedHero? FindHero(CharacterTypeId id) =>
            loadoutHeroes is null
                ? Current.Inventory.FindHero(id)
                : loadoutHeroes.Where(entry => entry.HeroId == id).Select(ToMember).FirstOrDefault()?.Hero;
    }

    private static bool IsTrained(OwnedHero? hero, Synergies.Types.HeroRequirement need) =>
        (hero?.SpecialAbilityLevel ?? 0) >= need.SpecialAbilityLevel
        && need.PassivesOwned.All(required =>
            hero?.PassivesOwned.Any(passive => passive.Id == required.Id && passive.Level >= required.Level) == true
        );

    private static float BaseSpellPower(SpellTypeId id, int level) => id.GetSpellAssetDef() is { } def ? CalcSpellPower(def, level, 0) : 0;

    private static Member ToMember(LoadoutInstance.Types.Hero entry)
    {
        var hero = new OwnedHero
        {
            Id = entry.HeroId,
            Level = entry.Level,
            SpecialAbilityLevel = entry.SpecialAbilityLevel,
            Gear = { entry.GearPieces.Select(gear => new GearPieceData { Id = gear.GearId, Level = gear.Level }) },
            PassivesOwned = { entry.Passives.Select(passive => new Passive { Id = passive.PassiveId, Level = passive.Level }) },
        };
        return new Member(hero, hero.Gear, entry.HeroSoul?.Stats);
    }

    private static float CalcSquadPower(List<Member> squad, CharacterTypeId leader, Dictionary<ElementalType, int>? levelsByElement)
    {
        var bonuses = GetSquadBonuses(squad, leader);
        var power = 0f;
        for (var i = 0; i < squad.Count; i++)
        {
            var (hero, gear, soulStats) = squad[i];
            if (World.GetHeroDef(hero.Id) is not { } def || hero.Id.GetCharacterDef() is not { } character)
                continue;
            if (soulStats is not null)
                bonuses[i].AddBonuses(soulStats);
            var level =
                Current.GetRarityCorrectedHeroLevel(def.Rarity, hero.Level) + (levelsByElement?.GetValueOrDefault(def.ElementalType) ?? 0);
            power += CalcHeroPower(character, level, hero.SpecialAbilityLevel, def.ElementalType, gear, hero.PassivesOwned, 1, bonuses[i]);
        }
        return power;
    }

    /// <summary>Returns for each member the stats that the squad's passives grant it.</summary>
    private static List<StatBonusDef> GetSquadBonuses(List<Member> squad, CharacterTypeId leader)
    {
        var ids = squad.ConvertAll(member => member.Hero.Id);
        var bonuses = squad.ConvertAll(_ => new StatBonusDef());
        for (var i = 0; i < squad.Count; i++)
            foreach (var passive in squad[i].Hero.PassivesOwned)
            {
                if (passive.Level < 1 || World.GetPassiveDef(passive.Id) is not { Trigger: PassiveDef.TriggerType.SquadCreation } def)
                    continue;
                var bonus = def.GetSquadStatBonuses(passive.Level - 1, ids[i], ids[i] == leader, ids);
                if (def.EffectAppliesTo == PassiveDef.AppliesTo.Owner)
                    bonuses[i].AddBonuses(bonus);
                else if (def.EffectAppliesTo == PassiveDef.AppliesTo.Squad)
                    bonuses.ForEach(memberBonus => memberBonus.AddBonuses(bonus));
            }
        return bonuses;
    }
}
