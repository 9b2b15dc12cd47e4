using System.Collections;
using Proto;
using Proto.Api.Session;
using Proto.Tutorial;
using TutorialDef = Proto.Tutorial.Tutorial;

/// <summary>Starts the first unseen menu tutorial whose trigger holds, and walks its steps. However a tutorial ends, the input gate reopens.</summary>
public sealed partial class TutorialRunner
{
    /// <summary>An expected failure, such as a missing target. It stops the tutorial but not the game.</summary>
    public sealed class FailTutorial(string message, SceneObject? sceneObject = null) : Exception(message)
    {
        public SceneObject? SceneObject => sceneObject;
    }

    public const float SpotAlpha = 0.5f;

    private static TutorialRunner? s_instance;

    private readonly Stack<IEnumerator> _runningTutoriaEnumerator = [];

    /// <summary>What undoes the open step, whether it ends by itself or is stopped.</summary>
    private readonly List<Action> _cleanupActions = [];
    private readonly List<UIElementId> _onClickHoldElementIdsDisabled = [];

    /// <summary>Tutorials that an error has ended. They would fail again, so they wait for the next login.</summary>
    private readonly HashSet<TutorialId> _postponed = [];
    private IList<TutorialDef>? _tutorials;
    private TutorialDef? _running;
    private long _startDay;
    private MetaGameTools? _observedMetaGame;
    private bool _checkPending;

    static TutorialRunner() => EngineHost.OnReset(static () => s_instance = null);

    public static TutorialRunner Instance => s_instance ??= new TutorialRunner();
    public static bool TutorialCheckPending => Instance._checkPending;

    private static Player Player => Init.Instance.Player;
    private static long Today => Player.ServerPlayerTimeRaw / TimeSpan.SecondsPerDay;
    private static IClientInterface Overlay => Init.ClientInterface;

    public void SetTutorials(IList<TutorialDef> tutorials)
    {
        _tutorials = tutorials;
        _postponed.Clear();
    }

    public void SetInventoryEventListener()
    {
        Unsubscribe();
        _observedMetaGame = Init.Instance.MetaGame;
        _observedMetaGame.InventoryChangedEvent += SetTutorialCheckPending;
    }

    public void SetTutorialCheckPending() => _checkPending = true;

    public bool TutorialInProgress() => _runningTutoriaEnumerator.Count > 0;

    public bool CanOnClickHold(UIElementId id) => !_onClickHoldElementIdsDisabled.Contains(id);

    /// <summary>Ends the running tutorial without marking it as seen.</summary>
    public void StopTutorial()
    {
        if (!TutorialInProgress())
            return;

        EngineLog.Write(LogLevel.Warning, "[tutorial] stop called");
        _runningTutoriaEnumerator.Clear();
        GiveControlBack();
        CleanUpStep();
    }

    public static void SetTutorialAsCompleted(TutorialId id)
    {
        if (IsSeen(id))
            return;

        Player.AnticipateChange(
            Player.SessionClient.CompletedTutorial(new CompletedTutorialRequest { Tutorial = id }),
            inventory => inventory.TutorialsSeen |= SeenMask(id)
        );
    }

    /// <summary>For developers: goes to where the tutorial starts and runs it, or lists the conditions that are not met.</summary>
    public void DebugTryStartTutorial(TutorialDef tutorial)
    {
        var trigger = tutorial.Trigger ?? new Trigger();
        TutorialHelper.TryMoveToTriggerLocation(trigger);
        if (TutorialHelper.IsTriggerTrue(trigger))
        {
            Start(tutorial);
            return;
        }

        var report = $"Could not start tutorial {tutorial.Id} due to not having the required gear/hero/spell etc.\n<b>Issues:</b>\n\n";
        foreach (var state in trigger.State)
        {
            var single = trigger.Clone();
            single.State.Clear();
            single.State.Add(state);
            report +=
                (TutorialHelper.IsTriggerTrue(single) ? "<color=\"green\">OK:</color>" : "<color=\"red\">FAIL:</color>") + $"\n{state}\n\n";
        }

        var box = MessageBoxLargeModal
            .Open()
            .SetScrollable(true)
            .SetMessage("Requirement not met", report)
            .SetClickHandler(() => Start(tutorial));
        box.ButtonText.SetNonLocalizedText("Continue anyway");
    }

    internal void Update()
    {
        if (DialogueRunner.Instance is { IsShowingDialogue: true })
            return;

        // The targets of a tutorial go with their scene.
        if (Init.Instance.IsLoadingScene())
            StopTutorial();

        // Which panel a swipe ends on is only known when it is released.
        if (_checkPending && !TutorialInProgress() && !Init.Instance.IsLoadingScene() && MainMenuScene.Instance?.IsDragging != true)
        {
            _checkPending = false;
            TestTutorialTriggers();
        }

        try
        {
            Pump();
        }
        catch (Exception error)
        {
            StopTutorial();

            // A check that was asked for meanwhile would start the broken tutorial again at once.
            _checkPending = false;
            if (error is not FailTutorial)
                throw;

            if (IsOvertaken())
                Trace($"postponed: {error.Message}");
            else
            {
                _postponed.Add(_running!.Id);
                EngineLog.Write(LogLevel.Error, $"Tutorial failed: {error.Message}\n{error.StackTrace}");
            }
        }
    }

    internal void Release()
    {
        StopTutorial();
        Unsubscribe();
    }

    private static ulong SeenMask(TutorialId id) => 1UL << (int)id;

    private static bool IsSeen(TutorialId id) => (Player.Inventory.TutorialsSeen & SeenMask(id)) != 0;

    private static void Trace(string message) => EngineLog.Write(LogLevel.Log, "[tutorial] " + message);

    private void Unsubscribe()
    {
        _observedMetaGame?.InventoryChangedEvent -= SetTutorialCheckPending;
        _observedMetaGame = null;
    }

    private void TestTutorialTriggers()
    {
        if (_tutorials is null || !DebugGlobals.EnableTutorials || !Player.IsLoggedIn)
            return;

        var due = _tutorials.FirstOrDefault(tutorial =>
            !IsSeen(tutorial.Id) && !_postponed.Contains(tutorial.Id) && TutorialHelper.IsTriggerTrue(tutorial.Trigger)
        );
        if (due is not null)
            Start(due);
    }

    private void Start(TutorialDef tutorial)
    {
        Trace($"{tutorial.Id} starting");
        _running = tutorial;
        _startDay = Today;
        _runningTutoriaEnumerator.Push(RunTutorial(tutorial));
    }

    /// <summary>
    /// Whether the game has moved on under the tutorial: midnight has passed, which changes the dungeon and the hub, or what started an
    /// unseen menu tutorial is over. A step that can't go on is then no fault of its data.
    /// </summary>
    private bool IsOvertaken() =>
        Today != _startDay
        || _running is { Trigger.MainMenu: not null }
            && !IsSeen(_running.Id)
            && !TutorialHelper.IsTriggerTrue(new Trigger { State = { _running.Trigger.State } });

    /// <summary>Routines yield null to wait for the next frame, or another routine to run it first.</summary>
    private void Pump()
    {
        while (_runningTutoriaEnumerator.TryPeek(out var routine))
        {
            if (!routine.MoveNext())
            {
                _runningTutoriaEnumerator.TryPop(out _);
                _checkPending |= !TutorialInProgress();
            }
            else if (routine.Current is IEnumerator inner)
                _runningTutoriaEnumerator.Push(inner);
            else if (routine.Current is null)
                return;
            else
                throw new InvalidOperationException($"tutorial enumerator returned unexpected value {routine.Current}");
        }
    }

    private void CleanUpStep()
    {
        foreach (var action in _cleanupActions)
            action();
        _cleanupActions.Clear();
    }

    private void GiveControlBack()
    {
        _onClickHoldElementIdsDisabled.Clear();
        InputModule.Instance?.AllowAllTargets();
        TutorialUI.TutorialUI.Instance?.HandAnim.ClearAnim();
        TutorialUI.TutorialUI.Instance?.Spot.FadeOut();
    }
}
