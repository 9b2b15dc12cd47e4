using Proto;
using Proto.Config;
using AimFilter = Proto.Config.BotGameplayPersonality.Types.BotAimFilter;
using AimFilterEntry = Proto.Config.BotGameplayPersonality.Types.BotAimFilterEntry;
using Template = Proto.Config.BotGameplayPersonalityTemplates.Types.Template;
using TemplateRef = Proto.Config.BotGameplayPersonalityTemplates.Types.TemplateRefDef;

namespace Brightoak.Content.Configuration;

/// <summary>How computer-run players play, emote and are named.</summary>
public static class BotTable
{
    /// <summary>The fallback of every reference that leads nowhere; auto-play uses it too.</summary>
    public const string OldBot = "old_bot";
    public const string EasyBot = "bot_easy";
    public const string HardBot = "bot_hard";

    /// <summary>Goes for damage and neglects its wounded.</summary>
    private const string Brawler = "bot_brawler";

    /// <summary>Heals and protects first.</summary>
    private const string Guardian = "bot_guardian";

    /// <summary>Aims at healers, then at whoever is nearly dead.</summary>
    private const string Hunter = "bot_hunter";

    /// <summary>Waits until several actions are ready, and prefers spells that cripple.</summary>
    private const string Schemer = "bot_schemer";

    /// <summary>Asks for the value that the bot's skill gives; 0 would mean 0.</summary>
    private const float BySkill = -1;

    public static BotGameplay Gameplay() =>
        new()
        {
            Calibration = Calibration(),
            PersonalityTemplates = new()
            {
                Templates =
                {
                    Personality(OldBot, 0.5f, static bot => bot.UseOldAlgorithm = true),
                    Personality(EasyBot, 0.1f),
                    Personality(HardBot, 0.95f),
                    Personality(
                        Brawler,
                        0.3f,
                        static bot =>
                        {
                            bot.ScoreModifiers.DamageScoreMultiplier = 1.8f;
                            bot.ScoreModifiers.HealingScoreMultiplier = 0.5f;
                        }
                    ),
                    Personality(
                        Guardian,
                        0.3f,
                        static bot =>
                        {
                            bot.ScoreModifiers.HealingScoreMultiplier = 1.8f;
                            bot.ScoreModifiers.DefensiveSideEffectScoreMultiplier = 1.5f;
                        }
                    ),
                    Personality(
                        Hunter,
                        0.9f,
                        static bot =>
                        {
                            var healers = OpposingHeroes(maxHealth: 1);
                            healers.IncludedRoles.Add(HeroRoleType.RoleHealer);
                            bot.SpellTargetFilterHierarchy.Add(new AimFilter { Entries = { healers }, ProbabilityApplied = 0.8f });
                            bot.SpellTargetFilterHierarchy.Add(
                                new AimFilter { Entries = { OpposingHeroes(maxHealth: 0.35f) }, ProbabilityApplied = 0.8f }
                            );
                        }
                    ),
                    Personality(
                        Schemer,
                        0.9f,
                        static bot =>
                        {
                            bot.ScoreModifiers.OffensiveSideEffectScoreMultiplier = 1.6f;
                            bot.ScoreModifiers.DefensiveSideEffectScoreMultiplier = 1.6f;
                            bot.ScoreModifiers.PositioningScoreMultiplier = 1.6f;
                            bot.ActionsReadyToStartSaving = 1;
                            bot.ActionsReadyToStopSaving = 2;
                        }
                    ),
                },
            },
        };

    public static BotEmoting Emoting()
    {
        static BotEmotingPersonality.Types.Trigger On(BotEmoteTrigger trigger, int chance, params EmoteId[] emotes) =>
            new()
            {
                Trigger_ = trigger,
                Chance = chance,
                Emotes = { emotes.Select(emote => new BotEmotingPersonality.Types.Emote { Emote_ = emote, Weight = 1 }) },
            };
        return new()
        {
            MinActionToEmoteDelay = 0.8f,
            MaxActionToEmoteDelay = 2.5f,
            MinChattiness = 30,
            MaxChattiness = 90,
            Personalities =
            {
                new BotEmotingPersonality
                {
                    Name = "polite",
                    Weight = 2,
                    Triggers =
                    {
                        On(BotEmoteTrigger.GameStart, 80, EmoteId.EmoteGoodLuck, EmoteId.EmoteHaveFun),
                        On(BotEmoteTrigger.LostOwnHero, 20, EmoteId.EmoteWow, EmoteId.EmoteOops),
                        On(BotEmoteTrigger.GameEndLost, 80, EmoteId.EmoteWellPlayed),
                        On(BotEmoteTrigger.GameEndWon, 80, EmoteId.EmoteGoodGame),
                    },
                },
                new BotEmotingPersonality
                {
                    Name = "lively",
                    Weight = 1,
                    Triggers =
                    {
                        On(BotEmoteTrigger.GameStart, 60, EmoteId.EmoteHappy),
                        On(BotEmoteTrigger.KilledOpponentHero, 30, EmoteId.EmoteLaughing, EmoteId.EmoteStarStruck),
                        On(BotEmoteTrigger.LostOwnHero, 30, EmoteId.EmoteAngry, EmoteId.EmoteSurprised),
                        On(BotEmoteTrigger.GameEndLost, 70, EmoteId.EmoteCrying),
                    },
                },
            },
        };
    }

    internal static TemplateRef Ref(string id) => new() { TemplateId = id };

    /// <summary>The opponents that matchmaking makes up.</summary>
    internal static BotConfig Opponents() =>
        new()
        {
            UseBotPersonalities = true,
            BotPersonalities =
            {
                Opponent(EasyBot, minWins: 0, maxWins: 2, weight: 1),
                Opponent(OldBot, minWins: 3, maxWins: 9, weight: 2),
                Opponent(Brawler, minWins: 3, maxWins: 9, weight: 1),
                Opponent(Guardian, minWins: 3, maxWins: 9, weight: 1),
                Opponent(HardBot, minWins: 10, maxWins: 0, weight: 2),
                Opponent(Hunter, minWins: 10, maxWins: 0, weight: 1),
                Opponent(Schemer, minWins: 10, maxWins: 0, weight: 1),
            },
            Teams = { BotTeams.All },
            NameGenerator = new()
            {
                Parts =
                {
                    new BotNamePart
                    {
                        Chance = 100,
                        Strings =
                        {
                            "Amber",
                            "Bram",
                            "Cinder",
                            "Dusk",
                            "Elder",
                            "Fern",
                            "Gale",
                            "Hazel",
                            "Iron",
                            "Maple",
                            "Rowan",
                            "Thorn",
                        },
                    },
                    new BotNamePart
                    {
                        Chance = 100,
                        Strings = { "brook", "foot", "helm", "leaf", "mane", "shield", "song", "spark", "wick", "wing" },
                    },
                },
            },
        };

    /// <param name="minWins">Arena wins of the player, whoever the opponents were.</param>
    /// <param name="maxWins">0: without end.</param>
    private static BotPersonalitySetup Opponent(string template, int minWins, int maxWins, int weight) =>
        new()
        {
            PersonalityTemplate = Ref(template),
            UseAnyTeam = true,
            Weight = weight,
            Criteria = new() { MinPvpWins = minWins, MaxPvpWins = maxWins },
        };

    private static AimFilterEntry OpposingHeroes(float maxHealth) =>
        new()
        {
            MustBeHero = true,
            TargetTeam = AimFilterEntry.Types.TargetTeam.OpponentTeam,
            MaxHealthFraction = maxHealth,
        };

    private static Template Personality(string id, float skill, Action<BotGameplayPersonality>? change = null)
    {
        var template = new Template
        {
            Id = id,
            SkillLevelError = 0.05f,
            BasePersonality = new()
            {
                SkillLevel = skill,
                ScoreModifiers = new()
                {
                    DamageScoreMultiplier = 1,
                    HealingScoreMultiplier = 1,
                    OffensiveSideEffectScoreMultiplier = 1,
                    DefensiveSideEffectScoreMultiplier = 1,
                    PositioningScoreMultiplier = 1,
                },
                MinPostActionCooldown = BySkill,
                MaxPostActionCooldown = BySkill,
                MinActionReadyWarmup = BySkill,
                MaxActionReadyWarmup = BySkill,
                SpellScoreMultiplierPerHierarchyLevel = BySkill,
            },
        };
        change?.Invoke(template.BasePersonality);
        return template;
    }

    /// <summary>Scores are in hit points, for heroes of about 1,000 at level 1.</summary>
    private static BotCalibration Calibration() =>
        new()
        {
            ActionSaverMinSkillLevel = 0.5f,
            ActionSaverMaxSkillLevel = 0,
            ActionSaverMaxSaveTime = 6,
            ActionSaverMinScoreRatioToSave = 1.8f,
            HistoricalScoringMinSkillLevel = 0.4f,
            HistoricalScoringMaxSkillLevel = 0,
            HistoricalScoringDecayFractionPerSecond = 0.05f,
            HistoricalScoringFractionForAverage = 0.5f,
            HistoricalScoringFractionForGood = 0.8f,
            MinPostActionCooldownAtMinSkill = 2.5f,
            MaxPostActionCooldownAtMinSkill = 5,
            MinPostActionCooldownAtMaxSkill = 0.4f,
            MaxPostActionCooldownAtMaxSkill = 1,
            MinActionReadyWarmupAtMinSkill = 1,
            MaxActionReadyWarmupAtMinSkill = 3,
            MinActionReadyWarmupAtMaxSkill = 0,
            MaxActionReadyWarmupAtMaxSkill = 0.3f,
            SpellScoreMultiplierPerHierarchyLevel = 0.6f,
            DamageScoreForTotalChargeGain = 200,
            HealingScoreForTotalChargeGain = 100,
            PeriodicTriggerNumMultiplier = 0.6f,
            PeriodicMinTriggerNum = 1,
            TornadoPositionScore = 10,
            TornadoPositionScoreMoving = 10,
            SummonLifeMultiplier = 0.5f,
            SummonDamageSpongeMultiplier = 0.3f,
            PositionScorePerKnockbackDistance = 0.1f,
            ChilledPositionScore = 5,
            ChilledPositionScoreMoving = 5,
            ChilledDefensiveSideEffectScore = 10,
            DazedPositionScore = 10,
            DazedPositionScoreMoving = 10,
            DazedDefensiveSideEffectScore = 20,
            EnragedOffensiveSideEffectScore = 25,
            FrightenedPositionScore = 15,
            FrightenedDefensiveSideEffectScore = 25,
            FrozenPositionScore = 15,
            FrozenPositionScoreMoving = 15,
            FrozenDefensiveSideEffectScore = 35,
            ProtectedDefensiveSideEffectScore = 40,
            RevengeOffensiveSideEffectScore = 20,
            SlowedPositionScore = 10,
            SlowedPositionScoreMoving = 15,
            StunnedPositionScore = 15,
            StunnedPositionScoreMoving = 15,
            StunnedDefensiveSideEffectScore = 35,
            TauntedDefensiveSideEffectScore = 10,
            UntargetableDefensiveSideEffectScore = 30,
            VampirismDefensiveSideEffectScore = 15,
            VulnerableOffensiveSideEffectScore = 30,
            WeakenedDefensiveSideEffectScore = 20,
            HealingCurseOffensiveSideEffectScore = 5,
            HealingCurseOffensiveSideEffectScorePerMissingHealthFraction = 30,
            FortitudeOffensiveSideEffectScore = 15,
            FortitudeDefensiveSideEffectScore = 15,
            TrappedPositionScore = 10,
            TrappedPositionScoreMoving = 20,
            TrappedPositionScoreMoveAbility = 10,
            TrappedOffensiveSideEffectScore = 5,
            HealDebuffsDefensiveSideEffectScore = 5,
            HealDebuffsHealingScorePerDebuff = 60,
            SummonCurseScoreBaseProb = 0.2f,
            SummonCurseScoreScaledProb = 0.3f,
            FrailtyDefensiveSideEffectScore = 20,
            SpeedPositionSideEffectScore = 5,
            SpeedPositionSideEffectScoreMoving = 15,
            DamageHarvestMultiplier = 0.5f,
        };
}
