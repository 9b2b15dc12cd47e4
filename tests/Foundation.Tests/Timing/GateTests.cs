/*
 * Checks small building blocks that hold or delay a state: gates kept open by several requesters,
 * a debounced input, a future that a routine can wait for, and a three-valued boolean. The gate
 * and debounce tests are sequences in which each step depends on the ones before. Debounce time
 * moves only through Advance, whereas the future test needs Frames to let its routine run.
 */
using System.Collections;

public sealed class GateTests : EngineTest
{
    [Fact]
    public void A_gate_stays_open_for_the_highest_request()
    {
        var gate = new PriorityGate<string, int>();
        Assert.Equal(PriorityGate<string, int>.StateChange.TurnedOnFirstTime, gate.Open("a", 0));
        Assert.Equal(PriorityGate<string, int>.StateChange.TurnedOn, gate.Open("b", 2));
        // A second request under the same key changes nothing; the value stays 2, not 5.
        Assert.Equal(PriorityGate<string, int>.StateChange.NoChange, gate.Open("b", 5));
        Assert.Equal(2, gate.HighestValue);
        // The highest value falls back to 0, but "a" still holds the gate open, so no change is
        // reported.
        Assert.Equal(PriorityGate<string, int>.StateChange.NoChange, gate.Close("b"));
        Assert.Equal((0, true), (gate.HighestValue, gate.IsOpen()));
        Assert.Equal(PriorityGate<string, int>.StateChange.TurnedOff, gate.Close("a"));
        Assert.False(gate.IsOpen());
    }

    [Fact]
    public void A_faucet_runs_until_all_have_turned_it_off()
    {
        var faucet = new FaucetStr();
        faucet.TurnOn("pull");
        faucet.TurnOn("cloak");
        // One requester letting go is not enough while "cloak" still holds it on.
        faucet.Close("pull");
        Assert.True(faucet.HighestValue);
        faucet.Close("cloak");
        Assert.False(faucet.HighestValue);
    }

    [Fact]
    public void Short_changes_of_the_input_never_show()
    {
        // Changes to true show at once, whereas false must last 0.15 before it reaches the output.
        var visible = new Debounce<bool>(false, 0).SetAlternateTimeThreshold(false, 0.15f);
        visible.Input = true;
        Assert.True(visible.Output);

        visible.Input = false;
        visible.Advance(0.1f);
        // Returning to true cancels the pending change, so the first 0.1 must not count towards
        // the later wait.
        visible.Input = true;
        visible.Advance(0.1f);
        Assert.True(visible.Output);

        visible.Input = false;
        visible.Advance(0.1f);
        // Setting the same input again must not restart the wait: 0.1 before and 0.1 after
        // together pass 0.15.
        visible.Input = false;
        Assert.True(visible.Output);
        visible.Advance(0.1f);
        Assert.False(visible.Output);
    }

    [Fact]
    public void A_routine_waits_until_a_future_is_settled()
    {
        var purchase = new MyFirstFuture<string, int>();
        var seen = "";
        New("shop").Add<Shop>().Run(Wait());
        Frames(2);
        Assert.Equal("Future not ready", Assert.Throws<InvalidOperationException>(() => purchase.Get()).Message);
        Assert.Equal("", seen);

        // A rejection also settles the future and releases the routine. Value can still be read
        // then, giving "record", while Get throws.
        purchase.SetError(-3, "record");
        Frames();
        Assert.Equal("record", seen);
        Assert.Equal("Future was rejected: -3", Assert.Throws<InvalidOperationException>(() => purchase.Get()).Message);

        // A value set after a rejection replaces it, so Get works again.
        purchase.SetValue("gem");
        Assert.Equal("gem", purchase.Get());

        IEnumerator Wait()
        {
            yield return purchase;
            seen = purchase.Value!;
        }
    }

    [Fact]
    public void Three_states_are_kept_apart()
    {
        // Parsing is case-sensitive: "true" is not recognised and gives None, while "True" is.
        // None counts as false in a condition.
        Assert.Equal(Bool3.None, Bool3.Parse("true"));
        Assert.Equal(Bool3.None, new Bool3(Bool3.None));
        Assert.False(Bool3.None);
        Assert.True(Bool3.Parse("True"));
        Assert.Equal((true, false), (new SerializableBool3("False").HasValue, new SerializableBool3("yes").HasValue));
    }

    private sealed class Shop : Component;
}
