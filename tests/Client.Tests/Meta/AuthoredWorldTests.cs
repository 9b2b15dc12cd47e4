using System.Collections;
using Brightoak.Server;
using Brightoak.UI;
using Google.Protobuf;
using Proto;
using Proto.Api;
using Proto.Config;
using static LocalizationGlobals;
using static Proto.GameplayConfig.Types;

/// <summary>The client's rules over the configuration that the real server sends.</summary>
public sealed class AuthoredWorldTests : AppTest
{
    public AuthoredWorldTests() => Start(SampleAccount.Veteran);

    [Fact]
    public void EveryQuestHasASentenceAndEveryProductAPrice()
    {
        Assert.All(
            Configured<QuestGoal>(),
            goal =>
            {
                var key = goal.GetLocalizationKeyByQuestType(out var arguments);
                Assert.NotEmpty(key);
                Assert.DoesNotContain("  ", new LocalizedKey(LOC_METAGAME_TEXTS, key, arguments).GetLocalizedString());
                Assert.True(goal.GetProgress(null).target > 0);
            }
        );

        var label = NewUi("price", null).Rect.Title();
        Assert.All(
            Configured<ShopProductV2>(Player.ShopInventoryInfo),
            product =>
            {
                product.SetProductPriceToText(label);
                Assert.NotEmpty(label.Text);
            }
        );
    }

    [Fact]
    public void EveryBotOpponentCanBeScoredAndMet()
    {
        foreach (var battle in Configured<BotBattleEvent>())
        foreach (var (index, level) in battle.Levels.Index())
        {
            var config = GameplayConfig.CreateBotBattle(
                GameModeType.BotBattleRaceMode,
                level.LevelPath,
                null,
                "",
                "",
                null,
                battle.Id,
                index,
                null,
                null
            );
            Assert.Equal(level.BotTeam.Heroes.Count, GameServerStartArgs.CreateForGameplayConfig(config).Players[1].Inventory.Heroes.Count);
            Assert.InRange(MetaGameTools.CalcLoadoutPower(level.BotTeam).heroes, 1, 1e6);
        }
    }

    [Fact]
    public void EveryCardHasPowerAndASuggestedLoadoutIsFullAndHasAHealer()
    {
        Assert.All(Player.Inventory.Heroes, hero => Assert.InRange(MetaGameTools.CalcHeroesPower([hero.Id], hero.Id), 1, 1e6));
        Assert.All(Player.Inventory.Spells, spell => Assert.InRange(MetaGameTools.CalcSpellsPower([spell.TypeId]), 1, 1e6));

        var (loadout, _) = LevelLoadout.GenerateLoadoutWithGear(new() { HeroesCount = 4, SpellsCount = 3 }, null, GameModeType.Campaign);
        Assert.Equal((4, 3), (loadout!.Heroes.Distinct().Count(), loadout.SpellIds.Distinct().Count()));
        Assert.Contains(loadout.Heroes, static hero => LevelLoadout.AcceptHero(new() { RoleType = HeroRoleType.RoleHealer }, hero));
    }

    private static List<T> Configured<T>(IMessage? root = null)
    {
        List<T> found = [.. Within(root ?? Player.GameConfiguration).OfType<T>()];
        Assert.NotEmpty(found);
        return found;

        static IEnumerable<IMessage> Within(object? value) =>
            value switch
            {
                IMessage message => message
                    .Descriptor.Fields.InDeclarationOrder()
                    .SelectMany(field => Within(field.Accessor.GetValue(message)))
                    .Prepend(message),
                IList list => list.Cast<object>().SelectMany(Within),
                _ => [],
            };
    }
}
