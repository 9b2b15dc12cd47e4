using Proto;
using EventProgress = Proto.Player.Progress.SpecialEventProgress.Types.SpecialEvent;
using EventState = Proto.SpecialEventStateTrigger.Types.SpecialEventState;
using State = Proto.Trigger.Types.State;
using StateCase = Proto.Trigger.Types.State.StateOneofCase;

/// <summary>The trigger states about special events. Whatever the player's data lacks makes a state false.</summary>
public static class TutorialSpecialEventHelper
{
    private static MetaGameTools Rules => Init.Instance.MetaGame;
    private static long Now => Init.Instance.Player.ServerTimeRaw;

    /// <summary>A state that is not about events holds.</summary>
    public static bool IsTriggerTrue(State state) =>
        state.StateCase switch
        {
            StateCase.SpecialEventState => IsCurrentEventIn(state.SpecialEventState.State),
            StateCase.ShownSpecialEvent => TutorialHelper.ShownEventOriginId == state.ShownSpecialEvent.OriginId,
            StateCase.SpecialEventDailyMissions => IsProgressTriggerTrue(
                state.SpecialEventDailyMissions.OriginId,
                state,
                HasDailyMissionState
            ),
            StateCase.SpecialEventEventCurrencyEarned => IsProgressTriggerTrue(
                state.SpecialEventEventCurrencyEarned.OriginId,
                state,
                HasEventCurrencyEarned
            ),
            StateCase.SpecialEventProductPurchased => IsProgressTriggerTrue(
                state.SpecialEventProductPurchased.OriginId,
                state,
                HasProductAtStock
            ),
            StateCase.SpecialEventWaveChallenge => IsProgressTriggerTrue(
                state.SpecialEventWaveChallenge.OriginId,
                state,
                HasWaveChallengeState
            ),
            StateCase.SpecialEventMegaBoss => IsProgressTriggerTrue(state.SpecialEventMegaBoss.OriginId, state, HasMegaBossState),
            StateCase.SpecialEventBotBattle => IsProgressTriggerTrue(state.SpecialEventBotBattle.OriginId, state, HasBotBattleState),
            StateCase.SpecialEventLevelChallenge => HasCompletedLevel(state.SpecialEventLevelChallenge),
            StateCase.SpecialEventNodeState => IsNodeOpen(state.SpecialEventNodeState),
            _ => true,
        };

    /// <summary>The event must be running now, but the progress may be that of an earlier run.</summary>
    public static bool IsProgressTriggerTrue(string originId, State state, Func<EventProgress, State, bool> validator) =>
        Rules.GetCurrentOriginIdSpecialEventMode(originId).Count > 0
        && Rules.GetOriginIdEventProgress(originId).Exists(progress => validator(progress, state));

    public static Proto.Player.Progress.SpecialEventProgress.Types.AreaProgress? GetProgress(EventProgress progress, uint areaId) =>
        progress.AreaProgress.FirstOrDefault(area => area.Id == areaId);

    public static bool HasDailyMissionState(EventProgress progress, State state)
    {
        var wanted = state.SpecialEventDailyMissions;
        var day = Rules.GetCurrentSpecialEvent(progress.Id)?.DailyMissions.FirstOrDefault(day => day.Day == wanted.Day);
        return day?.TimeValidity?.TimeTillRange(Now) == 0
            && Rules.GetQuestInfo(QuestCategory.Event) is { } info
            && wanted.MissionsCompletedIndices.All(index => info.Quests.ElementAtOrDefault(index)?.State == QuestState.RewardCollected);
    }

    public static bool HasEventCurrencyEarned(EventProgress progress, State state)
    {
        var wanted = state.SpecialEventEventCurrencyEarned;
        return progress.EventCurrencyEarned.FirstOrDefault(earned => earned.Type == wanted.Type)?.Amount >= wanted.AmountEarned;
    }

    public static bool HasProductAtStock(EventProgress progress, State state)
    {
        var wanted = state.SpecialEventProductPurchased;
        return progress.Products.FirstOrDefault(product => product.ProductId == wanted.ProductId)?.ProductStock == wanted.Stock;
    }

    public static bool HasWaveChallengeState(EventProgress progress, State state)
    {
        var wanted = state.SpecialEventWaveChallenge;
        return GetProgress(progress, wanted.AreaId)?.WaveChallenge?.HighestReachedWave >= wanted.HighestReachedWave;
    }

    public static bool HasMegaBossState(EventProgress progress, State state)
    {
        var wanted = state.SpecialEventMegaBoss;
        var boss = GetProgress(progress, wanted.AreaId)?.MegaBoss;
        if (boss is not null && wanted.IsClan)
            boss = Rules.GetClanMegaBossProgress(ContextOf(progress.Id, wanted.AreaId), boss.BossId);
        return boss?.CurrentBossIndex >= wanted.BossIndex;
    }

    public static bool HasBotBattleState(EventProgress progress, State state)
    {
        var wanted = state.SpecialEventBotBattle;
        return GetProgress(progress, wanted.AreaId)?.BotBattle?.LevelProgress.ElementAtOrDefault((int)wanted.BotBattleIndex)?.NumWins
            >= wanted.Wins;
    }

    private static bool IsCurrentEventIn(EventState wanted)
    {
        if (Rules.GetCurrentSpecialEvents() is not { } current)
            return false;

        var canRun = current.ActiveState == SpecialEvents.Types.ActiveState.CanRun;
        var timeTill = current.TimeValidity.TimeTillRange(Now);
        return wanted switch
        {
            EventState.StartsIn => canRun && timeTill > 0,
            EventState.Live => canRun && timeTill == 0,
            EventState.IsOver => canRun && timeTill < 0,
            EventState.ComingSoon => current.ActiveState == SpecialEvents.Types.ActiveState.ComingSoon,
            _ => false,
        };
    }

    private static bool HasCompletedLevel(SpecialEventLevelChallengeTrigger wanted)
    {
        foreach (var running in Rules.GetCurrentOriginIdSpecialEventMode(wanted.OriginId))
        {
            if (running.AreaScheduler.FirstOrDefault(area => area.Id == wanted.AreaId) is not { } scheduler)
                continue;
            if (Rules.GetAreaById(scheduler.GamePlay?.LevelId)?.Levels is not { } levels || wanted.LevelIndex < 0)
                return false;

            if (wanted.LevelIndex >= levels.Count)
            {
                Log.Tutorials.Error($"SpecialEventLevelChallenge has level index out of bounds {wanted.LevelIndex}, Count: {levels.Count}");
                return false;
            }

            return Rules.IsLevelCompletedOnAnyDifficulty(levels[wanted.LevelIndex].FullLevelRef, ContextOf(running.Id, scheduler.Id));
        }

        return false;
    }

    private static bool IsNodeOpen(SpecialEventNodeStateTrigger wanted) =>
        wanted.IsOpen
        && Rules
            .GetCurrentOriginIdSpecialEventMode(wanted.OriginId)
            .Exists(running =>
                running.AreaScheduler.FirstOrDefault(area => area.Id == wanted.AreaId)?.TimeValidity?.IsInRange(Now) == true
            );

    private static GameModeContext ContextOf(string eventId, uint areaId) =>
        new()
        {
            ContextType = GameModeContextType.SpecialEventContext,
            SpecialEventParams = new() { EventId = eventId, AreaId = areaId },
        };
}
