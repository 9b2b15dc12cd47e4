/*
 * Reports values that name something which doesn't exist. Run passes each set value to Resolve,
 * which picks the kind of reference from the value's type, or for a string from its owner and
 * field name, and then from its look as a text key. The targets are the ids collected from the
 * same values, the campaign's level references, and the files and tables of the world. A null
 * result means that the value is no reference, so a new kind of reference stays unchecked until an
 * arm is added for it.
 */
using System.Text.RegularExpressions;
using Brightoak.Content.Configuration;
using Proto;
using static LocalizationEntries;
using GearId = Proto.GearPiece.Types.GearId;

namespace Brightoak.Content.Validation;

/// <summary>Every id names something that exists. Images are left out, since any address gets a stand-in.</summary>
internal sealed partial class ReferenceCheck(WorldSnapshot world, List<FieldValue> values)
{
    /// <summary>
    /// Groups the values of "id" fields by the name of the message that has them. A message that
    /// merely refers to something is kept apart from the one that defines it: the id of a
    /// ChestPrize is sought under "Chest", so it can't confirm itself.
    /// </summary>
    private readonly ILookup<string, object> _ids = values
        .Where(value => value.Field.Name == "id")
        .ToLookup(value => value.Owner, value => value.Value);
    /// <summary>
    /// Levels are referred to by their full_level_ref and not by an "id" field, so _ids can't
    /// answer for them. Levels of hidden areas are included.
    /// </summary>
    private readonly HashSet<string> _levelRefs =
    [
        .. world.Config.Campaign.Pois.SelectMany(area => area.Levels).Select(level => level.FullLevelRef),
    ];

    /// <summary>"prefix:entry", with or without "Table/" in front and brackets around.</summary>
    [GeneratedRegex(@"^\[?(?:(?<table>\w+)/)?(?<entry>[a-z]+:[^\s\]]+)\]?$")]
    private static partial Regex TextKey { get; }

    private ContentIndex Files => world.Files;

    /// <summary>
    /// FieldValue.Collect keeps list entries even when they are empty or zero, so unset values are
    /// skipped here; otherwise an empty string in a list could be reported as a missing id.
    /// </summary>
    public IEnumerable<Problem> Run() =>
        from value in values
        where !FieldValue.IsUnset(value.Value)
        let reference = Resolve(value)
        where reference is { Exists: false }
        select new Problem(value.Path, $"no {reference.Value.Kind} '{NameOf(value.Value)}'");

    /// <summary>
    /// A hero or skin is checked as a whole message, so the problem shows its id instead of
    /// printing the whole message.
    /// </summary>
    private static object NameOf(object value) =>
        value switch
        {
            Proto.Config.HeroSkin skin => skin.AssetId,
            Proto.Config.Hero hero => hero.Id,
            _ => value,
        };

    /// <summary>Returns null for a value that is no reference.</summary>
    private (string Kind, bool Exists)? Resolve(FieldValue value) =>
        value.Value switch
        {
            Proto.Config.Hero hero => ("drawings of hero", Brightoak.Art.Heroes.IsDrawn(hero.Id.ToString())),
            CharacterTypeId id => ("hero", world.Config.FindHero(id) is not null && Files.Characters.Contains(id)),
            SpellTypeId id => ("spell", world.Config.FindSpell(id) is not null && Files.Spells.Contains(id)),
            PassiveId id => ("passive", Files.Passives.Contains(id)),
            GearId id => ("gear", Files.Catalogue.GearKinds.Any(kind => kind.Id == id)),
            HeroSoulId id => Defined("soul", "HeroSoul", id),
            HeroSkinId id when id != HeroSkinId.Default => Defined("skin", "HeroSkin", id),
            Proto.Config.HeroSkin skin => ("alternative skin", Files.Skins.Contains((skin.HeroId, skin.AssetId))),
            RandomStatBonusId id => Defined("bonus table", "RandomStatBonus", id),
            TimedCurrencyRulesId id => Defined("ticket rules", "TimedCurrencyRules", id),
            StoryId id => Defined("story", "StorySequence", id),
            string text => ResolveId(value.Owner, value.Field.Name, text) ?? ResolveText(value, text),
            _ => null,
        };

    /// <summary>
    /// The first arm that fits wins, so the order matters. The owner is given where a field name
    /// such as "id" says too little, and a discard where the field name is enough. A string with
    /// the level prefix counts as a level in whatever field it stands, unless an earlier arm takes
    /// it. Null passes the string on to ResolveText; because this method goes first, a song with a
    /// tag, such as "song:tag", is not taken for a text key.
    /// </summary>
    private (string, bool)? ResolveId(string owner, string field, string id) =>
        (owner, field) switch
        {
            ("ChestPrize", "id") or (_, "chest_id" or "reward_chests" or "level_up_chest_id_cycle") => Defined("chest", "Chest", id),
            (_, "loot_table_id" or "repeat_win_loot_table_id" or "replay_reward") => Defined("loot", "Loot", id),
            (_, "drop_table_id" or "drop_table_ids") => Defined("drop table", "DropTable", id),
            ("FixedQuest", "id") or ("DailyMissionDay", "ids") or (_, "quest_ids" or "required_quests_completed") => Defined(
                "quest",
                "QuestDefinition",
                id
            ),
            (_, "loadout_filter_id" or "default_loadout_filter") => Defined("filter", "LevelLoadoutFilter", id),
            ("QuestDefinition", "leader_board_id") or (_, "leaderboard_payout_id" or "trophy_leaderboard_payout_id") => Defined(
                "payout",
                "LeaderBoardPayouts",
                id
            ),
            ("PoiCompleted", "id") or (_, "pois" or "intro_poi" or "unlocked_by_clearing_poi") => Defined("area", "Area", id),
            _ when field.EndsWith("level_ref") || field.EndsWith("level_refs") || id.StartsWith(CampaignTable.LevelPrefix) => (
                "level",
                _levelRefs.Contains(id)
            ),
            _ when field.EndsWith("level_path") => ("map", Files.Maps.Contains(id)),
            (_, "level_id") => ("map or area", Files.Maps.Contains(id) || _ids["Area"].Contains(id)),
            (_, "boss_id") => Defined("boss", "MegaBossEvent", id),
            (_, "bot_battle_id") => Defined("bot battle", "BotBattleEvent", id),
            (_, "template_id") => Defined("bot template", "Template", id),
            (_, "article_id") => Defined("article", "Article", id),
            (_, "ui_id") => ("shop tile", ShopTable.TileIds.Contains(id)),
            _ when field.EndsWith("catalog_tag") => ("store price", world.StoreTags.Contains(id)),
            // A tag may follow the song's name.
            (_, "music" or "music_id") => ("music", Files.Music.Contains(id.Split(':')[0])),
            (_, "env_audio") => ("environment", Enum.TryParse<GlobalAudioHandler.Environment>(id, true, out _)),
            _ => null,
        };

    /// <summary>
    /// Finds out whether a string that is no id is a text key, first by its shape and then by its
    /// place in the configuration.
    /// </summary>
    private (string, bool)? ResolveText(FieldValue value, string text)
    {
        // "[Menu/ui:ok]" gives the table "Menu" and the entry "ui:ok". A bare "ui:ok" leaves the
        // table group empty, and Text then accepts the entry from any table. Strings that don't
        // match go on to the switch, which takes the path's first name:
        // "tutorials[3].steps[0].text" counts as "tutorials".
        if (TextKey.Match(text) is { Success: true } key)
            return Text(key.Groups["table"].Value, key.Groups["entry"].Value);

        // These keys have no prefix to recognise them by.
        return (value.Path.Split('.', '[')[0], value.Field.Name) switch
        {
            ("tutorials", "text" or "button_text") => Text(LOC_TUTORIAL_TEXTS, text),
            ("story_sequences", "text") => Text(LOC_STORY_TEXTS, text),
            ("dialogues", "text") => Text(LOC_DIALOGUE_TEXTS, text),
            ("almanac", "text" or "title") => Text(LOC_ALMANAC_TEXTS, text),
            ("reminders", "localized_text" or "localized_title_text") => Text("", text),
            _ => null,
        };
    }

    /// <param name="table">Empty where the screen that shows the text picks the table.</param>
    private (string, bool) Text(string table, string entry) =>
        ("text", Files.Texts.Any(texts => (table == "" || table == texts.Key) && texts.Value.ContainsKey(entry)));

    /// <summary>
    /// The lookup gives an empty sequence for a message name that it doesn't have, so a misspelled
    /// one makes each such reference look missing. Ids are compared as objects, so an enum id must
    /// have the same enum type as the defining field.
    /// </summary>
    private (string, bool) Defined(string kind, string message, object id) => (kind, _ids[message].Contains(id));
}
