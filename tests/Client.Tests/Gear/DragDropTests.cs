using Brightoak.UI;
using static DragDropSlot;

public sealed class DragDropTests : AppTest
{
    // Slots 0 and 1 are the homes of a and b, slot 2 holds b and slot 3 is empty. -1 is a place without a slot.
    [Theory]
    [InlineData(0, 3, false, false, SlotAction.None, "--ba")]
    [InlineData(0, 2, false, false, SlotAction.None, "a-b-")]
    [InlineData(0, 2, true, true, SlotAction.None, "b-a-")]
    [InlineData(0, 2, false, true, SlotAction.None, "-ba-")]
    [InlineData(0, 2, false, true, SlotAction.Clear, "--a-")]
    [InlineData(0, 1, false, false, SlotAction.None, "a-b-")]
    [InlineData(2, -1, false, false, SlotAction.ReturnToSpawner, "ab--")]
    [InlineData(2, -1, false, false, SlotAction.Clear, "a---")]
    public void A_drop_follows_the_rules_of_both_slots(
        int from,
        int to,
        bool sourceSwaps,
        bool targetSwaps,
        SlotAction dragAway,
        string expected
    )
    {
        Start();
        var situation = MainMenuScene.Instance!.Object.Rect.Widget<DragDropSituation>(
            (widget, root) =>
            {
                widget._dragContext = root;
                widget._dragable = root.Image("icon_star").Object.Rect;
            }
        );
        var area = situation.DragContext;
        var slots = Enumerable
            .Range(0, 4)
            .Select(i => area.Box().Sized(100, 100).At(Anchor.Center, i * 150 - 225).Blocker().Object.Add<DragDropSlot>())
            .ToArray();
        var (a, b) = (new DragDropPayload(slots[0]), new DragDropPayload(slots[1]));
        slots[0].SetPayload(a);
        slots[0].IsASwapTarget = sourceSwaps;
        slots[2].SetPayload(b);
        slots[2].IsASwapTarget = targetSwaps;
        slots[2].DragAwayAction = dragAway;
        Array.ForEach(slots, situation.AddSource);
        Array.ForEach(slots[2..], situation.AddTarget);
        // As in a list that scrolls sideways.
        slots[from].IgnoreHorizontalDrag = to < 0;
        Frames(2);

        var start = TestMouse.CenterOf(slots[from]);
        Mouse.Drag(start, to < 0 ? start - new Vec2(0, 300) : TestMouse.CenterOf(slots[to]));

        Assert.Equal(
            expected,
            string.Concat(
                slots.Select(slot =>
                    slot.Payload == a ? 'a'
                    : slot.Payload == b ? 'b'
                    : '-'
                )
            )
        );
        Assert.False(situation.DragGoingOn);
    }
}
