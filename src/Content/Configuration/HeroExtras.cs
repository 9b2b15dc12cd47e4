/*
 * Produces five independent protobuf tables, one for each internal method, with the help of Roster
 * and Elements. Private factories fill in ids, text keys and counts, and the callers then add the
 * requirements or exclusions that set a row apart. Backstories, elemental synergies and elemental
 * filters come from loops over the heroes and elements, so a new one gets its rows without an edit
 * here, but still needs its texts.
 */
using System.Text.Json;
using Proto;
using Proto.Config;
using AutoLoadout = Proto.AutoLoadouts.Types.AutoLoadout;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;
using HeroFill = Proto.AutoLoadouts.Types.HeroFillStrategy;
using SpellFill = Proto.AutoLoadouts.Types.SpellFillStrategy;

namespace Brightoak.Content.Configuration;

/// <summary>Tables that hang on the roster: skins, backstories, synergies, loadout filters and automatic loadouts.</summary>
internal static class HeroExtras
{
    /// <summary>
    /// Filters writes one row for each of these ids, so a new constant needs its row there.
    /// Elemental filters have no constant; their ids are deeper_dungeon_ plus the element's word.
    /// </summary>
    public const string DefaultFilter = "default";
    public const string NoEpicsFilter = "no_epics";
    public const string NoHealersFilter = "no_healers";
    public const string NoTanksFilter = "no_tanks";
    public const string NoEarthFilter = "no_earth";

    public static HeroSkins Skins() =>
        new()
        {
            HeroSkins_ =
            {
                Skin(CharacterTypeId.Otho, HeroSkinId.ArmoredOtho),
                Skin(CharacterTypeId.Otho, HeroSkinId.OthoFrozen),
                Skin(CharacterTypeId.Raebert, HeroSkinId.GoldenRaebert),
                Skin(CharacterTypeId.Dagmyr, HeroSkinId.ValkyrieDagmyr),
                Skin(CharacterTypeId.Raol, HeroSkinId.ChickenRaol),
                Skin(CharacterTypeId.Raol, HeroSkinId.SantaRaol),
            },
        };

    /// <summary>
    /// The enum name in snake case forms the keys, so Otho gives hro:otho_story and hro:otho_quote.
    /// Renaming an enum member therefore changes the texts that are looked up.
    /// </summary>
    public static HeroBackstories Backstories() =>
        new()
        {
            HeroBackstories_ =
            {
                from hero in Roster.Heroes
                let key = "MetaGameTexts/hro:" + JsonNamingPolicy.SnakeCaseLower.ConvertName(hero.Id.ToString())
                select new HeroBackstory
                {
                    Hero = hero.Id,
                    Entries =
                    {
                        new HeroBackstoryEntry { TextLocKeyId = key + "_story" },
                        new HeroBackstoryEntry { QuoteLocKeyId = key + "_quote" },
                    },
                },
            },
        };

    /// <summary>A synergy only adds to the power shown, so each one names something that the heroes really do for each other.</summary>
    public static Synergies Synergies()
    {
        // Needs Otho himself as the leader, with ImprovedTactics at level 1, and is worth 600
        // where each of the others is worth 300.
        var tactics = Synergy("tactics", 600);
        tactics.Heroes.Add(
            new Synergies.Types.HeroRequirement
            {
                Id = CharacterTypeId.Otho,
                IsLeader = true,
                PassivesOwned =
                {
                    new Synergies.Types.HeroRequirement.Types.PassiveOwned { Id = PassiveId.ImprovedTactics, Level = 1 },
                },
            }
        );
        var frontLine = Synergy("front_line", 300);
        frontLine.Roles.Add(new Synergies.Types.HeroRoleRequirement { Role = HeroRoleType.RoleTank, Count = 1 });
        frontLine.Roles.Add(new Synergies.Types.HeroRoleRequirement { Role = HeroRoleType.RoleHealer, Count = 1 });

        var table = new Synergies { Synergies_ = { tactics, frontLine } };
        foreach (var element in Elements.All)
        {
            // Takes three heroes of one element. The element's word becomes the title key, so it
            // has to differ from tactics and front_line.
            var kin = Synergy(Elements.Word(element), 300);
            kin.Elements.Add(new Synergies.Types.ElementalRequirement { Type = element, Count = 3 });
            table.Synergies_.Add(kin);
        }
        return table;
    }

    public static LevelLoadoutFilters Filters()
    {
        var table = new LevelLoadoutFilters { Filters = { Filter(DefaultFilter, "") } };
        foreach (var element in Elements.All)
        {
            // The id names one element, but the heroes barred are those of its opposite, and the
            // description names the barred one. The two strings of a row thus hold different words
            // on purpose.
            var barred = Elements.Opposite(element);
            var filter = Filter("deeper_dungeon_" + Elements.Word(element), "flt:no_" + Elements.Word(barred));
            filter.HeroesExcluding = new() { Elements = { barred } };
            table.Filters.Add(filter);
        }
        var noEpics = Filter(NoEpicsFilter, "flt:no_epics");
        noEpics.HeroesExcluding = new() { Rarities = { Rarity.Epic } };
        table.Filters.Add(noEpics);
        // The text keys of the last three rows spell out five heroes and five spells, while the
        // counts come from Roster.SquadSize. A change of the squad size needs new texts here.
        var noHealers = Filter(NoHealersFilter, "flt:5_heroes_5_spells_no_healers");
        noHealers.HeroesExcluding = new() { Roles = { HeroRoleType.RoleHealer } };
        table.Filters.Add(noHealers);
        var noTanks = Filter(NoTanksFilter, "flt:5_heroes_5_spells_no_tanks");
        noTanks.HeroesExcluding = new() { Roles = { HeroRoleType.RoleTank } };
        table.Filters.Add(noTanks);
        var noEarth = Filter(NoEarthFilter, "flt:5_heroes_5_spells_no_earth");
        noEarth.HeroesExcluding = new() { Elements = { ElementalType.Earth } };
        table.Filters.Add(noEarth);
        return table;
    }

    /// <summary>
    /// One recipe serves all the modes listed. A new GameModeType value joins by itself, as only
    /// the zero value and co-op are left out.
    /// </summary>
    public static AutoLoadouts AutoLoadouts()
    {
        // Loadout generation ignores the smaller squads of co-op.
        GameModeType[] modes = [.. Enum.GetValues<GameModeType>().Where(mode => mode != default && mode != GameModeType.CoopCampaign)];
        // The recipe with the most power is chosen, and healers have the least, so there must be no recipe without one.
        HeroRoleType[] roles = [HeroRoleType.RoleTank, HeroRoleType.RoleHealer];
        // Only one tank and one healer are fixed; the fill strategies pick the other heroes and
        // the spells by highest power.
        var recipe = new AutoLoadout
        {
            GameModes = { modes },
            Heroes = { roles.Select(static role => new AutoLoadout.Types.AutoHero { RoleType = role, Count = 1 }) },
            HeroFillStrategy = { HeroFill.HighestPower },
            SpellFillStrategy = { SpellFill.HighestPower },
        };
        return new() { Loadouts = { recipe } };
    }

    /// <summary>
    /// The asset id is the name of the enum member as written, such as OthoFrozen, so renaming the
    /// member asks for another asset.
    /// </summary>
    private static HeroSkin Skin(CharacterTypeId hero, HeroSkinId id) =>
        new()
        {
            Id = id,
            HeroId = hero,
            AssetId = id.ToString(),
        };

    private static Synergies.Types.Synergy Synergy(string name, int power) =>
        new()
        {
            Title = "syn:" + name,
            Description = $"syn:{name}_desc",
            PowerScore = power,
        };

    /// <summary>
    /// HeroesExcluding stays unset unless the caller fills it, and the default filter leaves it so.
    /// Spells are as many as heroes, in co-op three of each.
    /// </summary>
    private static LevelLoadoutFilter Filter(string id, string description) =>
        new()
        {
            Id = id,
            Description = description,
            HeroesCount = Roster.SquadSize,
            SpellsCount = Roster.SquadSize,
            CoopHeroesCount = 3,
            CoopSpellCount = 3,
        };
}
