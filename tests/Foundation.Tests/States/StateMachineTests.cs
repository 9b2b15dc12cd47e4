/*
 * Checks a state machine component by logging every callback it makes. The constructor puts the
 * machine on an object named "door" and registers Open and Shut with callbacks that write "in X"
 * on update, "from>X" on entering and "X>to" on leaving; the change event adds "now X". Take
 * returns the log and empties it, so an assertion sees just what happened since the previous Take.
 * Warnings are gathered in a list of their own.
 */
using Brightoak.ZelFSM;

public sealed class StateMachineTests : EngineTest
{
    private enum Door
    {
        Open,
        Shut,
        /// <summary>
        /// Deliberately gets no registered state, for the tests of unknown and foreign states. Its
        /// value of 2 is also used in the comparisons.
        /// </summary>
        Locked,
    }

    private readonly List<string> _log = [],
        _warnings = [];
    private readonly ZQFiniteStateMachine _machine;

    public StateMachineTests()
    {
        EngineLog.Received += (text, _, level) =>
        {
            if (level == LogLevel.Warning)
                _warnings.Add(text);
        };
        _machine = New("door").Add<ZQFiniteStateMachine>();
        _machine.StateChangedEvent += state => _log.Add("now " + state);
        // A foreach variable is fresh in each round, so the callbacks of Open and Shut keep their
        // own name.
        foreach (var name in new[] { Door.Open, Door.Shut })
        {
            _machine.CreateState(name, () => _log.Add("in " + name), from => _log.Add($"{from}>{name}"), to => _log.Add($"{name}>{to}"));
        }
    }

    private string Take()
    {
        var text = string.Join(", ", _log);
        _log.Clear();
        return text;
    }

    [Fact]
    public void Changes_leave_enter_and_tell()
    {
        _machine.ChangeState(Door.Open);
        // There is no earlier state, so the part before ">" is empty.
        Assert.Equal(">Open, now Open", Take());
        Frames(2);
        Assert.Equal("in Open, in Open", Take());
        Assert.Equal(2 * SteppedClock.BattleStep, _machine.CurrentStateTime);

        // Changing to the current state is ignored: no callbacks and no event.
        _machine.ChangeState(Door.Open);
        Assert.Equal("", Take());
        // Held on to so that its time can be read after it has been left.
        var open = _machine.CurrentState!;
        _machine.ChangeState(Door.Shut);
        // The text appears twice because the leave callback of Open and the enter callback of Shut
        // write the same words; the event follows them.
        Assert.Equal("Open>Shut, Open>Shut, now Shut", Take());
        Assert.Equal((0, 0), (open.StateTime, _machine.CurrentStateTime));

        // With time scaled to zero the state's own time stands still, while the unscaled time
        // still advances by one step.
        Clock.Scale = 0;
        Frames();
        Assert.Equal((0, SteppedClock.BattleStep), (_machine.CurrentStateTime, _machine.CurrentStateTimeUnscaled));
    }

    [Fact]
    public void Without_a_state_nothing_of_the_old_one_is_left()
    {
        _machine.ChangeState(Door.Open);
        Take();
        // An unknown name still leaves the old state, with an empty target, and no event follows.
        // The machine then has no state until the next valid change.
        _machine.ChangeState(Door.Locked);
        Assert.Equal("Open>", Take());
        Assert.Equal((null, "", false), (_machine.CurrentState, _machine.CurrentStateString, _machine.IsInState(Door.Open)));
        Assert.Contains("No state named 'Locked' was found for game object 'door'", Assert.Single(ClaimErrors()));

        _machine.ChangeState(Door.Shut);
        Assert.Equal("Shut", _machine.CurrentStateString);
        _machine.ChangeState((FSMState?)null);
        Assert.Equal("", _machine.CurrentStateString);
    }

    [Fact]
    public void Names_are_taken_once_and_foreign_states_are_entered_with_a_warning()
    {
        // The name is taken, so the existing state comes back, the new callback is dropped and a
        // warning is logged.
        var again = _machine.CreateState(Door.Open, () => _log.Add("never"));
        _machine.ChangeState(Door.Open);
        Take();
        Frames();
        Assert.Equal("in Open", Take());
        Assert.Same(_machine.CurrentState, again);
        Assert.Single(_warnings);

        // Never registered with the machine, yet it is entered, at the price of a second warning.
        // It has no callbacks, so only Open's leaving and the event are logged.
        var foreign = new FSMState(Door.Locked);
        _machine.ChangeState(foreign);
        Assert.Equal("Open>Locked, now Locked", Take());
        Assert.Equal(2, _warnings.Count);
        // Equality goes by the number behind the enum, even across enum types:
        // ConsoleColor.DarkGreen is 2, as is Door.Locked.
        Assert.True(foreign == Door.Locked && foreign == 2 && foreign != Door.Open && foreign.Equals(ConsoleColor.DarkGreen));
        Assert.Equal("NULL", new FSMState().ToString());
    }
}
