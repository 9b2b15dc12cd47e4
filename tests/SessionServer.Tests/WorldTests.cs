using System.Collections;
using System.Text.Json;
using System.Text.RegularExpressions;
using Google.Protobuf.Reflection;
using Proto.Config;

namespace Brightoak.Server.Tests;

public class WorldTests
{
    private static readonly GameWorld s_world = GameWorld.Authored;
    private static readonly AuthoredFiles s_files = AuthoredFiles.Read();

    [Theory]
    [InlineData("2027-01-31T23:59:59Z")]
    [InlineData("2027-02-01T00:00:00Z")]
    [InlineData("2028-02-29T12:00:00Z")]
    public void TheWorldIsWholeAtAwkwardMoments(string moment)
    {
        var now = DateTimeOffset.Parse(moment).ToUnixTimeSeconds();
        var config = s_world.Configuration(now);
        var problems = string.Join('\n', Problems(config, now));
        Assert.True(problems == "", problems);
        Assert.Contains(s_world.Events(now).Events, run => run.TimeValidity.IsInRange(now));
        Assert.True(s_world.ArenaModes(now).Count(mode => mode.StartTime <= now && now < mode.StartTime + mode.Duration) >= 2);
    }

    [Fact]
    public void PlantedFaultsAreFound()
    {
        var now = SampleServer.StartTime.ToUnixTimeSeconds();
        (Action<GameConfiguration> Plant, string Place)[] faults =
        [
            (config => config.Campaign.Pois[1].Levels[3].RewardChests[0] = "x", "pois[1].levels[3].reward_chests[0]"),
            (config => config.Campaign.Pois[1].Title = "poi:nowhere", "pois[1].title"),
            (config => config.Loots.Loots_.Add(config.Loots.Loots_[0]), "loots.loots"),
            (config => config.Heroes.Heroes_.RemoveAt(0), "no hero"),
        ];
        foreach (var (plant, place) in faults)
        {
            var config = s_world.Configuration(now);
            plant(config);
            Assert.Contains(Problems(config, now), problem => problem.Contains(place));
        }
    }

    private static IEnumerable<string> Problems(GameConfiguration config, long now)
    {
        IMessage[] roots =
        [
            config,
            s_world.MetaGame,
            s_world.Events(now),
            s_world.Banners(now),
            s_world.Shop(now, 14),
            s_world.Bots,
            s_world.PvpModes,
            s_world.Ads,
            s_world.WelcomeMail,
            s_world.FirstPurchasePlan,
        ];
        var values = roots.SelectMany(root => Walk(root, root.Descriptor.Name)).ToList();
        IEnumerable<string> Ids(string owner) =>
            values.Where(entry => entry.Field.Name == "id" && entry.Field.ContainingType.Name == owner).Select(entry => $"{entry.Value}");

        // Strings are resolved by the name of their field.
        (Regex Field, HashSet<string> Ids)[] references =
        [
            (new("ChestPrize.id|chest_id|reward_chests"), [.. config.Chests.Chests.Select(chest => chest.Id)]),
            (new("loot_table_id|replay_reward"), [.. Ids("Loot")]),
            (new("drop_table_id"), [.. Ids("DropTable")]),
            (new("FixedQuest.id|quest_ids|quests_completed|DailyMissionDay.ids"), [.. Ids("QuestDefinition")]),
            (new("loadout_filter"), [.. Ids("LevelLoadoutFilter")]),
            (new("payout_id"), [.. Ids("LeaderBoardPayouts")]),
            (new("poi$|pois$|PoiCompleted.id"), [.. Ids("Area")]),
            (new("level_ref$"), [.. config.Campaign.Pois.SelectMany(area => area.Levels).Select(level => level.FullLevelRef)]),
            (new("level_path$"), [.. s_files.Maps]),
            // An event's levels are named by their area, and the client fixes the tower's map.
            (new("level_id$"), [.. s_files.Maps, .. Ids("Area"), MapIds.Tower]),
            (new("boss_id"), [.. Ids("MegaBossEvent")]),
            (new("bot_battle_id"), [.. Ids("BotBattleEvent")]),
            (new("template_id"), [.. Ids("Template")]),
            (new("article_id"), [.. Ids("Article")]),
            (new("ShopProductV2.*catalog_tag"), [.. s_world.StorePrices.Keys]),
        ];
        var texts = TextKeys();

        foreach (var (path, field, value) in values)
        {
            var name = $"{field.ContainingType.Name}.{field.Name}";
            var missing = value switch
            {
                string { Length: > 0 } id when references.Any(kind => kind.Field.IsMatch(name) && !kind.Ids.Contains(id)) => "id",
                string text
                    when Regex.Match(text, @"^\[?(?:\w+/)?([a-z]+:[^\s\]]+)\]?$") is { Success: true } key
                        && !texts.Contains(key.Groups[1].Value) => "text",
                CharacterTypeId hero
                    when hero != default
                        && name.Contains("hero", StringComparison.OrdinalIgnoreCase)
                        && (config.FindHero(hero) is null || !s_files.Characters.Contains(hero)) => "hero",
                SpellTypeId spell when spell != default && (config.FindSpell(spell) is null || !s_files.Spells.Contains(spell)) => "spell",
                PassiveId passive when passive != default && !s_files.Passives.Contains(passive) => "passive",
                _ => null,
            };
            if (missing is not null)
                yield return $"{path}: no {missing} '{value}'";
        }

        // Of two entries with one key, some readers take the first and others the last.
        var doubles =
            from entry in values
            where entry.Field.IsRepeated && entry.Value is IMessage and not ChestPrize
            let key = ((IMessage)entry.Value).Descriptor.FindFieldByName("id")?.Accessor.GetValue((IMessage)entry.Value)
            where key is not (null or "" or CharacterTypeId.None)
            group entry by (List: entry.Path[..entry.Path.LastIndexOf('[')], Key: key) into same
            where same.Count() > 1
            select $"{same.Key.List}: '{same.Key.Key}' is there twice";
        foreach (var problem in doubles)
            yield return problem;
    }

    private static HashSet<string> TextKeys()
    {
        var content = typeof(GameWorld).Assembly;
        var options = new JsonSerializerOptions { ReadCommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };
        return
        [
            .. content
                .GetManifestResourceNames()
                .Where(name => name.StartsWith("Texts/en/"))
                .SelectMany(name =>
                    JsonSerializer.Deserialize<Dictionary<string, string>>(content.GetManifestResourceStream(name)!, options)!.Keys
                ),
        ];
    }

    /// <summary>Every value below a message, lists and maps taken apart.</summary>
    private static IEnumerable<(string Path, FieldDescriptor Field, object Value)> Walk(IMessage message, string path) =>
        from field in message.Descriptor.Fields.InDeclarationOrder()
        let content = field.Accessor.GetValue(message)
        from item in (
            content is IDictionary map ? map.Values.Cast<object>()
            : field.IsRepeated ? ((IList)content).Cast<object>()
            : [content]
        ).Index()
        where item.Item is not null
        let place = $"{path}.{field.Name}{(field.IsRepeated ? $"[{item.Index}]" : "")}"
        from value in (item.Item is IMessage child ? Walk(child, place) : []).Prepend((place, field, item.Item))
        select value;
}
