/*
 * Checks the rules for costs, upgrades, hero collections, loadout filters, clan promotions and the
 * trophy bar. Each test fills just the tables or inventory its rule reads, on top of the sample
 * configuration, and then calls Rules or a filter. The expected values lean on that sample: Tank,
 * Healer and Archer are its heroes, Healer is rare, Archer is epic, and the level cap is 5.
 * Several cases ask for levels outside a table, because the lookups differ in how they treat its
 * ends.
 */
using Brightoak.Rules;
using Proto;
using OwnedHero = Proto.Player.Inventory.Types.Hero;

public class CostRulesTests : RulesTest
{
    /// <summary>
    /// Level n reads entry n - 1, and level 0 is raised to the first entry. Level 3 could still
    /// read a third entry, but it is the top level, so the answer is Impossible rather than a cost.
    /// </summary>
    [Theory]
    [InlineData(0, 100)]
    [InlineData(1, 100)]
    [InlineData(2, 200)]
    [InlineData(3, PlayerRules.Impossible)]
    public void ATableOfThreeMakesThreeTheTopLevel(int level, int xp) => Assert.Equal(xp, Rules.CalcXpRequirementForNextLevel(level));

    /// <summary>
    /// A level-up reads index level - 1 and an ability index level, both held within their tables.
    /// At level 1 that is 10 against 1000, at level 9 the last entry of each. Mixing up the two
    /// offsets would shift a whole table by one step.
    /// </summary>
    [Theory]
    [InlineData(0, 10, 500)]
    [InlineData(1, 10, 1000)]
    [InlineData(2, 20, 1000)]
    [InlineData(9, 30, 1000)]
    public void LevelUpsReadOneEntryLowerThanAbilities(int level, int levelUp, int ability)
    {
        Setup.PlayerLevel.LevelUpRareCardGoldRequirements.Add([10, 20, 30]);
        Setup.HeroPowerUpgradeRules.UpgradeRareGoldRequirements.Add([500, 1000]);
        Assert.Equal(levelUp, Rules.GetGoldRequiredForLevelingUpCard(level, SampleState.Healer));
        Assert.Equal(ability, Rules.GetGoldRequiredForUpgradingHeroSpecialAbility(level, SampleState.Healer));
    }

    [Fact]
    public void MissingTablesAndHeroesHaveTheirFallbacks()
    {
        // Without a gold table the rarity still yields a price, whereas a hero missing from the
        // configuration yields Impossible, so it can't look affordable. None of these fallbacks
        // writes to the log.
        Assert.Equal(250, Rules.GetGoldRequiredForLevelingUpCard(3, Rarity.Rare));
        Assert.Equal(16, Rules.GetCardsRequiredForLevelingUpCard(3));
        Assert.Equal(PlayerRules.Impossible, Rules.GetGoldRequiredForLevelingUpCard(3, (CharacterTypeId)7));
        Assert.Empty(Logged);

        Assert.False(Rules.CanAffordPassiveAtLevel(ElementalType.Fire, 1, 0));
        Assert.Equal("", Rules.GetNextDailyModeChestId());
        Assert.Equal(0, Rules.GetElementalDungeonEnergyCost(3));
        // The three calls above fall back to harmless values but leave three log lines between
        // them.
        Assert.Equal(3, Logged.Count);
    }

    [Fact]
    public void CardsToTheCapIncludeAbilityUpgrades()
    {
        Setup.HeroPowerUpgradeRules = new() { MaxUpgradeLevel = 2, UpgradeCardRequirements = { 1, 2 } };
        // The two ability upgrades take 1 + 2 = 3 cards. The other 41 are for the levels from 3 to
        // the cap, 16 of them for the first step.
        Assert.Equal(44, Rules.CardsRequiredToMaxHero(new OwnedHero { Level = 3 }));
    }

    /// <summary>
    /// Level 2 needs 9 cards and 150 gold. One gold short blocks the level-up but keeps the badge,
    /// one card short removes both, and at level 5 no amount of either helps.
    /// </summary>
    [Theory]
    [InlineData(2, 9, 150, true, 1)]
    [InlineData(2, 9, 149, false, 1)]
    [InlineData(2, 8, 150, false, 0)]
    [InlineData(5, 99, 999, false, 0)]
    public void ALevelUpNeedsGoldButItsBadgeDoesNot(int level, int cards, int gold, bool can, int badge)
    {
        Inventory.Heroes.Add(
            new OwnedHero
            {
                Id = SampleState.Tank,
                Level = level,
                CardsOwned = cards,
            }
        );
        Inventory.Wallet.Gold = gold;
        Assert.Equal((can, badge), (Rules.CanHeroLevelUp(SampleState.Tank), Rules.HeroesCountToUpgrade()));
    }

    /// <summary>
    /// The first row meets every condition: hero at level 5 and its passive at level 2. The next
    /// two each miss one of them by a single level. The Archer meets both and is still refused, for
    /// want of an authored ability level.
    /// </summary>
    [Theory]
    [InlineData(SampleState.Tank, 5, 2, true)]
    [InlineData(SampleState.Tank, 4, 2, false)]
    [InlineData(SampleState.Tank, 5, 1, false)]
    [InlineData(SampleState.Archer, 5, 2, false)]
    public void AnAbilityUpgradeNeedsTheCapThePassivesAndAnAuthoredLevel(CharacterTypeId id, int level, int passiveLevel, bool met)
    {
        Setup.HeroPowerUpgradeRules.MinPassiveLevel = 2;
        // The requirement covers the passives the configuration lists for the hero, so this one
        // must be listed there as well as owned.
        Config.FindHero(id)!.Passives.Add(PassiveId.GiftedStrike);
        var hero = new OwnedHero
        {
            Id = id,
            Level = level,
            PassivesOwned =
            {
                new Proto.Player.Inventory.Types.Passive { Id = PassiveId.GiftedStrike, Level = passiveLevel },
            },
        };
        Assert.Equal(met, Rules.HeroMeetsSpecialAbilityUpgradeRequirements(hero));
    }

    [Fact]
    public void EveryHeroIsInOneCollectionList()
    {
        // Hero 7 is owned but not in the configuration, and it turns up in none of the lists. Tank
        // is recorded as not owned, which makes it uncollected; Healer is in neither inventory
        // list and so counts as locked.
        Inventory.Heroes.Add([new OwnedHero { Id = (CharacterTypeId)7 }, new OwnedHero { Id = SampleState.Archer }]);
        Inventory.HeroesNotOwned.Add(SampleState.Tank);
        Rules.GetCollectedHeroIds(out var collected);
        Rules.GetUncollectedHeroIds(out var uncollected);
        Rules.GetLockedHeroIds(out var locked);
        // The only locked hero is rare, so asking for epic ones leaves nothing.
        Rules.GetLockedHeroIds(out var lockedEpic, Rarity.Epic);
        Assert.Equal(
            [
                [SampleState.Archer],
                [SampleState.Tank],
                [SampleState.Healer],
                [],
            ],
            new[] { collected, uncollected, locked, lockedEpic }
        );
    }

    /// <summary>
    /// Each case fills one part of the filter, and a match in that part alone is enough to bar a
    /// hero. Barring Fire leaves only the Archer, since both others are of that element.
    /// </summary>
    [Fact]
    public void EachPartOfAFilterBarsThoseItNames()
    {
        (LevelLoadoutFilter.Types.HeroFilter Barred, CharacterTypeId[] Left)[] cases =
        [
            (new() { Heroes = { SampleState.Tank } }, [SampleState.Healer, SampleState.Archer]),
            (new() { Roles = { HeroRoleType.RoleHealer } }, [SampleState.Tank, SampleState.Archer]),
            (new() { Rarities = { Rarity.Epic } }, [SampleState.Tank, SampleState.Healer]),
            (new() { Elements = { ElementalType.Fire } }, [SampleState.Archer]),
        ];
        Assert.All(
            cases,
            entry =>
            {
                var filter = new LevelLoadoutFilter { HeroesExcluding = entry.Barred };
                Assert.Equal(entry.Left, Config.Heroes.Heroes_.Select(hero => hero.Id).Where(id => filter.IsHeroValid(id, Config)));
            }
        );
        // The same spell is barred once by its id and once by its rarity.
        foreach (
            var barred in (LevelLoadoutFilter.Types.SpellFilter[])
                [new() { Spells = { SampleState.Spell } }, new() { Rarities = { Rarity.Common } }]
        )
            Assert.False(new LevelLoadoutFilter { SpellsExcluding = barred }.IsSpellValid(SampleState.Spell, Config));
    }

    /// <summary>
    /// An including filter on its own admits only what it names, so the Tank is out. Beside an
    /// excluding filter it no longer restricts; it acts as an exception instead. In the last row
    /// the Archer is excluded by id but let back in as an epic hero.
    /// </summary>
    [Theory]
    [InlineData(false, false, true, true)]
    [InlineData(false, true, false, true)]
    [InlineData(true, false, true, false)]
    [InlineData(true, true, true, true)]
    public void AnIncludingFilterRestrictsOnlyWhenAlone(bool excludeArcher, bool includeEpic, bool tank, bool archer)
    {
        var filter = new LevelLoadoutFilter
        {
            HeroesExcluding = excludeArcher ? new() { Heroes = { SampleState.Archer } } : null,
            HeroesIncluding = includeEpic ? new() { Rarities = { Rarity.Epic } } : null,
        };
        Assert.Equal((tank, archer), (filter.IsHeroValid(SampleState.Tank, Config), filter.IsHeroValid(SampleState.Archer, Config)));
        Assert.False(filter.IsHeroValid(CharacterTypeId.None, Config));
    }

    /// <summary>
    /// The roles offered lie above the member's and go no higher than the promoter's. Equal ranks
    /// therefore leave none, and neither does a promoter who is not in the hierarchy.
    /// </summary>
    [Theory]
    [InlineData(ClanMemberRole.Member, ClanMemberRole.CoLeader, new[] { ClanMemberRole.Elder, ClanMemberRole.CoLeader })]
    [InlineData(ClanMemberRole.Elder, ClanMemberRole.Elder, new ClanMemberRole[0])]
    [InlineData(ClanMemberRole.Member, ClanMemberRole.NotMember, new ClanMemberRole[0])]
    public void APromotionLeadsAtMostToThePromotersRole(ClanMemberRole member, ClanMemberRole promoter, ClanMemberRole[] roles)
    {
        // Rank is the position in this list, lowest first, so the order of the entries matters.
        Config.ClanRules.ClanHierarchy.Add([
            ClanMemberRole.Novice,
            ClanMemberRole.Member,
            ClanMemberRole.Elder,
            ClanMemberRole.CoLeader,
            ClanMemberRole.Leader,
        ]);
        Assert.Equal(roles, Rules.GetPromotionRoles(member, promoter));
    }

    /// <summary>
    /// Milestones are items 1 and 4, at 100 and 300 trophies. With 150 the bar runs from 100 to
    /// 300: 50 of 200 is 0.25, and the best of 250 gives 0.75. With 50 the best lies beyond the
    /// milestone and is held at 1. Gradations count the items in the stretch: 0 and 1 make 2, then
    /// 2, 3 and 4 make 3.
    /// </summary>
    [Theory]
    [InlineData(50, 1u, 0.5f, 1f, 2, false)]
    [InlineData(150, 4u, 0.25f, 0.75f, 3, false)]
    [InlineData(300, 4u, 1f, 1f, 3, true)]
    public void TheTrophyBarRunsBetweenMilestones(int trophies, uint next, float current, float best, int gradations, bool completed)
    {
        uint[] required = [0, 100, 150, 200, 300];
        Config.Season.TrophyProgress.Items.Add(
            required.Select(
                (need, i) =>
                    new Proto.Config.TrophyProgress.Types.Item
                    {
                        Id = (uint)i,
                        RequiredTrophies = need,
                        Milestone = i is 1 or 4,
                    }
            )
        );
        // The best is at least 250 and never below the current count, so the last case has both at
        // 300.
        Inventory.Player = new() { Trophies = trophies, MaxTrophies = Math.Max(trophies, 250) };
        Rules.GetTrophyProgressBetweenMilestones(out var item, out var c, out var b, out var g, out var done);
        Assert.Equal((next, current, best, gradations, completed), (item!.Id, c, b, g, done));
    }
}
