/*
 * Exercises transforms, UI rectangles, component delegates, layers, root lookup and atlases on
 * live scene objects. The constructor creates one object named "thing", whose transform serves
 * some tests as the subject and others as a parent. xUnit builds a new instance of the class for
 * every test case, so changes to that transform do not reach the next case. The expected numbers
 * are worked out by hand from the inputs, which pins down the conventions for signs, axes and
 * origins as well as the calls.
 */
using Morrowen.Utils.Runtime;
using Morrowen.Utils.Runtime.Extensions;

public sealed class SceneObjectTests : EngineTest
{
    private sealed class Listener : Component
    {
        public int Calls;

        public void Hear() => Calls++;
    }

    private readonly Transform _thing;

    public SceneObjectTests() => _thing = New("thing").Transform;

    [Fact]
    public void What_stands_further_up_lies_further_back()
    {
        // Depth is derived from height as y / 10000: -50 gives -0.005, and 100 gives 0.01 once
        // UpdateLocalGoZ has run.
        _thing.SetLocalGoXY(3, -50);
        Assert.Equal(new Vec3(3, -50, -0.005f), _thing.LocalPosition);
        _thing.SetLocalY(100);
        _thing.UpdateLocalGoZ();
        Assert.Equal(new Vec3(3, 100, 0.01f), _thing.LocalPosition);
    }

    /// <summary>
    /// The directions have length 1, so they can be compared with Right directly. Those with
    /// negative x matter because an angle taken from y / x alone would point (-0.6, 0.8) to (0.6,
    /// -0.8).
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(0, -1)]
    [InlineData(1, 0)]
    [InlineData(-0.6, 0.8)]
    [InlineData(-0.6, -0.8)]
    public void Turning_along_a_direction_makes_right_face_there(float x, float y)
    {
        _thing.SetLocalRotationAlong(new Vec2(x, y));
        Assert.True((_thing.Right - new Vec3(x, y)).Length < 1e-3f);
    }

    [Fact]
    public void A_matrix_gives_place_turn_and_size()
    {
        var matrix = Matrix4.Trs(new Vec3(5, 6, 7), Rotation.FromDegrees(30), new Vec3(2, 3, 9));
        // Only the planar part of the matrix is taken over for size: the z scale of 9 comes back
        // as 1, while the z position of 7 is kept.
        _thing.SetLocalTRSMatrix2D(matrix);
        Assert.True(_thing.LocalPosition == new Vec3(5, 6, 7) && _thing.LocalScale == new Vec3(2, 3, 1));
        Assert.Equal(30, _thing.LocalRotation.Degrees, 3);
        // The sign is reversed here: an argument of 30 ends as -30 degrees, whereas 30 degrees in
        // the matrix stayed 30.
        _thing.SetLocalRotation(30);
        Assert.Equal(-30, _thing.LocalRotation.Degrees, 3);
    }

    /// <summary>
    /// Runs once with parts at the scene root and once under a parent, because a null parent means
    /// the sibling order is that of the root objects.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Siblings_stand_right_beside_each_other(bool isRoot)
    {
        var parent = isRoot ? null : _thing;
        Transform[] parts = [.. "abcd".Select(c => New(c.ToString(), parent).Transform)];
        var first = parts[0].SiblingIndex;
        // The guest starts under a different parent, so the first AddSibling has to bring it into
        // the group as well as order it.
        var guest = New("guest", New("elsewhere").Transform).Transform;

        parts[1].AddSibling(guest, true);
        Assert.Equal("a b guest c d", Order());
        // Passing true places the argument after the receiver, false before it. Moving "a" down
        // the list shifts "c" up by one place, so an index read before the removal would put "a"
        // in the wrong spot.
        parts[2].AddSibling(parts[0], true);
        Assert.Equal("b guest c a d", Order());
        parts[1].AddSibling(parts[3], false);
        Assert.Equal("d b guest c a", Order());

        string Order() => string.Join(' ', parts.Append(guest).OrderBy(part => part.SiblingIndex).Select(part => part.Object.Name));
    }

    [Fact]
    public void Rectangles_in_their_parents_and_on_the_screen()
    {
        var parent = NewUi("parent").Rect;
        parent.SizeDelta = new Vec2(200, 100);
        var child = NewUi("child", parent).Rect;
        // The anchor (1, 0) is the parent's corner at (200, 0). Adding (-30, 20) gives the child's
        // centre (170, 20), and taking off half its size gives the corner (160, 15). The parent is
        // centred on the world origin, so world coordinates are lower by (100, 50): (60, -35).
        child.Place(new Vec2(1, 0), new Vec2(-30, 20), new Vec2(20, 10));
        Assert.Equal(new Rect(160, 15, 20, 10), child.GetRectInParentSpace());
        Assert.Equal(new Rect(60, -35, 20, 10), child.GetWorldAABox());
        Assert.Equal((new Vec2(200, 100), default), (child.GetParentSize(), parent.GetParentSize()));

        var camera = New("camera").Add<Camera>();
        camera.OrthoSize = 480;
        // The world origin appears at pixel (270, 480), and with this OrthoSize one world unit
        // covers one pixel.
        Assert.Equal(new Rect(270 + 60, 480 - 35, 20, 10), child.GetScreenAABox(camera));

        // The snapshot must be taken before Fill changes the child; SetData then writes the saved
        // layout back.
        var placed = new RectTransformData(child);
        child.Fill();
        placed.SetData(child);
        Assert.Equal(new Rect(160, 15, 20, 10), child.GetRectInParentSpace());
    }

    [Fact]
    public void Listeners_of_destroyed_components_are_left_out()
    {
        Listener[] listeners = [.. Enumerable.Range(0, 3).Select(_ => New("listener").Add<Listener>())];
        Action heard = listeners[0].Hear;
        heard += listeners[1].Hear;
        heard += listeners[2].Hear;
        DestroyNow(listeners[1].Object);
        // The invocation list still holds the delegate bound to the destroyed listener, so it is
        // the call that has to skip it. A null list is accepted and does nothing.
        heard.GetInvocationList().SafeInvokeComponentDelegates();
        ((Delegate[]?)null).SafeInvokeComponentDelegates();
        Assert.Equal([1, 0, 1], listeners.Select(l => l.Calls));
    }

    [Fact]
    public void Layers_roots_and_atlases()
    {
        // The part sits two levels below the shared object, so its layer changes only if the
        // setter goes deeper than direct children.
        var part = New("part", New("middle", _thing).Transform);
        part.Layer = 3;
        _thing.Object.SetLayerRecursively(7);
        Assert.Equal(7, part.Layer);

        part.Add<Listener>();
        // A listener on a nested object does not count; one is found only after it is added to the
        // root itself.
        Assert.Null(part.Scene.FindFirstRootComponent<Listener>());
        var own = _thing.Object.Add<Listener>();
        Assert.Same(own, part.Scene.FindFirstRootComponent<Listener>());

        var texture = new Texture(8, 8);
        var atlas = new Atlas("letters", texture, "ab".Select(c => new Sprite { Name = c.ToString(), Texture = texture }));
        // GetSprites hands out copies, recognisable by the "(Clone)" suffix on their names.
        Assert.Equal(["a(Clone)", "b(Clone)"], atlas.GetSprites().Select(sprite => sprite.Name));
    }
}
