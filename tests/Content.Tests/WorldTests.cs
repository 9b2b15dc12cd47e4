using Brightoak.Content;
using Proto;
using Proto.Config;
using DropTableEntry = Proto.DropTables.Types.DropTableEntry;
using GearId = Proto.GearPiece.Types.GearId;

public sealed class WorldTests : GameTest
{
    public WorldTests() => DefinitionFiles.RegisterWorld();

    [Fact]
    public void ThePreparedArtFollowsTheServersData()
    {
        // Found by field names, which a change to the schema would silently break.
        string[] folders =
        [
            "Events/Maps/",
            "Events/Banners/",
            "Events/MegaBoss/",
            "Dungeon/ED_",
            "WorldMap/AreaMaps/",
            "AreaIcons[",
            "Art/large_",
        ];
        var addresses = PreparedAddresses.Menus().ToList();
        Assert.All(folders, folder => Assert.Contains(addresses, address => address.StartsWith(folder)));
        Assert.Contains(Globals.GetPlayerIconAddress(PlayerIconId.Montez), addresses);
    }

    [Fact]
    public void TheResourcesHoldNoMisspelledKeys()
    {
        Json.Read<AllGameModesDef>(Assets.BuiltIn<string>("World/gamemodes")!, "gamemodes");
        var gear = Json.Read<GearItemsDef>(Assets.BuiltIn<string>("World/gear")!, "gear");
        Assert.All(gear.Gear, piece => Assert.False(piece.GetTotalBonuses().IsEmpty()));
        Assert.All(gear.GearSets, set => Assert.All(set.Members, id => Assert.Equal(set.Id, World.GetGearSet(id)?.Id)));
        Assert.Equal("ger:attack_bear_claw", World.GetGearDef(GearId.AttackBearClaw)!.LocalizedName.Entry);
    }

    [Fact]
    public void EverySquadOfUpToFiveHeroesHasAFormation()
    {
        Assert.Equal("", World.Formations.Errors);
        var counts = Enumerable.Range(0, 6).ToList();
        var squads =
            from front in counts
            from middle in counts
            from back in counts
            where front + middle + back is >= 1 and <= 5
            select (front, middle, back);
        Assert.All(squads, squad => Assert.NotNull(World.Formations.GetFormation(squad.front, squad.middle, squad.back)));
    }

    [Theory]
    [InlineData(DropTableEntry.Types.DropTableEntryMode.Include, 1)]
    [InlineData(DropTableEntry.Types.DropTableEntryMode.Exclude, 8)]
    [InlineData(DropTableEntry.Types.DropTableEntryMode.Invalid, 0)]
    public void ADropTableFiltersTheGearOfARarity(DropTableEntry.Types.DropTableEntryMode mode, int count) =>
        Assert.Equal(
            count,
            World.GetGearInDropTable(new DropTableEntry { Mode = mode, GearItems = { GearId.AttackBearClaw } }, Rarity.Common).Count
        );

    [Fact]
    public void LookupsFollowANewConfiguration()
    {
        foreach (var rarity in (Rarity[])[Rarity.Common, Rarity.Epic])
        {
            World.StandAloneConfiguration = new GameConfiguration
            {
                Heroes = new Heroes
                {
                    Heroes_ =
                    {
                        new Hero { Id = CharacterTypeId.Otho, Rarity = rarity },
                    },
                },
            };
            Assert.Equal(rarity, World.GetHeroDef(CharacterTypeId.Otho)!.Rarity);
        }
    }

    [Fact]
    public void FaultyRulesLeaveThoseInForce()
    {
        World.ForceUpdateGameModeDef("""{ "Defaults": { "GameRules": { "InitialMana": 9 } } }""");
        ExpectError("Invalid game mode definition");
        World.ForceUpdateGameModeDef("{ oops");
        Assert.Equal(9, World.AllGameModes.Defaults.GameRules!.InitialMana);
        World.RestoreGameModeDef();
        Assert.Equal(3, World.AllGameModes.Defaults.GameRules!.InitialMana);
    }
}
