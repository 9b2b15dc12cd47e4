using Proto;
using Proto.Player;
using PassiveState = Proto.PassiveStateTrigger.Types.PassiveState;
using State = Proto.Trigger.Types.State;
using StateCase = Proto.Trigger.Types.State.StateOneofCase;

/// <summary>Answers what tutorials, dialogues and reminders ask about the live client: whether a trigger holds, and where a target is.</summary>
public static partial class TutorialHelper
{
    private const int SecondsPerHour = 3600;

    private static Player Player => Init.Instance.Player;
    private static MetaGameTools Rules => Init.Instance.MetaGame;
    private static Inventory Inventory => Player.Inventory;
    private static bool HasDailyBonus => Inventory.HasUnlockedFeature(FeatureId.DailyBonus);

    /// <summary>All states must hold, and then the scene part. An absent trigger is an error in the data and never holds.</summary>
    public static bool IsTriggerTrue(Trigger? trigger)
    {
        if (trigger is null)
            return Refuse("a tutorial, dialogue or reminder has no trigger");

        for (var i = 0; i < trigger.State.Count; i++)
        {
            if (!IsStateTrue(trigger.State[i]))
                return false;
        }

        return trigger.SceneCase switch
        {
            Trigger.SceneOneofCase.None => true,
            Trigger.SceneOneofCase.MainMenu => IsMenuShowing(trigger.MainMenu),
            Trigger.SceneOneofCase.ModalOpen => IsModalShowing(trigger.ModalOpen),
            var unknown => Refuse($"unknown tutorial trigger scene: {unknown}"),
        };
    }

    public static bool IsAnyTriggerTrue(IList<Trigger> triggers) => triggers.Count > 0 && triggers.Any(IsTriggerTrue);

    public static bool IsTriggerOperatorFulfilled(string? op, int value, int target) =>
        op switch
        {
            ">" => value > target,
            ">=" => value >= target,
            "==" => value == target,
            "!=" => value != target,
            "<" => value < target,
            "<=" => value <= target,
            _ => false,
        };

    private static bool IsStateTrue(State s) =>
        s.StateCase switch
        {
            StateCase.None or StateCase.Dummy => true,
            StateCase.PlayerCanLevelUp => Rules.CanLevelUp(),
            StateCase.PlayerAtLevel => Inventory.Player.Level == s.PlayerAtLevel.Level,
            StateCase.PlayerAtLevelRange => Inventory.Player.Level >= s.PlayerAtLevelRange.MinLevel
                && Inventory.Player.Level <= s.PlayerAtLevelRange.MaxLevel,
            StateCase.AnyHeroCanLevelUp => Inventory.Heroes.Any(Rules.CanHeroLevelUp),
            StateCase.LevelIsUnlocked => IsLevelUnlocked(s.LevelIsUnlocked.LevelRef) == true
                && (s.LevelIsUnlocked.NotUnlockedLevelRef.Length == 0 || IsLevelUnlocked(s.LevelIsUnlocked.NotUnlockedLevelRef) == false),
            StateCase.HeroOwned => Inventory.FindHero(s.HeroOwned.Id)?.Level >= s.HeroOwned.LevelRequirement,
            StateCase.GearOwned => OwnsGear(s.GearOwned),
            StateCase.DailyBonusUnlocked => HasDailyBonus,
            StateCase.NoScratchesLeft => HasDailyBonus && ScratchesLeft() == 0,
            StateCase.DailyBonusAvailable => HasDailyBonus
                && ScratchesLeft() is > 0 and var left
                && (s.DailyBonusAvailable.Count == 0 || left == s.DailyBonusAvailable.Count),
            StateCase.KeyChestAvailable => HasDailyBonus
                && Inventory.Rewards?.DailyModeKeys >= Player.MetaGameSetup.KeyRewards?.KeysPerChest,
            StateCase.RunningExpedition => Rules.GetExpeditionState() == s.RunningExpedition.State,
            StateCase.TimeSinceInteraction => Player.ServerTimeRaw
                >= Rules.TimeOfLastInteraction(s.TimeSinceInteraction.Type) + s.TimeSinceInteraction.HoursSinceInteraction * SecondsPerHour,
            StateCase.TimesInteracted => IsTriggerOperatorFulfilled(
                s.TimesInteracted.Operator,
                Rules.TimesInteracted(s.TimesInteracted.Type),
                s.TimesInteracted.Value
            ),
            StateCase.FeatureUnlockedState => Inventory.HasUnlockedFeature(s.FeatureUnlockedState.Id) == s.FeatureUnlockedState.IsUnlocked,

            // A member's actual role is not compared.
            StateCase.PlayerClanState => !Player.IsClanMember || s.PlayerClanState.Role != ClanMemberRole.NotMember,
            StateCase.PlayerIsInClan => Player.IsClanMember == s.PlayerIsInClan.IsInClan,
            StateCase.ElementalDungeonOpenState => IsDungeonOpen() == s.ElementalDungeonOpenState.IsOpen,
            StateCase.EventCurrencyOwned => IsTriggerOperatorFulfilled(
                s.EventCurrencyOwned.Operator,
                Rules.GetEventCurrencyOwned(s.EventCurrencyOwned.Type),
                s.EventCurrencyOwned.Amount
            ),
            StateCase.HeroSoulStateTrigger => OwnsSoul(s.HeroSoulStateTrigger),
            StateCase.EnergyOwnedState => IsTriggerOperatorFulfilled(s.EnergyOwnedState.Operator, Rules.Energy(), s.EnergyOwnedState.Value),
            StateCase.PassiveState => IsPassiveInState(s.PassiveState),
            StateCase.AppConfigState => s.AppConfigState.MustHaveConfigKeys.All(static key =>
                Player.AppConfiguration?.Client?.TutorialConfigKeys.Contains(key) == true
            ),
            StateCase.AppConfigExperimentsState => false,
            StateCase.TrophyRoadRewardAvailableState => IsTrophyRewardAvailable(s.TrophyRoadRewardAvailableState),
            StateCase.LoadoutHasAllHeroes
            or StateCase.LoadoutNotHasAllHeroes
            or StateCase.LoadoutHasAllSpells
            or StateCase.LoadoutModalState
            or StateCase.LoadoutState
            or StateCase.LoadoutGameplayConfig => TopModal is LoadoutV2Modal modal && IsLoadoutStateTrue(modal, s),
            StateCase.SpecialEventState
            or StateCase.ShownSpecialEvent
            or (>= StateCase.SpecialEventDailyMissions and <= StateCase.SpecialEventNodeState) => TutorialSpecialEventHelper.IsTriggerTrue(
                s
            ),
            var unknown => Refuse($"unknown tutorial trigger state: {unknown}"),
        };

    /// <summary>Null for a level that does not exist.</summary>
    private static bool? IsLevelUnlocked(string levelRef) =>
        World.GetLevel(levelRef) is { } level ? Rules.IsDifficultyOfLevelUnlocked(level, 1) : null;

    private static bool OwnsGear(GearOwnedTrigger wanted) =>
        Inventory.GearOwned.Any(piece =>
            wanted.Id != 0
                ? piece.Id == wanted.Id
                : World.GetGearDef(piece.Id) is { } def
                    && def.Type == wanted.Type
                    && (def.ElementalType == 0 || def.ElementalType == wanted.ElementalType)
        );

    private static bool IsDungeonOpen()
    {
        var info = Player.ElementalDungeonInfo;
        return (Player.ServerTimeRaw < info.TomorrowTimeStamp ? info.TodaysDungeon : info.TomorrowsDungeon) != 0;
    }

    private static bool OwnsSoul(HeroSoulTrigger wanted) =>
        Inventory.HeroSouls?.SoulsOwned.Any(soul =>
            IsWantedSoul(soul, wanted.HasId ? wanted.Id : null, wanted.HasState ? wanted.State : null, wanted.OnlySpecial)
        ) == true;

    private static bool IsWantedSoul(Inventory.Types.HeroSoul soul, HeroSoulId? id, SoulState? state, bool onlySpecial) =>
        (!onlySpecial || soul.IsSpecial) && (soul.Id == id || soul.State == state);

    private static bool IsPassiveInState(PassiveStateTrigger wanted)
    {
        if (Inventory.FindHero(wanted.Hero) is not { } hero)
            return false;

        var index = wanted.PassiveIndex;
        if (Player.MetaGameSetup.PassiveRules?.HeroLevelRequirements is not { } requirements || index < 0 || index >= requirements.Count)
            return Refuse($"tutorial trigger names the unknown passive index {index}");

        var isBlocked = hero.Level < requirements[index] && (index == 0 || Rules.GetPassiveLevel(hero, index - 1) > 0);
        var level = Rules.GetPassiveLevel(hero, index);
        return wanted.State switch
        {
            PassiveState.Locked => isBlocked,
            PassiveState.UnlockedNotActivated => !isBlocked
                && level < 1
                && wanted.CanAfford == Rules.CanAffordPassiveAtLevel(ElementOf(hero.Id), wanted.PassiveLevel, index),
            PassiveState.Activated => level != 0,
            _ => true,
        };
    }

    private static ElementalType ElementOf(CharacterTypeId hero) => Player.GameConfiguration.FindHero(hero)?.ElementalType ?? 0;

    private static bool IsTrophyRewardAvailable(TrophyRoadRewardAvailableStateTrigger wanted) =>
        wanted.Id == 0
            ? Rules.UncollectedTrophyRewardsCount() > 0
            : Rules.IsTrophyRewardUncollected(wanted.Id) && (!wanted.OnlyWithId || Rules.UncollectedTrophyRewardsCount() == 1);

    private static bool Refuse(string error)
    {
        EngineLog.Write(LogLevel.Error, error);
        return false;
    }
}
