/*
 * Checks the factory methods that turn configuration and loadouts into battles and bot players.
 * Each test builds its input by hand, makes one factory call and compares the result with literal
 * values. The Rules and Config it uses come from the RulesTest base, and the bot test has to add
 * its skin to that Config before the factory reads it.
 */
using Proto;
using Proto.Api;
using Proto.Config;

public class BattleFactoryTests : RulesTest
{
    /// <summary>
    /// Tags are split at the comma and lower-cased, so "Lava,Caves" gives "lava" and "caves"; with
    /// no tags the list has no entries at all.
    /// </summary>
    [Theory]
    [InlineData("Lava,Caves", new[] { "lava", "caves" })]
    [InlineData("", new string[0])]
    public void ADungeonGetsOneEntryForEachTag(string tags, string[] entries)
    {
        var dungeon = GameplayConfig.CreateDeeperDungeon(ElementalType.Aether, "path", 2, 1, new(), tags);
        Assert.Equal(entries, dungeon.MapLoaderConfig.IncludeMapTags);
        Assert.Equal("deeper_dungeon_light", dungeon.LoadoutFilterId);
        Assert.Equal((0, false), (Rules.GetEnergyLevelCost(dungeon), dungeon.CanBeRetriedFromFailedScene()));
    }

    [Fact]
    public void ABattleKeepsItsAreaWhenTheScreenReusesItsContext()
    {
        var context = new GameModeContext { SpecialEventParams = new() { AreaId = 1 } };
        var battle = GameplayConfig.CreateWaveChallenge(GameplayConfig.Types.GameModeType.WaveChallenge, "path", null, context, 0, 5);
        // Changing the caller's object after the call shows that the battle holds its own copy: it
        // still reads area 1.
        context.SpecialEventParams.AreaId = 2;
        Assert.Equal(1u, battle.GameModeContext.SpecialEventParams.AreaId);
    }

    [Fact]
    public void ABotOwnsItsGearAndSoulsAndIsFoundUnderItsLoadoutId()
    {
        // Skin 2 belongs to the Tank alone. Both heroes below ask for it, so the Tank gets its
        // asset "red" while the Healer comes out without a skin.
        Config.HeroSkins.HeroSkins_.Add(
            new HeroSkin
            {
                Id = (HeroSkinId)2,
                HeroId = SampleState.Tank,
                AssetId = "red",
            }
        );
        var team = new LoadoutInstance { Heroes = { Hero(SampleState.Tank, 2), Hero(SampleState.Healer, 3) } };

        var bot = GameServerStartArgs.CreateBotPlayer("name", 3, true, 0, 0, LoadoutId.BotBattleRaceMode, team, null, Config, null);

        Assert.Equal([SampleState.Tank, SampleState.Healer], bot.Progress.LoadoutsById[(int)LoadoutId.BotBattleRaceMode].Heroes);
        // Gear numbers run on across the team: the Tank's two pieces come first, so the Healer's
        // three are 2, 3 and 4. Souls are counted separately, from 1.
        Assert.Equal([2u, 3u, 4u], bot.Inventory.Heroes[1].Gear.Select(piece => piece.Uid));
        Assert.Equal([("red", 1u), ("", 2u)], bot.Inventory.Heroes.Select(hero => (hero.Skin, hero.ActivatedSoul.Uid)));

        static LoadoutInstance.Types.Hero Hero(CharacterTypeId id, int pieces) =>
            new()
            {
                HeroId = id,
                SkinId = (HeroSkinId)2,
                HeroSoul = new(),
                GearPieces = { Enumerable.Repeat(new LoadoutInstance.Types.Hero.Types.Gear(), pieces) },
            };
    }
}
