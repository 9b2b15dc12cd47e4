using Proto.Api.Session;
using Proto.Tutorial;
using StickyBit = Proto.Player.Inventory.Types.ClientStickyBitsType;

/// <summary>Reports how far a new player gets through the first minutes: each step at most once, and only steps further than all before.</summary>
public sealed partial class OnboardingFunnel
{
    private const string OutOfDate = "Onboarding funnel step sequence was changed but not updated in OnboardingFunnel";

    private readonly Player _player = Init.Instance.Player;
    private readonly OnboardingStepId _finalOnboardingStepId = SequenceMap.MaxBy(static step => step.Value).Key;
    private int _collectedCards;
    private int _lastOnboardingSequenceReported;
    private bool _completedOnboarding;
    private bool _isInOnRailsPhase = true;

    public OnboardingFunnel()
    {
        _completedOnboarding = _player.Inventory.HasStickyBit(StickyBit.OnboardingCompleted);
        if (_completedOnboarding)
            return;
        if (_player.MetaGame.GetCurrentMainProgressionAreaId(1) != _player.MetaGame.GetFirstAreaId())
        {
            Log.Onboarding.Warning(
                "Cancelling onboarding funnel tracking because the player completed the first POI without triggering all the events"
            );
            StopOnboarding();
            return;
        }
        _lastOnboardingSequenceReported = _player.SaveGame.Onboarding.LastSequenceNumberReported;
        _isInOnRailsPhase = !_player.SaveGame.Onboarding.HasBeenSetFree;
    }

    internal static IEnumerable<OnboardingStepId> Steps => SequenceMap.Keys;

    public bool IsOnboardingOngoing => !_completedOnboarding;

    /// <summary>True during the guided phase, which ends when the second intro level starts.</summary>
    public bool IsOnRails => !_completedOnboarding && _isInOnRailsPhase;

    /// <summary>Also true once the onboarding is over.</summary>
    public bool HasReached(OnboardingStepId stepId) => _completedOnboarding || SequenceMap[stepId] <= _lastOnboardingSequenceReported;

    public void OnAcceptTerms() => ReportEvent(OnboardingStepId.AcceptTerms);

    public void OnStartGame() => ReportEvent(OnboardingStepId.StartGame);

    public void OnIntroStoryStep(int step, int stepCount)
    {
        if (stepCount != IntroStepSequence.Length)
            Log.Onboarding.Error("Onboarding analytics inconsistency: OnIntroStoryStep sequence out of sync.");
        ReportAt(IntroStepSequence, step);
    }

    public void OnGenericStepCompleted(OnboardingStepId stepId)
    {
        if (stepId != OnboardingStepId.Unknown)
            ReportEvent(stepId);
    }

    public void OnLevelStarted(string levelRef) => ReportAt(IntroLevelStart, IntroLevelIndex(levelRef));

    public void OnEncounterComplete(string levelRef, string levelPath, int encounter)
    {
        if (!string.IsNullOrEmpty(levelPath) && levelPath == _player.MetaGameSetup.Tutorial?.SchoolLevelPath)
            ReportAt(SchoolLevelEncounters, encounter);
        else if (IntroLevelEncounterComplete.ElementAtOrDefault(IntroLevelIndex(levelRef)) is { } encounters)
            ReportAt(encounters, encounter);
    }

    public void OnGetCompleteLevelRewardButton(string levelRef) => ReportAt(IntroLevelGetReward, IntroLevelIndex(levelRef));

    public void OnCollectCardInChest()
    {
        if (_completedOnboarding || _lastOnboardingSequenceReported > SequenceMap[CollectCardSequence[^1]])
            return;
        var step = OnboardingStepId.ShowCard1 + _collectedCards++;
        if (CollectCardSequence.Contains(step))
            ReportEvent(step);
        else
            Log.Onboarding.Error($"OnCollectNewCardInChest: {OutOfDate} (reported for {step})");
    }

    public void OnContinueFromChest() => ReportEvent(OnboardingStepId.ContinueFromChest);

    /// <summary>Ends tracking for good. The server remembers it, so the local progress is cleared.</summary>
    public void StopOnboarding()
    {
        _completedOnboarding = true;
        _player.SetStickyBit(StickyBit.OnboardingCompleted);
        _player.SaveGame.Onboarding.HasBeenSetFree = false;
        _player.SaveGame.Onboarding.LastSequenceNumberReported = 0;
        _player.SaveGame.Save();
    }

    private int IntroLevelIndex(string levelRef) => _completedOnboarding ? -1 : _player.MetaGame.GetIntroPoiLevelIndex(levelRef);

    private void ReportAt(OnboardingStepId[] steps, int index)
    {
        if (index >= 0 && index < steps.Length)
            ReportEvent(steps[index]);
    }

    private void ReportEvent(OnboardingStepId stepId)
    {
        if (_completedOnboarding)
            return;
        if (!SequenceMap.TryGetValue(stepId, out var sequence))
        {
            Log.Onboarding.Error($"{OutOfDate} (reported for {stepId})");
            return;
        }
        if (sequence > _lastOnboardingSequenceReported)
            Advance(stepId, sequence);
        if (sequence >= SequenceMap[_finalOnboardingStepId])
            StopOnboarding();
    }

    private void Advance(OnboardingStepId stepId, int sequence)
    {
        var save = _player.SaveGame;
        _lastOnboardingSequenceReported = sequence;
        if (_isInOnRailsPhase && sequence >= SequenceMap[FirstNonRailStepId])
        {
            _isInOnRailsPhase = false;
            save.Onboarding.HasBeenSetFree = true;
        }
        save.Onboarding.LastSequenceNumberReported = sequence;
        save.Save();
        Log.Onboarding.Log($"Reporting funnel step [{stepId}]");
        Init.Analytics.SendOnboardingEvent(sequence, stepId.ToString());
    }
}
