/*
 * Checks the numbers behind a bot's choices by calling its scoring classes directly, mostly
 * without advancing the battle. Tests set weights in Personality and Calibration, call Begin to
 * get a bot with spells and targets, and then build the scorer, resolver, saver, history or rules
 * themselves. The expected values follow from those weights, from the dummies' 1000 health and
 * from the mana costs of 2 and 4, so a change to any of these in the base class shifts them.
 */
using Bots;
using Proto;
using Proto.Config;
using static CombatMaths;
using Grade = Proto.Config.BotGameplayPersonality.Types.HistoricalScoringResult;
using Types = Proto.Config.BotGameplayPersonality.Types;

public class BotScoringTests : BotTest
{
    /// <summary>
    /// Built anew at each use, so no state passes from one calculation to the next.
    /// </summary>
    private ActionScorer Scorer => new("action_scorer", Personality, Calibration);

    [Fact]
    public void ASpellIsWorthWhatItReallyTakesOrGivesForEachPointOfMana()
    {
        // Scores are divided by the spell's mana cost of 4. A knockback of 200 gives 200 * 0.1 / 4
        // = 5, a stun of 2 seconds gives 10 * 2 / 4 = 5, and healing debuffs gives 2 * 60 / 4 =
        // 30, as two of the three effects on the cursed dummy count.
        Calibration.HealDebuffsHealingScorePerDebuff = 60;
        Calibration.PositionScorePerKnockbackDistance = 0.1f;
        Calibration.StunnedDefensiveSideEffectScore = 10;
        (Calibration.SummonCurseScoreBaseProb, Calibration.SummonCurseScoreScaledProb) = (0.1f, 0.2f);
        Calibration.SummonDamageSpongeMultiplier = 0.4f;
        // The summoned dummy is worth 1000 * 0.4 = 400. On a whole target the chance is 0.1, so 40
        // / 4 = 10. On one that lacks 97 percent of its health it is 0.1 + 0.2 * 0.97 * 2 seconds
        // = 0.488, so 195.2 / 4 = 48.8.
        var curse = new SideEffectDef
        {
            SideEffectId = SideEffectId.SummonCurse,
            SideEffectTimer = 2,
            SideEffectParams = new() { Summon = new() { CharacterId = TestCharacters.Dummy } },
        };
        Begin(Costly);
        // Damage and healing count only as far as the target can take them. The nearly dead dummy
        // has 30 hit points, so 100 damage is worth 30 / 4 = 7.5, while a whole one gains nothing
        // from healing.
        var (whole, nearlyDead, cursed) = (Dummy(), Dummy(100, health: 0.03f), Dummy(200));
        foreach (var effect in (SideEffectId[])[SideEffectId.Trapped, SideEffectId.Weakened, SideEffectId.Enraged])
            cursed.SideEffectComponent.TriggerSideEffect(
                default,
                1,
                null,
                TeamId.HeroesA,
                new SideEffectDef { SideEffectId = effect, SideEffectTimer = 9 },
                true
            );

        (PowerDef Power, CharacterGo Target, float Score)[] cases =
        [
            (new() { BaseDamage = 100 }, whole, 25),
            (new() { BaseDamage = 100 }, nearlyDead, 7.5f),
            (new() { Healing = 100 }, whole, 0),
            (new() { Healing = 100 }, nearlyDead, 25),
            (new() { KnockBackDistance = 200 }, whole, 5),
            (new() { KnockBackDistance = 200 }, cursed, 0),
            (new() { SideEffectId = SideEffectId.HealDebuffs, SideEffectTimer = 7 }, cursed, 30),
            (new() { SideEffects = [new() { SideEffectId = SideEffectId.Stunned, SideEffectTimer = 2 }] }, whole, 5),
            // A summon worth 400, times the chance that the target dies of it.
            (new() { SideEffects = [curse] }, whole, 10),
            (new() { SideEffects = [curse] }, nearlyDead, 48.8f),
        ];
        Assert.All(
            cases,
            c =>
            {
                // Swaps the power inside the definition that the bot's spell uses, so the cost of
                // 4 stays the same for each case.
                CostlySpell.Instant!.Power = c.Power;
                Assert.Equal(
                    c.Score,
                    Scorer.CalculateSpellScore(SourceOf(Costly), Bot, new ActionCustomRules("rules", Personality), [c.Target]).TotalScore,
                    0.01f
                );
            }
        );
    }

    [Fact]
    public void RepeatedAndSplashingStrikesCountAsSeveralHits()
    {
        Calibration.PeriodicTriggerNumMultiplier = 0.5f;
        Calibration.PeriodicMinTriggerNum = 3;
        Begin();
        CharacterGo[] targets = [Dummy(), Dummy(100), Dummy(200)];
        float Hits(SpellDef spell, PowerDef? power = null) => Scorer.CalculateTargetHitMultiplier(spell, power ?? new(), targets);
        var splash = new PowerDef { IsAoe = true, RangeFilter = AreaCategory.Medium };

        // 5 triggers * 0.5 = 2.5, which the minimum raises to 3. The next case damages only once,
        // so its triggers do not multiply.
        Assert.Equal(
            3,
            Hits(
                new()
                {
                    Periodic = new() { Triggers = 5, TargetCharacters = true },
                }
            )
        );
        Assert.Equal(
            1,
            Hits(
                new()
                {
                    Periodic = new()
                    {
                        Triggers = 5,
                        TargetCharacters = true,
                        OnlyDamageOnce = true,
                    },
                }
            )
        );
        Assert.Equal(6.12f, Hits(CostlySpell, splash), 0.001f);
        CostlySpell.RangeFilter = AreaCategory.SingleTarget;
        // A spell for a single target has no area to compare the splash with. The result may be
        // any number, but not infinite or NaN.
        Assert.True(float.IsFinite(Hits(CostlySpell, splash)));
    }

    [Fact]
    public void SummonsThatLastForEverOrDoNotAttackHaveFiniteScores()
    {
        Calibration.SummonLifeMultiplier = 0.5f;
        Calibration.SummonDamageSpongeMultiplier = 0.25f;
        var fighter = Define(TestCharacters.Melee);
        Begin();
        // A dummy has no attack, so the whole score is for the damage it soaks up: 1000 * 2 * 0.25
        // = 500.
        Assert.Equal(500, Scorer.CalculateSummonScore(TestCharacters.Dummy, 2, 1, 1).TotalScore);
        var endless = Scorer.CalculateSummonScore(TestCharacters.Melee, 1, 1, 1).DamageScore;
        Assert.InRange(endless, 1, 10_000);
        // Changes the definition already in use. With a slow drain the fighter has a limited life,
        // and that must score 10 to 20 times the value given to an endless one.
        fighter.HealthDrainPercent = 0.001f;
        Assert.InRange(Scorer.CalculateSummonScore(TestCharacters.Melee, 1, 1, 1).DamageScore, 10 * endless, 20 * endless);
        Assert.Equal(0, Scorer.CalculateSummonScore(CharacterTypeId.Raol, 1, 1, 1).TotalScore);
    }

    // The preferred target has 10 hit points to take. Levels that let nobody through still count as steps down.
    [Theory]
    [InlineData(0.5f, 0, 2, 39, false)]
    [InlineData(0.5f, 0, 2, 41, true)]
    [InlineData(0.5f, 1, 3, 79, false)]
    [InlineData(0.5f, 1, 3, 81, true)]
    [InlineData(0, 0, 1, 900, false)]
    [InlineData(1, 0, 3, 12, true)]
    public void ABetterScoreOverridesThePreferredTargetOnlyByTheFactorForEachLevel(
        float factor,
        int preferredLevel,
        int levels,
        int otherHitpoints,
        bool overrides
    )
    {
        // Both scores are capped by the hit points left, and the other target's is multiplied by
        // the factor once per level. With 0.5 and two levels it needs more than 10 / 0.25 = 40,
        // with three more than 80. A factor of 0 rules it out, and with 1 the 12 beats the 10 at
        // once.
        Personality.SpellScoreMultiplierPerHierarchyLevel = factor;
        // The limit of 0.0105 admits only the preferred dummy at 0.01, as the weakest other one
        // has 0.012. A limit of 0 admits neither.
        for (var level = 0; level < levels; level++)
            Personality.SpellTargetFilterHierarchy.Add(
                new Types.BotAimFilter
                {
                    ProbabilityApplied = 1,
                    Entries = { new Types.BotAimFilterEntry { MaxHealthFraction = level == preferredLevel ? 0.0105f : 0 } },
                }
            );
        Begin(Cheap);
        var (other, preferred) = (Dummy(health: otherHitpoints / 1000f), Dummy(100, health: 0.01f));
        Bot.ManaCharge = 5;

        var action = new ActionResolver("resolver", Personality, Bot).ResolveToBotAction(
            SourceOf(Cheap),
            new ActionTargetHierarchy("targets", Personality, new()),
            Bot.CameraRectForAutoPlay,
            Bot,
            new ActionCustomRules("rules", Personality),
            out _
        );

        Assert.Same(overrides ? other : preferred, action.TargetCharacter);
    }

    /// <summary>
    /// With a required ratio of 2, 9 / 4 = 2.25 saves and 7.9 / 4 = 1.975 does not. A cheap score
    /// of 0 gives no usable ratio, and nothing is saved.
    /// </summary>
    [Theory]
    [InlineData(9, 4, true)]
    [InlineData(7.9f, 4, false)]
    [InlineData(9, 0, false)]
    public void ManaIsSavedForASpellThatScoresMuchBetter(float costly, float cheap, bool saves)
    {
        Calibration.ActionSaverMinScoreRatioToSave = 2;
        Personality.IncludedExtensionModules.Add(BotExtensionModule.ActionSaver);
        // The module is now in both lists, and the first case still expects saving, so inclusion
        // has to win over exclusion.
        Personality.ExcludedExtensionModules.Add(BotExtensionModule.ActionSaver);
        Begin(Cheap, Costly);
        // Pays for the cheap spell but not for the costly one, so there is something to save for.
        Bot.ManaCharge = 3;
        var scores = new ActionScoreResults();
        scores.Add(SourceOf(Costly), new() { DamageScore = costly }, BotAction.None);
        scores.Add(SourceOf(Cheap), new() { DamageScore = cheap }, BotAction.None);
        var saver = new ActionSaver(Calibration);
        saver.Initialize(Personality);

        Assert.Equal(saves, saver.TrySaveSpell(scores, Bot));
        Assert.Equal(saves ? SourceOf(Costly) : null, saver.SavedSpell);
    }

    [Fact]
    public void APoorScoreBecomesAcceptableAsTheBestOneIsForgotten()
    {
        // Merging sets these three values and keeps those that the base class has already set.
        Calibration.MergeFrom(
            new BotCalibration
            {
                HistoricalScoringFractionForGood = 0.9f,
                HistoricalScoringFractionForAverage = 0.6f,
                HistoricalScoringDecayFractionPerSecond = 0.1f,
            }
        );
        Personality.IncludedExtensionModules.Add(BotExtensionModule.HistoricalScoring);
        Begin(Cheap);
        var history = new ActionHistoricalScoring(Calibration);
        history.Initialize(Personality);
        Grade GradeOf(float total, int level = 0) => history.GetScoringResult(SourceOf(Cheap), level, new() { DamageScore = total });

        history.OnActionScoreCalculated(SourceOf(Cheap), 0, new() { DamageScore = 10 });
        // Against a best score of 10, the shares are 1, 0.7 and 0.5, on either side of the limits
        // 0.9 and 0.6. A negative level has no grade.
        Assert.Equal([Grade.Good, Grade.Average, Grade.Poor, Grade.Invalid], [GradeOf(10), GradeOf(7), GradeOf(5), GradeOf(5, level: -1)]);
        // This history is not the bot's own, so the test must tick it. For 5 to be good, the best
        // has to sink to 5 / 0.9, about 5.6; losing a tenth each second, even compounded, leaves
        // about 3.5 after ten.
        for (var step = 0; step < TestBattle.StepsFor(10); step++)
            history.Tick();
        Assert.Equal(Grade.Good, GradeOf(5));
    }

    [Fact]
    public void CustomRulesFollowSkillListsAndOverrides()
    {
        Personality.SkillLevel = 0.2f;
        Personality.IncludedCustomRules.Add("castle_conquest_anti_heal_scoring");
        Personality.CustomRuleOverrides.Add(new Types.BotCustomRuleOverride { CustomRuleId = "race_mode_side_effect_scoring" });
        var rules = new ActionCustomRules("rules", Personality);
        // The set of rules is empty until the first Cycle picks it.
        Assert.Empty(rules.GetRulesUsedThisCycle());
        rules.Cycle();
        // The first rule comes from the list of included ones. The second is not named by the test
        // and so follows from the skill level. The overridden rule is absent, as its override
        // carries nothing but the id.
        Assert.Equal(
            ["castle_conquest_anti_heal_scoring", "race_mode_speed_scoring"],
            rules.GetRulesUsedThisCycle().Select(rule => rule.Id)
        );
    }
}
