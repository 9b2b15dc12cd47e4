using LevelData;

public sealed class SummonTests : DuelTest
{
    [Fact]
    public void TheLevelsSetupOverridesThePowerAndCapsTheSummons()
    {
        Begin();
        SummonLevelSetupDef setup = new()
        {
            CharactersPerSummon = 2,
            MaxConcurrentCharacters = 3,
            MaxTotalCharacters = 4,
            LevelBase = 5,
            TagsToPassToSummons = "minion",
        };
        var summoner = Place(Fighter, Foes, 0, 0, entity => entity.summoningSetups = [setup]);
        var def = new SummonDef
        {
            CharacterId = DummyId,
            Count = 9,
            LevelAdd = 1,
        };

        var first = Summon();
        Assert.Equal([2, 1, 0], [first.Count, Summon().Count, Summon().Count]);
        Assert.All(first, summon => Assert.Equal((DummyId, 6, "minion"), (summon.TypeId, summon.Level, summon.GameplayTags.SetupTags)));
        first.ForEach(summon => Apply(summon, Hit(1e5f)));
        Assert.Equal([1, 0], [Summon().Count, Summon().Count]);

        List<CharacterGo> Summon()
        {
            var ids = Server.Summons.SummonCharacters(summoner, def, summoner.AimAtOwnPosition(), Combat.PowerTags.None) ?? [];
            Run(0.3f);
            return ids.ConvertAll(id => summoner.FindSyncedObjectWithId<CharacterGo>(id)!);
        }
    }

    [Fact]
    public void DeathPowersThatReachEachOtherGoOffOnce()
    {
        Dummy.DeathPower = new PowerDef
        {
            DirectDamage = FullHealth,
            IsAoe = true,
            RangeFilter = CombatMaths.AreaCategory.Large,
        };
        Begin();
        CharacterGo[] barrels = [Place(Dummy, Friends, 0, 0), Place(Dummy, Foes, 120, 0)];
        var deaths = new List<CharacterGo>();
        Server.GameplayEvents.AddOnCharacterDied((died, _, _) => deaths.Add(died));
        Run(0.3f);

        Apply(barrels[0], Hit(1e5f));
        Run(1);

        Assert.Equal([barrels[1], barrels[0]], deaths);
    }
}
