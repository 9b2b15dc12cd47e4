/*
 * Checks characters that come from other characters: summons, evolved forms, the risen dead and
 * chained death powers. Tests that need other definitions change them before Begin, then place
 * characters and let the battle run between the action and the check. New arrivals are dummies in
 * these tests, which LivingDummies finds in the server's registry, so a test that counts them must
 * not have placed living ones itself.
 */
using LevelData;

public sealed class SummonTests : DuelTest
{
    private List<CharacterGo> LivingDummies =>
        Server.Registry.AllCharacters.FindAll(static c => c.TypeId == DummyId && c.IsActiveAndNotDead());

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
        // The power asks for 9, but the level's setup allows 2 at a time. The summons' level is
        // the setup's base plus the power's add, 5 + 1 = 6.
        var def = new SummonDef
        {
            CharacterId = DummyId,
            Count = 9,
            LevelAdd = 1,
        };

        var first = Summon();
        // The elements are evaluated from left to right, so these are three summonings in a row.
        // The second gets 1 because 3 may live at once, the third none.
        Assert.Equal([2, 1, 0], [first.Count, Summon().Count, Summon().Count]);
        Assert.All(first, summon => Assert.Equal((DummyId, 6, "minion"), (summon.TypeId, summon.Level, summon.GameplayTags.SetupTags)));
        first.ForEach(summon => Apply(summon, Hit(1e5f)));
        // With two dead there is room for two, but three of the total of four are used up, so one
        // is left and then none.
        Assert.Equal([1, 0], [Summon().Count, Summon().Count]);

        List<CharacterGo> Summon()
        {
            // A null result counts as an empty list. The short run afterwards gives the new
            // characters time to appear before they are looked up by id.
            var ids = Server.Summons.SummonCharacters(summoner, def, summoner.Abilities.AimAtOwnPosition(), Combat.PowerTags.None) ?? [];
            Run(0.3f);
            return ids.ConvertAll(id => summoner.FindSyncedObjectWithId<CharacterGo>(id)!);
        }
    }

    [Fact]
    public void EvolvedFormsAppearInARowAfterTheDelay_OnEveryClient()
    {
        Fighter.EvolveOnDeath = new()
        {
            CharacterId = DummyId,
            SpawnCount = 3,
            Delay = 1,
            OffsetBackwards = 100,
        };
        Begin();
        var parent = Place(Fighter, Foes, 0, 0, entity => entity.level = 4);
        Run(0.3f);
        // Taken before the blow, while the parent still stands in its place.
        var behind = parent.Position - parent.Forward * 100;

        Apply(parent, Hit(1e5f));
        // Checked at 0.8 seconds, before the delay of 1 is over, and again at 1.8.
        Run(0.8f);
        Assert.Empty(LivingDummies);
        Run(1);

        var forms = LivingDummies;
        Assert.Equal([4, 4, 4], forms.Select(static form => form.Level));
        // The middle one of the three marks the centre of the row.
        Assert.InRange(Vec2.Distance(forms[1].Position, behind), 0, 40);
        Assert.All(forms.SelectMany(Twins), static twin => Assert.True(twin.IsActiveAndNotDead()));
        AssertSettled([.. forms]);
    }

    [Fact]
    public void OfOneSidesCursesTheStrongestRaisesTheDead_EvenIfItsOwnPowerKills()
    {
        Begin();
        var victim = Place(Fighter, Foes, 0, 0);
        var weak = Place(Fighter, Friends, -300, 0);
        var strong = Place(Fighter, Friends, 300, 0, entity => entity.level = 5);
        Run(0.3f);

        // The weak curse does no damage and is laid first. The strong one kills with the very
        // power that carries it, so it must already count for that death, and neither the earlier
        // curse nor a second riser may win through.
        Curse(weak, 0);
        Curse(strong, 1e5f);
        Run(2);

        var risen = Assert.Single(LivingDummies);
        Assert.Equal((strong.Team, 5), (risen.Team, risen.Level));
        AssertSettled(risen);

        void Curse(CharacterGo source, float damage)
        {
            var power = new PowerDef
            {
                DirectDamage = damage,
                SideEffectId = CombatMaths.SideEffectId.SummonCurse,
                SideEffectTimer = 5,
                SideEffectParams = new() { Summon = new() { CharacterId = DummyId } },
            };
            Server.Combat.ResolvePower(source, source.Level, victim, victim.Abilities.AimAtOwnPosition(), power, 0, Combat.PowerTags.None);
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

        // The second barrel dies inside the first one's explosion, so its death is reported first.
        // A repeated explosion would show up as a further entry.
        Assert.Equal([barrels[1], barrels[0]], deaths);
    }
}
