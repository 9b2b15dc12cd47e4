/*
 * Exercises the helpers for dictionaries, lists, arrays, weighted picks, byte order, the priority
 * queue and repeated protobuf fields. The tests share no fields, but inside a test the order
 * matters: most steps change one collection in place, and the next assertion counts on what
 * earlier steps left in it. Several pairs of calls pin down whether a helper stores, returns or
 * only reads a value.
 */
using Google.Protobuf.Collections;
using Google.Protobuf.WellKnownTypes;
using Morrowen.Utils.Runtime.Extensions;

public sealed class CollectionTests
{
    [Fact]
    public void Dictionaries_give_make_and_combine_values()
    {
        var lists = new Dictionary<string, List<int>>();
        // The fallback is returned but not stored, which the empty dictionary on the next line
        // proves.
        Assert.Equal([1], lists.GetOrDefault("a", () => [1]));
        Assert.Empty(lists);
        // Without a factory a new empty list is stored and returned, so the 2 added here is found
        // again. The throwing factory below shows that none runs for a key that exists.
        lists.GetOrAdd("a").Add(2);
        Assert.Equal([2], lists.GetOrAdd("a", () => throw new InvalidOperationException()));

        var counts = new Dictionary<string, int>();
        // The value from before the call is returned: 0 for a missing key, then 2, while 2 + 3 = 5
        // is stored.
        Assert.Equal(0, counts.AddOrCombine("a", 2));
        Assert.Equal(2, counts.AddOrCombine("a", 3));
        Assert.Equal(5, counts.GetOrDefault("a", 9));
    }

    [Fact]
    public void Lists_grow_shrink_and_serve_as_stacks()
    {
        List<int> list = [1, 2, 3];
        list.EnsureSize(2);
        // New slots get their index passed in, so 3 and 4 become 30 and 40. The smaller size above
        // removes nothing.
        list.EnsureSize(5, i => i * 10);
        Assert.Equal([1, 2, 3, 30, 40], list);
        // The last element, 40, fills the gap, so order is not kept.
        list.RemoveAtByMovingLast(0);
        Assert.Equal([40, 2, 3, 30], list);
        list.RemoveAtByMovingLast(3);
        Assert.Equal(3, list.Pop());
        list.RemoveAllButIndex(1);
        Assert.Equal([2], list);
        list.RemoveLastN(1);
        Assert.Equal("list is empty", Assert.Throws<InvalidOperationException>(() => list.Pop()).Message);
        Assert.Equal(7, list.At(0, 7));

        int[] array = [1];
        // An array cannot grow in place, hence the ref. The full name avoids a clash with the
        // class of the same name in System.Collections.Generic.
        Morrowen.Utils.Runtime.Extensions.CollectionExtensions.EnsureSize(ref array, 3, i => i);
        Assert.Equal([1, 1, 2, 9], array.Concat(9));
    }

    [Fact]
    public void Slices_count_from_either_end()
    {
        char[] letters = ['a', 'b', 'c', 'd'];
        // Negative bounds count from the length: 4 - 3 = 1 up to, but without, 4 - 1 = 3.
        Assert.Equal(['b', 'c'], letters.Slice(-3, -1));
        Assert.Empty(letters.Slice(2, 2));
        Assert.Throws<OverflowException>(() => letters.Slice(2, 1));
    }

    [Fact]
    public void Weights_decide_how_often_an_element_is_picked()
    {
        string[] items = ["never", "once", "thrice"];
        Func<string, int> weight = item =>
            item switch
            {
                "once" => 1,
                "thrice" => 3,
                _ => 0,
            };
        Rng.Seed(1);
        var picks = Enumerable.Range(0, 4000).Select(_ => items.GetRandomFromWeightedList(weight, "none")).ToList();
        Assert.DoesNotContain("never", picks);
        // Weight 3 of 4 in total makes 3000 of 4000 picks the expected number, with 150 allowed
        // either way.
        Assert.InRange(picks.Count(p => p == "thrice"), 2850, 3150);
        Assert.Equal("none", items.GetRandomFromWeightedList(_ => 0, "none"));
    }

    [Fact]
    public void Two_lists_are_told_apart()
    {
        new[] { 1, 2, 3 }.CompareRange([2, 3, 4], out var added, out var removed, (a, b) => a == b);
        Assert.Equal([4], added);
        Assert.Equal([1], removed);
    }

    /// <summary>
    /// A shorter array sorts before a longer one that starts with it, 0xFF counts as 255 rather
    /// than -1, and null sorts before empty.
    /// </summary>
    [Theory]
    [InlineData(new byte[] { 1, 2 }, new byte[] { 1, 2, 0 }, -1)]
    [InlineData(new byte[] { 0xFF }, new byte[] { 0x01 }, 1)]
    [InlineData(null, new byte[0], -1)]
    [InlineData(null, null, 0)]
    public void Bytes_are_compared_without_sign(byte[]? a, byte[]? b, int order)
    {
        Assert.Equal(order, a.Compare(b));
        Assert.Equal(-order, b.Compare(a));
        Assert.Equal(order == 0, a.IsEqual(b));
    }

    [Fact]
    public void The_greatest_priority_leaves_the_queue_first()
    {
        var queue = new Morrowen.Utils.Runtime.Structures.PriorityQueue<string, byte>(0);
        foreach (var n in new byte[] { 3, 200, 1, 5, 2, 4 })
            queue.Enqueue($"{n}", n);
        // The copy is taken before the queue is drained, and its count of 6 afterwards shows that
        // draining one leaves the other alone.
        var copy = new Morrowen.Utils.Runtime.Structures.PriorityQueue<string, byte>(queue);
        Assert.Equal(["200", "5", "4", "3", "2", "1"], queue.EmptyToList());
        Assert.Null(queue.Dequeue());
        Assert.Equal(6, copy.Count);
    }

    [Fact]
    public void A_repeated_field_takes_the_exact_size()
    {
        var field = new RepeatedField<Duration>
        {
            new Duration { Seconds = 1 },
            new Duration { Seconds = 2 },
        };
        field.SetArraySize(1);
        // Growing adds new messages with zero seconds, as a repeated field cannot hold null. The
        // second duration was dropped by the cut to 1 and does not come back.
        field.SetArraySize(3);
        Assert.Equal([1L, 0, 0], field.Select(d => d.Seconds));
    }
}
