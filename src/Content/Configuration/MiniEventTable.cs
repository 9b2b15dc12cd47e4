/*
 * Works out the mini event of a day from its number alone, and supplies the quests that such
 * events refer to. Themes and Hunts build fixed lists through WithPrizes and WithBoard; On picks
 * one entry and turns it into an event that names its quests by id, while Quests returns the full
 * definitions. The ids link the two, so they must come out the same on each call. Nothing is
 * stored, and the order of the lists is the schedule.
 */
using Brightoak.Rules;
using Proto;
using MiniEvent = Proto.LiveOps.MiniEvents.Types.MiniEvent;

namespace Brightoak.Content.Configuration;

/// <summary>One mini event a day. Those with prizes and those with a leaderboard take turns.</summary>
internal static class MiniEventTable
{
    /// <summary>The texts of a theme are the entries "mini:NAME", "mini:NAME_subtitle" and "mini:NAME_desc".</summary>
    private sealed record Theme(string Name, string Image, QuestDefinition[] Quests, params Modifier[] Modifiers)
    {
        /// <summary>Below it the player has no banner that day.</summary>
        public int PlayerLevel { get; init; } = FirstPlayerLevel;
    }

    /// <summary>The player level that opens mini events. Screens have no name for them, so they are no feature to unlock.</summary>
    public const int FirstPlayerLevel = 4;

    /// <summary>
    /// Returns the quests of all themes and hunts whatever the day, so that any id from On is found
    /// here. Quest ids are made from theme names, which must therefore be unique across both lists.
    /// </summary>
    public static IEnumerable<QuestDefinition> Quests() => Themes().Concat(Hunts()).SelectMany(static theme => theme.Quests);

    /// <summary>
    /// The time is the only input, so there is one event for all players. Someone below its player
    /// level gets no other theme instead.
    /// </summary>
    public static MiniEvent On(long time)
    {
        var day = GameCalendar.DayNumber(time);
        var themes = Themes();
        var hunts = Hunts();
        // Each round of themes ends with a hunt, each time for another family.
        var (round, turn) = Math.DivRem(day, themes.Length + 1);
        // Five themes and a hunt make a round of six days, and four hunts a cycle of 24. Day 17 is
        // round 2, turn 5, which is past the last theme, so hunts[2] gives scaled_hunt; day 29 is
        // back at goblin_hunt. The day number must not be negative, as the turn could then be a
        // negative index.
        var theme = turn < themes.Length ? themes[turn] : hunts[round % hunts.Length];
        return new()
        {
            Id = $"mini-{day}",
            TimeValidity = GameCalendar.DayOf(time),
            AvailableAtPlayerLevel = theme.PlayerLevel,
            QuestIds = { theme.Quests.Select(static quest => quest.Id) },
            Modifiers = { theme.Modifiers },
            Banner = new()
            {
                Image = theme.Image,
                Title = $"mini:{theme.Name}",
                SubTitle = $"mini:{theme.Name}_subtitle",
                Description = $"mini:{theme.Name}_desc",
            },
        };
    }

    /// <summary>
    /// The list begins and ends with prizes because a hunt, which has a leaderboard, follows it.
    /// Taking turns thus needs an odd number of themes. Adding or removing one also changes which
    /// theme falls on a given day.
    /// </summary>
    private static Theme[] Themes() =>
        [
            WithPrizes(
                "gold_rush",
                "gold_rush",
                static amount => QuestTable.Count(QuestType.GoldEarned, amount),
                [1000, 2000, 4000],
                ChestTable.Double,
                Doubled(ModifierType.GoldMultiplier, InventoryTransactionType.InsideOfChest)
            ),
            WithBoard(
                "expedition_rush",
                "long_road",
                QuestTable.Count(QuestType.ExpeditionsCompleted, 8),
                Doubled(ModifierType.ExpeditionTimeScale)
            ),
            WithPrizes(
                "salvage_day",
                "castle_forge",
                static pieces => QuestTable.Count(QuestType.GearSalvaged, pieces),
                [1, 2, 4],
                ChestTable.Gear,
                Doubled(ModifierType.ShardsMultiplier, InventoryTransactionType.GearSalvage)
            ),
            WithBoard(
                "arena_day",
                "flame_arena",
                QuestTable.Wins(LevelProgress.Types.GameMode.Arena, 10),
                Doubled(ModifierType.KeysMultiplier)
            ),
            WithPrizes(
                "essence_hunt",
                "dungeon_essence",
                static floors => QuestTable.Wins(LevelProgress.Types.GameMode.ElementalDungeon, floors),
                [1, 3, 5],
                ChestTable.Essence,
                new Modifier(Doubled(ModifierType.EssenceMultiplier, InventoryTransactionType.ElementalDungeon))
                {
                    Filters = new() { ElementsTokenType = { TokenType.Essence } },
                },
                Doubled(ModifierType.SoulFragments, InventoryTransactionType.ElementalDungeon)
            ) with
            {
                PlayerLevel = DungeonTable.PlayerLevel,
            },
        ];

    /// <summary>Goblins are everywhere, the others where events lead.</summary>
    private static Theme[] Hunts() =>
        [
            WithBoard("goblin_hunt", "goblin_woods", QuestTable.Hunt(CharacterTrait.Goblins, 100)),
            WithBoard("psion_hunt", "psion_hollow", QuestTable.Hunt(CharacterTrait.Psions, 30)) with
            {
                PlayerLevel = EventTable.PlayerLevel,
            },
            WithBoard("scaled_hunt", "scaled_canyon", QuestTable.Hunt(CharacterTrait.Scaled, 30)) with
            {
                PlayerLevel = EventTable.PlayerLevel,
            },
            WithBoard("restless_hunt", "dead_moor", QuestTable.Hunt(CharacterTrait.Restless, 40)) with
            {
                PlayerLevel = EventTable.PlayerLevel,
            },
        ];

    /// <summary>Three quests, one after the other. Surplus progress of one counts toward the next.</summary>
    private static Theme WithPrizes(
        string name,
        string image,
        Func<int, QuestGoal> goal,
        int[] targets,
        string lastChest,
        params Modifier[] modifiers
    )
    {
        // Matched with the targets by position: gold_rush pays 10 gems at 1000, 20 gems at 2000
        // and the chest at 4000. Exactly three targets are needed, as a fourth would run past the
        // end of this array and with two the chest would never be paid.
        Prize[] prizes = [Prizes.Gems(10), Prizes.Gems(20), Prizes.Chest(lastChest)];
        var quests = targets.Select(
            (target, step) =>
                new QuestDefinition
                {
                    Id = $"mini_{name}_{step + 1}",
                    Goal = goal(target),
                    Prize = prizes[step],
                }
        );
        // Spreading the query runs it here once, so the theme holds finished definitions.
        return new(name, image, [.. quests], modifiers);
    }

    /// <summary>The quest never ends. Its target is a good day's score, by which the inhabitants pace themselves.</summary>
    private static Theme WithBoard(string name, string image, QuestGoal goal, params Modifier[] modifiers) =>
        new(
            name,
            image,
            [
                new()
                {
                    // A single quest needs no step number. It carries no prize; the leaderboard
                    // id, shared by all themes of this kind, stands in its place.
                    Id = $"mini_{name}",
                    Goal = goal,
                    LeaderBoardId = PayoutTable.MiniEvent,
                },
            ],
            modifiers
        );

    /// <summary>
    /// Without transaction types IncludeIn stays empty, as for expedition_rush and arena_day. The
    /// essence_hunt theme copies the result to add a token filter.
    /// </summary>
    private static Modifier Doubled(ModifierType type, params InventoryTransactionType[] within) =>
        new()
        {
            ModifierType = type,
            Value = 2,
            IncludeIn = { within },
        };
}
