using Proto;
using Proto.Config;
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

    /// <summary>Asks for the value that the bot's skill gives; 0 would mean 0.</summary>
    private const float BySkill = -1;

    private const int Teams = 6;

    public static BotGameplay Gameplay() =>
        new()
        {
            Calibration = Calibration(),
            PersonalityTemplates = new()
            {
                Templates = { Personality(OldBot, 0.5f, oldAlgorithm: true), Personality(EasyBot, 0.1f), Personality(HardBot, 0.95f) },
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
                new BotPersonalitySetup
                {
                    PersonalityTemplate = Ref(EasyBot),
                    UseAnyTeam = true,
                    Criteria = new() { MinPvpWins = 0 },
                },
                new BotPersonalitySetup
                {
                    PersonalityTemplate = Ref(OldBot),
                    UseAnyTeam = true,
                    Criteria = new() { MinPvpWins = 3 },
                },
                new BotPersonalitySetup
                {
                    PersonalityTemplate = Ref(HardBot),
                    UseAnyTeam = true,
                    Criteria = new() { MinPvpWins = 10 },
                },
            },
            Teams =
            {
                from number in Enumerable.Range(0, Teams)
                let team = Roster.Team(number)
                select new BotTeam
                {
                    Id = $"team_{number + 1}",
                    Heroes = { team.Heroes.Select(hero => hero.Id) },
                    Spells = { team.Spells },
                    // Nobody meets heroes long before they can own them.
                    Criteria = new() { MinPlayerLevel = team.Heroes.Max(hero => hero.PlayerLevel) - 1 },
                },
            },
            NameGenerator = new()
            {
                Parts =
                {
                    new BotNamePart
                    {
                        Chance = 100,
                        Strings = { "Amber", "Bram", "Cinder", "Dusk", "Elder", "Fern", "Gale", "Hazel", "Iron", "Moss", "Rowan", "Thorn" },
                    },
                    new BotNamePart
                    {
                        Chance = 100,
                        Strings = { "brook", "foot", "helm", "leaf", "mane", "shield", "song", "spark", "wick", "wing" },
                    },
                },
            },
        };

    private static Template Personality(string id, float skill, bool oldAlgorithm = false) =>
        new()
        {
            Id = id,
            SkillLevelError = 0.05f,
            BasePersonality = new()
            {
                UseOldAlgorithm = oldAlgorithm,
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
