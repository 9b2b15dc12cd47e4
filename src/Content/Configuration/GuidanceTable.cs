/*
 * Builds the story sequences, main menu reminders and help articles of the configuration as
 * protobuf messages. Stories, Reminders and Almanac are the ways in; each writes its content as
 * short rows and hands them to a private helper that fills in what the rows share. The rows hold
 * no text for the player: the helpers derive text keys from ids, so renaming an id also renames
 * the keys it needs. No state is kept, and a call builds its messages anew.
 */
using Proto;
using Proto.Config;
using Article = Proto.Config.Almanac.Types.Article;
using BubblePosition = Proto.Reminder.Types.Bubble.Types.Position;
using State = Proto.Trigger.Types.State;

namespace Brightoak.Content.Configuration;

/// <summary>What the game tells the player: stories, reminders and the almanac.</summary>
internal static class GuidanceTable
{
    /// <summary>
    /// Openings and the back story play this piece, closings play Epilogue.
    /// </summary>
    private const string Prologue = "st_mus_story_prologue";
    private const string Epilogue = "st_mus_story_epilogue";

    /// <summary>One image name for each page. A page's text is the entry "key_N" of the story table.</summary>
    public static IEnumerable<StorySequence> Stories() =>
        [
            // The onboarding funnel counts on exactly nine pages.
            Story(
                StoryId.BackStory,
                "back_story",
                Prologue,
                "oak",
                "oak",
                "falling_leaves",
                "falling_leaves",
                "dark_woods",
                "dark_woods",
                "friends",
                "friends",
                "friends"
            ),
            Story(StoryId.TheLastFreeCityOpening, "city_opening", Prologue, "friends", "siege"),
            Story(StoryId.TheLastFreeCityClosing, "city_closing", Epilogue, "friends", "dark_woods"),
            Story(StoryId.TheBlastedWoodsOpening, "woods_opening", Prologue, "dark_woods", "gnawed_oak"),
            Story(StoryId.TheBlastedWoodsClosing, "woods_closing", Epilogue, "fallen_troll", "old_trail"),
            Story(StoryId.TheBanditTrailOpening, "trail_opening", Prologue, "bandits", "old_trail"),
            Story(StoryId.TheBanditTrailClosing, "trail_closing", Epilogue, "friends", "oak"),
            Story(StoryId.TheHauntedKeepOpening, "keep_opening", Prologue, "open_graves", "open_graves", "haunted_keep"),
            Story(StoryId.TheHauntedKeepClosing, "keep_closing", Epilogue, "haunted_keep", "thaw", "thaw", "lichs_tower"),
            Story(StoryId.LichTowerOpening, "tower_opening", Prologue, "lichs_tower", "lich", "lich", "tower_door"),
            Story(
                StoryId.TheEndStoryClosing,
                "end_closing",
                Epilogue,
                "lich",
                "fallen_tower",
                "fallen_tower",
                "way_home",
                "way_home",
                "homecoming",
                "homecoming"
            ),
        ];

    /// <summary>
    /// The hours of a row are the reminder's own cooldown, while those of NotLately count from what
    /// the player last did. So dungeon_open has a cooldown of 20 hours, but its state looks at 24
    /// hours since an elemental dungeon was started.
    /// </summary>
    public static IEnumerable<Reminder> Reminders() =>
        [
            Reminder(
                "daily_boxes",
                UIElementId.ElementMainmenuGamemodepanelDailyBonus,
                BubblePosition.AboveCenter,
                priority: 6,
                hours: 20,
                TutorialTable.TilesCovered()
            ),
            Reminder(
                "expedition_done",
                UIElementId.ElementMainmenuGamemodepanelExpedition,
                BubblePosition.AboveCenter,
                priority: 5,
                hours: 1,
                TutorialTable.TilesUncovered(),
                new State { RunningExpedition = new() { State = RunningExpeditionTrigger.Types.ExpeditionState.CanCollect } }
            ),
            Reminder(
                "dungeon_open",
                UIElementId.ElementMainmenuGamemodepanelElementalDungeon,
                BubblePosition.AboveLeft,
                priority: 2,
                hours: 20,
                Unlocked(FeatureId.ElementalDungeon),
                // A dungeon that the player has already seen today isn't new.
                NotLately(PlayerInteraction.ElementalDungeonStart, hours: 24),
                TutorialTable.TilesUncovered(),
                new State { ElementalDungeonOpenState = new() { IsOpen = true } }
            ),
            Reminder(
                "event_live",
                UIElementId.ElementMainmenuBannerSpecialEvent,
                BubblePosition.BelowCenter,
                priority: 2,
                hours: 12,
                Unlocked(FeatureId.SpecialEvent),
                NotLately(PlayerInteraction.ActiveEventAnyModeStart, hours: 12),
                new State { SpecialEventState = new() { State = SpecialEventStateTrigger.Types.SpecialEventState.Live } }
            ),
        ];

    /// <summary>
    /// The articles of both sections end up in one list, so an article id has to be unique across
    /// the whole almanac.
    /// </summary>
    public static Almanac Almanac()
    {
        var almanac = new Almanac();
        // The first word of a pair is the article's id and the stem of its texts, the second only
        // picks the picture: squad is shown with large_icon_knight.
        AddSection(almanac, "battle", ("squad", "knight"), ("spells", "book"), ("elements", "flame"), ("side_effects", "stars"));
        AddSection(almanac, "growth", ("cards", "cards"), ("gear", "vest"), ("passives", "medal"), ("souls", "orb"));
        return almanac;
    }

    /// <summary>
    /// Numbers the page texts from 1 in the order of the sprite names, so a text follows the
    /// position and not the image. The nine names of back_story give back_story_1 to back_story_9,
    /// and the first two share the oak image. A page inserted in the middle shifts the number of
    /// every later one, and their texts must move along.
    /// </summary>
    private static StorySequence Story(StoryId id, string key, string music, params string[] spriteNames) =>
        new()
        {
            Id = id,
            AddressableAddressPrefix = "Stories/BackStory",
            MusicId = music,
            Steps =
            {
                spriteNames.Select(
                    (spriteName, index) => new StorySequence.Types.Step { ImageName = spriteName, Text = $"{key}_{index + 1}" }
                ),
            },
        };

    /// <summary>
    /// Describes a player who already has the feature. The level that brings it is set in
    /// MetaGameTable.FeaturesAt.
    /// </summary>
    private static State Unlocked(FeatureId feature) =>
        new()
        {
            FeatureUnlockedState = new() { Id = feature, IsUnlocked = true },
        };

    private static State NotLately(PlayerInteraction interaction, int hours) =>
        new()
        {
            TimeSinceInteraction = new() { Type = interaction, HoursSinceInteraction = hours },
        };

    /// <summary>
    /// Puts the game mode panel of the main menu and a range of player levels before the given
    /// states, so a row lists only what is special to it. The id also forms the text keys:
    /// expedition_done needs the texts reminder_expedition_done_title and reminder_expedition_done.
    /// </summary>
    private static Reminder Reminder(
        string id,
        UIElementId target,
        BubblePosition position,
        int priority,
        int hours,
        params State[] states
    ) =>
        new()
        {
            Id = id,
            Priority = priority,
            CooldownHours = hours,
            TriggerCondition = new()
            {
                MainMenu = new() { Panel = MainMenuScene.Types.Panel.Gamemode },
                State =
                {
                    new State
                    {
                        // Reminders start at level 3 even for a feature that opens sooner, such as
                        // the daily bonus at level 2. The range ends at the top level, so no
                        // player grows out of them.
                        PlayerAtLevelRange = new() { MinLevel = 3, MaxLevel = Curves.TopPlayerLevel },
                    },
                    states,
                },
            },
            Bubble = new()
            {
                Target = target,
                Position = position,
                LocalizedTitleText = $"reminder_{id}_title",
                LocalizedText = $"reminder_{id}",
            },
        };

    /// <summary>
    /// Lists the articles by id in the section and in full in the almanac. Both come from the same
    /// array, so an entry can't point to an article that is missing.
    /// </summary>
    private static void AddSection(Almanac almanac, string name, params (string Id, string Icon)[] articles)
    {
        almanac.Sections.Add(
            new Almanac.Types.Section
            {
                Title = "section_" + name,
                Entries = { articles.Select(article => new Almanac.Types.Section.Types.SectionEntry { ArticleId = article.Id }) },
            }
        );
        // An article has four blocks in a fixed order: title, picture and two paragraphs. The id
        // squad needs the texts squad_title, squad_1 and squad_2.
        almanac.Articles.Add(
            articles.Select(article => new Article
            {
                Id = article.Id,
                Content =
                {
                    new Article.Types.Content { Title = new() { Text = article.Id + "_title" } },
                    new Article.Types.Content
                    {
                        Image = new() { Address = "Art/large_icon_" + article.Icon, Height = 200 },
                    },
                    new Article.Types.Content { Text = new() { Text_ = article.Id + "_1" } },
                    new Article.Types.Content { Text = new() { Text_ = article.Id + "_2" } },
                },
            })
        );
    }
}
