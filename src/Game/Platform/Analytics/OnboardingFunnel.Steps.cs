using Proto.Tutorial;
using static Proto.Tutorial.OnboardingStepId;

public sealed partial class OnboardingFunnel
{
    private const OnboardingStepId FirstNonRailStepId = IntroLevel2Start;

    /// <summary>The order of the steps. Stored in save games and known to analytics, so existing numbers must not change.</summary>
    private static readonly Dictionary<OnboardingStepId, int> SequenceMap = new()
    {
        [StartGame] = 20,
        [AcceptTerms] = 40,
        [Story1] = 50,
        [Story2] = 60,
        [Story3] = 80,
        [Story4] = 100,
        [Story5] = 120,
        [Story6] = 140,
        [Story7] = 160,
        [Story8] = 180,
        [Story9] = 200,
        [PrepareForBattle] = 220,
        [AutoAttackPrompt] = 240,
        [AutoAttackAction] = 260,
        [AdalinesSpecialPrompt] = 280,
        [AdalinesSpecialAction] = 300,
        [CompleteSchoolEncounter1] = 320,
        [OthosSpecialPrompt] = 340,
        [OthosSpecialAction] = 360,
        [SpellIntro] = 380,
        [ManaIntro] = 400,
        [FireballPrompt] = 420,
        [FireballAction] = 440,
        [RaebertsSpecialPrompt] = 460,
        [RaebertsSpecialAction] = 480,
        [CompleteSchoolEncounter2] = 500,
        [SchoolLevelReleasePrompt] = 520,
        [SchoolLevelReleaseAction] = 540,
        [CompleteSchoolEncounter3] = 560,
        [SchoolLevelAntagonistBegin] = 580,
        [SchoolLevelAntagonistEnd] = 590,
        [CompleteSchoolEncounter4] = 600,
        [PlayCampaignPrompt] = 620,
        [PlayCampaignAction] = 640,
        [AssignHeroesPrompt] = 660,
        [AssignedAllHeroes] = 680,
        [AssignedHeroesDone] = 700,
        [OpenSpellsPrompt] = 720,
        [AssignSpellsPrompt] = 740,
        [AssignedAllSpells] = 760,
        [AssignedSpellsDone] = 780,
        [PlayFromLoadoutPrompt] = 800,
        [PlayFromLoadout] = 820,
        [IntroLevel1Start] = 840,
        [AutoPlayPrompt] = 860,
        [AutoPlayOkAction] = 880,
        [AutoPlayEnableAction] = 900,
        [IntroLevel1CompleteEncounter1] = 920,
        [IntroLevel1CompleteEncounter2] = 940,
        [IntroLevel1CompleteEncounter3] = 960,
        [IntroLevel1CompleteEncounter4] = 980,
        [GetReward] = 1000,
        [ShowCard1] = 1020,
        [ShowCard2] = 1040,
        [ShowCard3] = 1080,
        [ShowCard4] = 1100,
        [ContinueFromChest] = 1120,
        [LevelUpHeroPrompt] = 1140,
        [LevelUpHeroClickCardsPanel] = 1160,
        [LevelUpHeroClickHero] = 1180,
        [LevelUpHeroLevelUp] = 1200,
        [LevelUpHeroTapSetupPrompt] = 1220,
        [LevelUpHeroTapSetupAction] = 1240,
        [LevelUpHeroSkillsPrompt] = 1260,
        [LevelUpHeroSkillsAction] = 1280,
        [LevelUpHeroGearPrompt] = 1290,
        [LevelUpHeroCloseModalPrompt] = 1300,
        [ClickCampaignPrompt] = 1320,
        [ClickCampaignAction] = 1340,
        [ContinueFromLoadoutPrompt] = 1360,
        [ContinueFromLoadoutAction] = 1380,
        [IntroLevel2Start] = 1400,
        [IntroLevel2CompleteEncounter1] = 1420,
        [IntroLevel2CompleteEncounter2] = 1440,
        [IntroLevel2CompleteEncounter3] = 1460,
        [IntroLevel2CompleteEncounter4] = 1480,
        [IntroLevel2GetReward] = 1500,
        [IntroLevel3Start] = 1520,
        [IntroLevel3CompleteEncounter1] = 1540,
        [IntroLevel3CompleteEncounter2] = 1560,
        [IntroLevel3CompleteEncounter3] = 1580,
        [IntroLevel3CompleteEncounter4] = 1600,
        [IntroLevel3GetReward] = 1620,
    };

    private static readonly OnboardingStepId[] IntroStepSequence = [Story1, Story2, Story3, Story4, Story5, Story6, Story7, Story8, Story9];
    private static readonly OnboardingStepId[] CollectCardSequence = [ShowCard1, ShowCard2, ShowCard3, ShowCard4];
    private static readonly OnboardingStepId[] IntroLevelGetReward = [GetReward, IntroLevel2GetReward, IntroLevel3GetReward];
    private static readonly OnboardingStepId[] IntroLevelStart = [IntroLevel1Start, IntroLevel2Start, IntroLevel3Start];

    private static readonly OnboardingStepId[][] IntroLevelEncounterComplete =
    [
        [IntroLevel1CompleteEncounter1, IntroLevel1CompleteEncounter2, IntroLevel1CompleteEncounter3, IntroLevel1CompleteEncounter4],
        [IntroLevel2CompleteEncounter1, IntroLevel2CompleteEncounter2, IntroLevel2CompleteEncounter3, IntroLevel2CompleteEncounter4],
        [IntroLevel3CompleteEncounter1, IntroLevel3CompleteEncounter2, IntroLevel3CompleteEncounter3, IntroLevel3CompleteEncounter4],
    ];

    private static readonly OnboardingStepId[] SchoolLevelEncounters =
    [
        CompleteSchoolEncounter1,
        CompleteSchoolEncounter2,
        CompleteSchoolEncounter3,
        CompleteSchoolEncounter4,
        CompleteSchoolEncounter5,
        CompleteSchoolEncounter6,
    ];
}
