/// <summary>
/// Checks in which order and in which frame the action sequencer and the delayed actions of Init do
/// their work. Each test queues actions, starts the sequencer and lets frames pass, then compares
/// _ran, to which the actions made by Note add their names as they run. The sequencer belongs to
/// the root made in the constructor, so the busy spinner and restarts are observed through
/// Init.Instance.
/// </summary>
public sealed class SequencerTests : GameTest
{
    private readonly GameActionSequencer _actions;
    private readonly List<string> _ran = [];

    public SequencerTests() => _actions = TestRoot.Make().GameActions;

    [Fact]
    public void InsertedActionsRunInTheSameFrameAndInTheirPlace()
    {
        _actions.Queue(
            new GameActionCallback(self =>
            {
                self.QueueFront(Note("front 1"));
                self.QueueFront(Note("front 2"));
                var after = self.QueueAfter(Note("after 1"));
                self.QueueAfter(Note("chained"), after);
                self.QueueAfter(Note("after 2"));
                self.Queue(Note("appended"));
            })
        );
        _actions.Queue(Note("second"));
        Frames(2);
        Assert.Empty(_ran);

        _actions.Start(true);

        // Actions put in front keep the order of their calls, but each QueueAfter without an
        // anchor goes directly behind the running action. So "after 2" lands before "after 1",
        // while "chained" stays behind the action it was anchored to. No frame passes after
        // Start(true), so the whole queue ran inside that call.
        Assert.Equal(["front 1", "front 2", "after 2", "after 1", "chained", "second", "appended"], _ran);
        Assert.False(_actions.IsRunning);
    }

    [Fact]
    public void DisplacedWaitResumesAndReleasesTheSpinner()
    {
        var done = false;
        _actions.Queue(new GameActionWaitForCondition(() => done, true));
        _actions.Queue(Note("last"));
        _actions.Start(false);
        Frames(2);
        // The wait is already running and holds the spinner. The urgent action overtakes it, but
        // the wait must come back afterwards and keep blocking "last" until done is set.
        _actions.QueueFront(Note("urgent"));
        Frames(2);
        Assert.Equal(["urgent"], _ran);
        Assert.True(Init.Instance.BusySpinner.IsBusy);

        done = true;
        Frames();

        Assert.Equal(["urgent", "last"], _ran);
        Assert.False(Init.Instance.BusySpinner.IsBusy);
    }

    [Fact]
    public void OnlyTheTimeoutAdvancesWhileTimeStandsStill()
    {
        GameTimeManager.Instance.SetTimeScale("test", 0);
        Frames(2);
        foreach (
            var action in (GameActionBase[])[new GameActionTimeout(0.5f), Note("timeout"), new GameActionWait(0.1f, false), Note("wait")]
        )
            _actions.Queue(action);
        _actions.Start(false);

        Frames(70);

        // With a time scale of 0 the timeout of 0.5 still runs out within the seventy frames,
        // whereas the wait of 0.1 does not end and so holds back the last note.
        Assert.Equal(["timeout"], _ran);
    }

    [Fact]
    public void AbortedCallFreesSpinnerAndQueueWithoutCallbacks()
    {
        var call = Init.Instance.Player.SessionClient.Ping(new());
        _actions.Queue(GameActionWaitForServer.New(call, (_, _) => _ran.Add("success"), (_, _) => _ran.Add("failure")));
        _actions.Queue(Note("next"));
        _actions.Start(true);
        Assert.True(Init.Instance.BusySpinner.IsBusy);

        // An aborted call counts neither as success nor as failure: neither callback may run, yet
        // the queue has to move on and the spinner has to be let go.
        call.Abort();
        Frames();

        Assert.Equal(["next"], _ran);
        Assert.False(Init.Instance.BusySpinner.IsBusy);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void NothingOfTheOldRootRunsAfterARestart(bool async)
    {
        // The old root is kept in a variable because Init.Instance changes with the restart, and
        // the delayed action must be added to the root that is about to go.
        var old = Init.Instance;
        _actions.Queue(new GameActionCallback(_ => Init.RestartGame(async)));
        _actions.Queue(Note("action"));
        _actions.Start(false);
        old.AddDelayedAction(2, () => _ran.Add("delayed"));

        Frames(10);

        Assert.Empty(_ran);
        Assert.False(Exists(old));
        Assert.True(Init.IsItSasfe);
        Assert.Equal("Init", Init.GetCurrentScenes());
    }

    [Fact]
    public void DelayedActionsRunWhenDueAndOneThatThrowsRunsOnce()
    {
        ExpectError("broken");
        var init = Init.Instance;
        init.AddDelayedAction(() =>
        {
            init.AddDelayedAction(1, () => _ran.Add("next frame"));
            init.AddDelayedAction(0, () => _ran.Add("same frame"));
        });
        Frames();
        // A delay of 0 added while delayed actions are being run is still served in that frame,
        // even though it was added after the one with a delay of 1.
        Assert.Equal(["same frame"], _ran);

        init.AddDelayedAction(() =>
        {
            _ran.Add("throws");
            throw new InvalidOperationException("broken");
        });
        Frames(3);

        // Three frames passed, so a throwing action that stayed in the list would appear here more
        // than once.
        Assert.Equal(["same frame", "next frame", "throws"], _ran);
    }

    private GameActionCallback Note(string name) => new(_ => _ran.Add(name));
}
