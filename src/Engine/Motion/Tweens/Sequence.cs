/*
 * Plays tweens and callbacks by their start times on a common timeline. Insert keeps the items
 * sorted by time and stretches the length, which Show multiplies by the progress to get the new
 * time. Show then passes the stretch since the last shown time to GoForward or GoBack, which seek
 * the tweens it touches and run the callbacks it crosses.
 */
namespace Brightoak.Engine;

/// <summary>
/// Tweens and callbacks on one timeline. Configure a tween before adding it; the sequence then owns it. The sequence ends when all its
/// tweens' targets are destroyed.
/// </summary>
public sealed class Sequence : Tween
{
    private readonly List<Item> _items = [];
    /// <summary>
    /// The last shown time starts at -1, before any item at 0, so that a callback at 0 counts as
    /// crossed by the first step.
    /// </summary>
    private double _length,
        _lastAt,
        _now = -1;

    private readonly record struct Item(double At, double Length, Tween? Tween, Action? Call);

    public Sequence(bool plays = true)
    {
        Eased(Ease.Linear);
        if (!plays)
            Pause();
        MotionSystem.Add(this);
    }

    public override float Duration => (float)_length;
    protected override bool KeepsEveryRound => true;

    public Sequence Append(Tween tween) => Insert((float)_length, tween);

    public Sequence Append(Action call) => Insert((float)_length, call);

    /// <summary>Lets a tween start together with what was added last.</summary>
    public Sequence Join(Tween tween) => Insert((float)_lastAt, tween);

    public Sequence Join(Action call) => Insert((float)_lastAt, call);

    public Sequence Insert(float at, Tween tween)
    {
        tween.JoinSequence();
        return Insert(new Item(at, tween.Total, tween, null));
    }

    public Sequence Insert(float at, Action call) => Insert(new Item(at, 0, null, call));

    public Sequence AppendInterval(float seconds)
    {
        // Join after an interval starts where the interval starts, Append where it ends: with a
        // length of 2 and an interval of 1, that is 2 and 3.
        _lastAt = _length;
        _length += MathF.Max(0, seconds);
        return this;
    }

    /// <summary>Moves everything that is there already to a later time.</summary>
    public Sequence PrependInterval(float seconds)
    {
        seconds = MathF.Max(0, seconds);
        for (var i = 0; i < _items.Count; i++)
            _items[i] = _items[i] with { At = _items[i].At + seconds };
        _length = _length + seconds;
        _lastAt = _lastAt + seconds;
        return this;
    }

    internal override bool HasLostTarget()
    {
        if (base.HasLostTarget())
            return true;
        // Callbacks have no target and don't count, so a sequence of callbacks alone isn't
        // reported as lost.
        bool hadTween = false;
        foreach (var item in _items)
        {
            if (item.Tween is not { } tween)
                continue;
            if (!tween.IsKilled && !tween.HasLostTarget())
                return false;
            hadTween = true;
        }
        return hadTween;
    }

    protected override void Begin() { }

    protected override void Show(double progress, bool quiet)
    {
        var (from, to) = (_now, progress * _length);
        // Set before any item runs, because a callback may move this sequence again; the loops
        // compare their goal with it to notice that.
        _now = to;
        if (to > from)
            GoForward(from, to, quiet);
        else if (to < from)
            GoBack(from, to, quiet);
        // Callbacks at time 0 must fire again on the next run.
        if (quiet && to <= 0)
            _now = -1;
    }

    private void GoForward(double from, double to, bool quiet)
    {
        // The items are sorted, so the first one later than the goal ends the loop. A tween passed
        // in one step still reaches its end: one at 1 with length 2, in a step from 0.5 to 4, is
        // sought to 2, not 3.
        for (var i = 0; i < _items.Count && _items[i].At <= to; i++)
        {
            var (at, length, tween, call) = _items[i];
            if (tween is null)
            {
                // Together with the loop's condition this takes times after from and up to to, so
                // a callback hit exactly isn't run again by the next step.
                if (from < at && !quiet)
                    Safe.Run(call);
            }
            else if (from < at + length)
                Move(tween, Math.Min(to - at, length), quiet);
            // A callback or tween may have killed or moved the sequence, and then the remaining
            // items of this step are out of date.
            if (IsKilled || !to.Equals(_now))
                return;
        }
    }

    private void GoBack(double from, double to, bool quiet)
    {
        // Runs from last to first, so where two tweens set the same value, the earlier one has the
        // last word.
        for (var i = _items.Count - 1; i >= 0; i--)
        {
            var (at, length, tween, call) = _items[i];
            if (tween is null)
            {
                if (at < from && at >= to && !quiet)
                    Safe.Run(call);
            }
            else if (from > at && to < at + length)
                Move(tween, Math.Max(0, to - at), quiet);
            if (IsKilled || !to.Equals(_now))
                return;
        }
    }

    private static void Move(Tween tween, double time, bool quiet)
    {
        if (tween.IsKilled)
            return;
        if (tween.HasLostTarget())
            tween.Kill();
        else
            tween.Seek(time, quiet);
    }

    private Sequence Insert(Item item)
    {
        var place = _items.Count;
        // Stops at equal times, so items with the same start keep the order in which they were
        // added.
        while (place > 0 && _items[place - 1].At > item.At)
            place--;
        _items.Insert(place, item);
        _lastAt = item.At;
        _length = Math.Max(_length, item.At + item.Length);
        return this;
    }
}
