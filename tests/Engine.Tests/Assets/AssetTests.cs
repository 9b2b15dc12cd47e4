public sealed class AssetTests : EngineTest
{
    private sealed class Data
    {
        public int Count { get; init; }
        public Key Key { get; init; }
        public Vec2 At { get; init; }
        public Color Tint { get; init; }
    }

    [Fact]
    public void Shared_data_lives_until_the_last_release_and_each_wait_ends()
    {
        var made = 0;
        Catalogue.Add(
            "icon",
            () =>
            {
                made++;
                return new Texture(4, 4);
            }
        );

        var seen = new List<string>();
        var first = Assets.Load<Sprite>("icon");
        var second = Assets.Load<Sprite>("icon");
        first.Completed += handle =>
        {
            seen.Add($"{handle.Status} in {Clock.Frame}");
            handle.Release();
        };
        Assert.False(first.Done);
        Frames(2);
        var sprite = second.Result!;
        Assert.Equal((1, true, "Succeeded in 1"), (made, Exists(sprite), Assert.Single(seen)));

        void Leaves(Handle<Sprite> handle) => seen.Add("left");
        second.Completed += Leaves;
        second.Completed -= Leaves;
        second.Completed += _ => seen.Add($"again in {Clock.Frame}");
        Assert.Single(seen);
        Frames();
        Assert.Equal("again in 3", seen[1]);

        second.Release();
        Assert.True(Exists(sprite));
        Frames();
        Assert.False(Exists(sprite));
        Assets.Load<Sprite>("icon").FinishNow();
        Assert.Equal(2, made);
    }

    [Fact]
    public void An_atlas_makes_each_sprite_once_and_hands_out_whole_copies()
    {
        var made = 0;
        var atlas = new Atlas(
            "art",
            name =>
            {
                made++;
                return new Sprite
                {
                    Name = name,
                    Texture = new Texture(8, 8),
                    Rect = new Rect(1, 2, 6, 5),
                    Pivot = new Vec2(0, 1),
                    Border = new Border(1, 2, 3, 4),
                };
            }
        );
        var (sprite, copy) = (atlas.Find("plate")!, atlas.GetSprite("plate")!);
        Assert.Equal(1, made);
        Assert.Equal((sprite.Rect, sprite.Pivot, sprite.Border), (copy.Rect, copy.Pivot, copy.Border));
    }

    [Fact]
    public void Unknown_broken_and_wrong_assets_fail_by_name()
    {
        ExpectError("Loading \"");
        Catalogue.Add<string>("broken", () => throw new IOException("no disk"));
        Catalogue.Add("text", () => "words");
        foreach (
            var (load, reason) in new (Handle, string)[]
            {
                (Assets.Load<string>("../text"), "../text"),
                (Assets.Load<string>("broken"), "no disk"),
                (Assets.Load<Texture>("text"), "holds String"),
                (Assets.Instantiate("missing"), "missing"),
            }
        )
        {
            var told = 0;
            load.Completed += _ => told++;
            Frames(3);
            Assert.Equal((Status.Failed, 1), (load.Status, told));
            Assert.Contains(reason, load.Error!.Message);
        }
        Assert.Equal((1, 0), (Assets.Locations("text"), Assets.Locations("../text")));
    }

    [Fact]
    public void What_a_posted_action_begins_ends_in_a_later_frame()
    {
        Catalogue.Add("text", () => "words");
        List<int> told = [];
        MainThread.Post(() =>
        {
            Assets.Load<string>("text").Completed += _ => told.Add(Clock.Frame);
            Handle.Finished().Completed += _ => told.Add(Clock.Frame);
        });
        Frames(4);
        Assert.Equal([2, 2], told);
    }

    [Fact]
    public void Copies_go_with_their_handles()
    {
        Templates.Add("Box.template", o => New("lid", o.Transform), "boxes");
        var parent = New("parent").Transform;
        var copy = Assets.Instantiate("Box.template", parent);
        copy.FinishNow();
        Assert.Equal("Box(Clone)", parent.Child(0).Object.Name);
        copy.Release();
        Frames();
        Assert.Equal(0, parent.ChildCount);

        var all = Assets.LoadByLabel<Template>("boxes");
        all.FinishNow();
        Assert.Equal("Box", Assert.Single(all.Result!).Name);
    }

    [Fact]
    public void Data_is_read_strictly()
    {
        var data = Json.Read<Data>("""{ "Count": 3, "Key": "Enter", /* place */ "At": [1, 2.5], "Tint": "#FF0000", }""", "test");
        Assert.Equal((3, Key.Enter, new Vec2(1, 2.5f), Color.Red), (data.Count, data.Key, data.At, data.Tint));

        foreach (
            var (text, reason) in new[]
            {
                ("{\n\"count\": 3 }", "file.json, line 2"),
                ("""{ "Count": 3, "Count": 4 }""", "Count"),
                ("""{ "Key": "enter" }""", "no \"enter\""),
                ("""{ "At": [1] }""", "2 numbers"),
                ("""{ "Count": "3" }""", "$.Count"),
                ("""{ "Count": null }""", "$.Count"),
                ("""{ "Count": 3 } 4""", "line 1"),
            }
        )
        {
            Assert.Contains(reason, Assert.Throws<FormatException>(() => Json.Read<Data>(text, "file.json")).Message);
        }
        Assert.Equal(3, Json.Read<Data>("""{ "Count": 3, "more": 1 }""", "test", skipUnknown: true).Count);
    }
}
