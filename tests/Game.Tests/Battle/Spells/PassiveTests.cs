/*
 * Checks when a character's passives fire and what they then do, by playing short scripted
 * battles. Most tests hand a passive to Give, which completes it, puts it on the fighter's
 * definition, starts the battle and places an owner, a friend and a foe. Play then turns sentences
 * into powers applied between these three, and Firings reads how many stat bonuses the owner
 * holds. Give has to come before Play and Firings, since it alone fills the three character
 * fields. The squad test builds a battle of its own and leaves them unset.
 */
using static CombatMaths;
using static PassiveDef;
using Tags = Combat.PowerTags;
using Trigger = PassiveDef.TriggerType;

public sealed class PassiveTests : DuelTest
{
    private CharacterServerGo _owner = null!;
    private CharacterServerGo _friend = null!;
    private CharacterServerGo _foe = null!;

    /// <summary>
    /// Each bonus adds exactly 1 to DamageAbs, so the sum read back equals the number of bonuses
    /// held. With another amount the counts in the asserts would no longer match.
    /// </summary>
    private static StatBonusDef Bonus => new() { DamageAbs = 1 };

    /// <summary>Each firing gives the owner the bonus once more.</summary>
    private int Firings => BonusesOf(_owner);

    /// <summary>Events are "source verb target [amount] [tag]". The trigger value is 0.5, and everybody has 1000 hit points.</summary>
    [Theory]
    [InlineData(Trigger.TakeDamageWhenCrossedThreshold, "foe hits owner 500, foe hits friend 600", "foe hits owner 1")]
    [InlineData(Trigger.TakeDamageWhenBelowThreshold, "foe hits owner 500, foe hits friend 600", "foe hits owner 1")]
    [InlineData(Trigger.TakeDamagePercentage, "owner hits foe 400, foe hits owner 600", "owner hits foe 550")]
    [InlineData(Trigger.TakeDamageSpecialAbility, "owner hits foe 1, friend hits foe 1 SpecialAbility", "owner hits foe 1 SpecialAbility")]
    [InlineData(Trigger.TakeDamageDebuffed, "owner hits foe 1, friend stuns foe, friend hits foe 1", "owner hits foe 1")]
    [InlineData(Trigger.AnyHeroKilledSomeone, "friend hits foe 999", "friend hits foe 5")]
    [InlineData(Trigger.AnyOnHeroTeamKilledSomeone, "foe hits friend 2000", "owner hits foe 2000")]
    [InlineData(Trigger.HeroKilledSomeoneByRegularAttack, "owner hits friend 2000 SpecialAbility", "owner hits foe 2000 RegularAttack")]
    [InlineData(
        Trigger.HeroKilledSomeoneBySpecialAbility,
        "owner hits friend 2000 RegularAttack, owner hits foe 1 SpecialAbility",
        "owner hits foe 2000 SpecialAbility"
    )]
    [InlineData(Trigger.HeroPerformedCriticalHit, "owner hits foe 1, friend hits foe 1 CriticalAttack", "owner hits foe 1 CriticalAttack")]
    [InlineData(Trigger.AnyHeroPerformedCriticalHit, "foe hits owner 1 CriticalAttack", "friend hits foe 1 CriticalAttack")]
    [InlineData(Trigger.EnemyDebuffed, "foe stuns friend, friend protects foe", "friend stuns foe")]
    [InlineData(Trigger.DebuffReceived, "foe stuns friend", "foe stuns owner")]
    [InlineData(Trigger.BuffReceived, "foe stuns owner, owner protects friend", "friend protects owner")]
    [InlineData(Trigger.HealedByAtLeast, "friend heals owner 0.4, owner heals friend 9", "friend heals owner 0.5")]
    [InlineData(
        Trigger.HeroHealedFromSpecialAbility,
        "owner heals friend 9, friend heals owner 9 SpecialAbility",
        "owner heals friend 9 SpecialAbility"
    )]
    public void FiresOnItsOwnEventOnly(Trigger trigger, string otherEvents, string ownEvent)
    {
        // The first list must leave the count at 0, and it also sets the scene for the second. In
        // the threshold rows 500 damage brings the owner to exactly half of 1000, which does not
        // yet count as below; 1 more point gives 499 and fires. In the percentage row 400 is only
        // 0.4 of the foe's health, while 550 is 0.55.
        Give(new PassiveDef { Trigger = trigger, DebuffTypes = [SideEffectId.Stunned] });

        Play(otherEvents);
        Assert.Equal(0, Firings);
        Play(ownEvent);
        Assert.Equal(1, Firings);
    }

    [Fact]
    public void ASameTargetPassiveCountsOnlyAnUnbrokenChainOfRegularAttacks()
    {
        Give(new PassiveDef { Trigger = Trigger.TakeDamageRegularAttackSameTarget, TriggerSameTargetHitCounts = [3] });
        const string AtFoe = "owner hits foe 1 RegularAttack";

        // The chain grows to 2, the hit on the friend breaks it, and two more hits bring it back
        // to 2. The next hit on the foe is the third in a row and fires.
        Play($"{AtFoe}, {AtFoe}, owner hits friend 1 RegularAttack, {AtFoe}, {AtFoe}");
        Assert.Equal(0, Firings);
        Play(AtFoe);
        Assert.Equal(1, Firings);
    }

    [Fact]
    public void ASummonersPassiveFiresOnHeavyHitsOfItsOwnSummons()
    {
        Give(new PassiveDef { Trigger = Trigger.TakeDamagePercentageFromSummon });
        var id = Server.Summons.SummonCharacters(
            _owner,
            new SummonDef { CharacterId = DummyId },
            _owner.Abilities.AimAtOwnPosition(),
            Tags.None
        )![0];
        // Summoning returns ids, so the character itself has to be looked up before it can be
        // named as the source of a hit.
        var summon = _owner.FindSyncedObjectWithId<CharacterGo>(id)!;
        Run(1);

        // The owner's own hit takes 600 of 1000, more than the trigger value of 0.5, yet must not
        // count because no summon dealt it. It goes to the friend so that the foe is still unhurt
        // when the summon strikes.
        Play("owner hits friend 600");
        Apply(_foe, Hit(40), summon);
        Assert.Equal(0, Firings);
        Apply(_foe, Hit(55), summon);
        Assert.Equal(1, Firings);
    }

    [Fact]
    public void AStayBelowBonusLastsUntilHealthIsClearOfTheThreshold()
    {
        Give(new PassiveDef { Trigger = Trigger.TakeDamageWhenCrossedAndStayBelowThreshold });

        // The steps build on each other. Health goes from 1000 to 400 and the bonus comes; at 505
        // it stays although the threshold of 500 is passed; at 495 it is not given twice; at 520
        // it is gone; at 490 it returns. The margin keeps the bonus from flickering around the
        // threshold.
        foreach (
            var (events, bonuses) in (ReadOnlySpan<(string, int)>)
                [
                    ("foe hits owner 600", 1),
                    ("friend heals owner 105", 1),
                    ("foe hits owner 10", 1),
                    ("friend heals owner 25", 0),
                    ("foe hits owner 30", 1),
                ]
        )
        {
            Play(events);
            Assert.Equal(bonuses, Firings);
        }
    }

    /// <summary>Six hits, half a second apart.</summary>
    [Theory]
    [InlineData(-1, 0, -1, 1, 6)]
    [InlineData(2, 0, -1, 1, 2)]
    [InlineData(-1, 0.8f, -1, 1, 3)]
    [InlineData(-1, 0, 3, 1, 2)]
    [InlineData(-1, 0, -1, 0, 0)]
    public void StockCooldownCountAndChanceLimitTheFirings(int stock, float cooldown, int every, float chance, int firings)
    {
        // A value of -1 sets no limit. The hits fall at 0, 0.5, 1, 1.5, 2 and 2.5 seconds, so a
        // cooldown of 0.8 lets those at 0, 1 and 2 through, which makes 3. Firing at every third
        // hit leaves the third and the sixth, which makes 2.
        Give(
            new PassiveDef
            {
                Trigger = Trigger.TakeDamageSpecialAbility,
                TriggerCounts = [stock],
                TriggerCooldowns = [cooldown],
                TriggerEveryCounts = [every],
                TriggerChances = [chance],
            }
        );

        for (var i = 0; i < 6; i++)
        {
            Play("owner hits foe 1 SpecialAbility");
            Run(0.5f);
        }

        Assert.Equal(firings, Firings);
    }

    [Fact]
    public void APassiveThatTriggersItselfIsStopped()
    {
        Give(
            new PassiveDef { Trigger = Trigger.HealedByAtLeast },
            passive =>
            {
                // Effect is set in the callback because Give writes GainStats into it first and
                // would overwrite a value from the initialiser.
                passive.Effect = EffectType.ResolvePower;
                passive.PowerDefs = [new PowerDef { DirectHealing = 1 }];
            }
        );

        Play("foe hits owner 100, friend heals owner 1");

        ExpectError("keeps triggering itself");
        // Of the 100 points lost 9 came back: 1 from the friend and 8 from the passive healing its
        // owner by 1 at a time, until it was stopped.
        Assert.Equal(91, Lost(_owner));
    }

    [Theory]
    [InlineData(EffectType.FreePassiveAbility)]
    [InlineData(EffectType.ForcePassiveAbility)]
    [InlineData(EffectType.ForceSpecial)]
    [InlineData(EffectType.ForceGenericAction)]
    public void APassiveCanShootBack(EffectType effect)
    {
        // The same shot serves as special ability, as action and as the passive's own ability, so
        // each of the four effects finds it wherever it looks. ActionIds refers to it by its Id,
        // so both strings must stay equal.
        var shot = new AbilityDef
        {
            Id = "shot",
            RangedCombat = new() { Power = Hit(), ProjectileIndex = 0 },
        };
        Fighter.SpecialAbility = shot;
        Fighter.Actions = [shot];
        Give(
            new PassiveDef
            {
                Trigger = Trigger.TakeDamageWhenBelowThreshold,
                EffectAppliesTo = AppliesTo.TriggerSource,
                PassiveAbilities = [shot],
                ActionIds = ["shot"],
            },
            passive => passive.Effect = effect
        );

        Play("foe hits owner 600");
        Run(2);

        // The hit of 600 leaves the owner at 400, below half, and the foe as source of that hit
        // becomes the target. Exactly one HitDamage means that the shot landed once.
        Assert.Equal(HitDamage, Lost(_foe));
        AssertSettled(_owner, _foe);
    }

    [Fact]
    public void ABonusAddsItsPowerToEverySecondRegularAttackUntilItIsRemoved()
    {
        // This passive only serves to get the battle set up; the bonus under test is applied
        // directly below.
        Give(new PassiveDef());
        var bonus = new StatBonusDef
        {
            RandomPowerTriggers =
            [
                new()
                {
                    RandomBucketDef = new()
                    {
                        Chance = 0.5f,
                        VarianceMin = 1,
                        VarianceMax = 1,
                    },
                    AimedPowerDef = new() { Powers = [Hit()] },
                },
            ],
        };

        _owner.ApplyPassiveStatBonus(bonus, StatBonusComponent.StatBonusCondition.RegularAbility, false);
        // These hits deal 0, so whatever the foe loses comes from the bonus. The special hit does
        // not count, the second regular one sets the power off, and the third starts a new pair.
        Play(
            "owner hits foe 0 RegularAttack, owner hits foe 0 SpecialAbility, owner hits foe 0 RegularAttack, owner hits foe 0 RegularAttack"
        );
        _owner.RemovePassiveStatBonus(bonus, StatBonusComponent.StatBonusCondition.RegularAbility);
        // The first of these would complete the pair and add a second HitDamage if the bonus were
        // still there.
        Play("owner hits foe 0 RegularAttack, owner hits foe 0 RegularAttack");

        Assert.Equal(HitDamage, Lost(_foe));
    }

    /// <summary>The owner leads a squad of two. Both are protected and the other hero is wounded. The battle runs for 2.5 seconds.</summary>
    [Theory]
    [InlineData(Trigger.Creation, AppliesTo.Owner, EnableType.Always, 1, 0)]
    [InlineData(Trigger.SquadCreation, AppliesTo.Squad, EnableType.Leader, 1, 1)]
    [InlineData(Trigger.SquadCreation, AppliesTo.Owner, EnableType.HeroAttackTypeMatch, 2, 0)]
    [InlineData(Trigger.AnotherHeroBuffed, AppliesTo.TriggerTarget, EnableType.Always, 0, 1)]
    [InlineData(Trigger.ContinuousWhileTeamHeroHPBelow, AppliesTo.TriggerTarget, EnableType.Always, 0, 3)]
    public void AHerosPassiveReachesItsSquad(Trigger trigger, AppliesTo appliesTo, EnableType when, int onOwner, int onOther)
    {
        // The passive goes into the definition before Start, since the creation triggers fire
        // while the battle is being set up.
        Define(TestCharacters.Hero).CustomPassiveBonuses =
        [
            new()
            {
                Trigger = trigger,
                EnableWhen = when,
                Effect = EffectType.GainStats,
                EffectAppliesTo = appliesTo,
                StatBonuses = [Bonus],
                TriggerValues = [0.5f],
                ContinuousTriggerTickTimes = [1],
            },
        ];
        Define(TestCharacters.Melee);
        Start(new BattleSetup { Heroes = [TestCharacters.Hero, TestCharacters.Melee] });
        var owner = Battle.Heroes.Single(hero => hero.TypeId == TestCharacters.Hero);
        var other = Battle.Heroes.Single(hero => hero != owner);

        // A fraction of 0.4 lies below the trigger value of 0.5. With a tick each second, 2.5
        // seconds give the continuous row its three bonuses, at about 0, 1 and 2 seconds.
        other.SetHitpointsFraction(0.4f, "Test");
        foreach (var hero in Battle.Heroes)
            Apply(hero, new PowerDef { SideEffectId = SideEffectId.Protected, SideEffectTimer = 5 });
        Run(2.5f);

        Assert.Equal((onOwner, onOther), (BonusesOf(owner), BonusesOf(other)));
    }

    private static int BonusesOf(CharacterGo character) =>
        character.StatBonusComponent.GetStatBonus(StatBonusComponent.StatBonusCondition.Always).DamageAbs;

    /// <summary>
    /// Overwrites Effect, StatBonuses and TriggerValues of the given passive, so a test that needs
    /// others must set them in the callback, which runs afterwards. The passive has to be in the
    /// fighter's definition before the owner is placed.
    /// </summary>
    private void Give(PassiveDef passive, Action<PassiveDef>? change = null)
    {
        passive.Effect = EffectType.GainStats;
        passive.StatBonuses = [Bonus];
        passive.TriggerValues = [0.5f];
        change?.Invoke(passive);
        Fighter.CustomPassiveBonuses = [passive];
        Begin();
        _owner = Place(Fighter, Friends, 0, 0);
        _friend = Place(Dummy, Friends, -300, 0);
        _foe = Place(Dummy, Foes, 300, 0);
        Run(0.3f);
    }

    /// <summary>
    /// Sentences are split at a comma with one space and run in order. A tag is the fifth word, so
    /// it needs an amount before it. A verb other than hits, heals and stuns gives protection, and
    /// a name other than owner and friend means the foe.
    /// </summary>
    private void Play(string events)
    {
        foreach (var words in events.Split(", ").Select(sentence => sentence.Split(' ')))
        {
            var amount = words.Length > 3 ? float.Parse(words[3]) : 0;
            var power = words[1] switch
            {
                "hits" => new PowerDef { DirectDamage = amount },
                "heals" => new PowerDef { DirectHealing = amount },
                "stuns" => new PowerDef { SideEffectId = SideEffectId.Stunned, SideEffectTimer = 5 },
                _ => new PowerDef { SideEffectId = SideEffectId.Protected, SideEffectTimer = 5 },
            };
            // The target comes first and the source third, the reverse of their order in the
            // sentence.
            Apply(Named(words[2]), power, Named(words[0]), words.Length > 4 ? Enum.Parse<Tags>(words[4]) : Tags.None);
        }

        CharacterGo Named(string name) =>
            name switch
            {
                "owner" => _owner,
                "friend" => _friend,
                _ => _foe,
            };
    }
}
