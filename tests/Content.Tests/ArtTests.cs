using Brightoak.Art;
using SkiaSharp;
using Xunit;

namespace Brightoak.Content.Tests;

public class ArtTests
{
    /// <summary>One name for each kind of body, in the different ways in which names are written.</summary>
    public static TheoryData<string> CharacterModels =>
        ["Otho", "GOBLIN_RIDER", "Troll", "ShadeMelee", "oldebeastslimebig", "DefensiveTower"];

    [Theory]
    [MemberData(nameof(CharacterModels))]
    public void A_character_moves_in_every_pose_and_direction(string name)
    {
        var set = Characters.Draw(name, Quality.Low);

        Assert.Equal(
            ["Arrive", "Attack", "CombatRun", "CombatStand", "Death", "Special", "Stand", "Victory", "Walk"],
            set.Poses.Select(p => p.Id)
        );
        foreach (var pose in set.Poses)
        {
            Assert.Equal([false, false, false, false, false, true, true, true], pose.Directions.Select(d => d.Mirrored));
            foreach (var direction in pose.Directions)
            {
                Assert.Equal(pose.FrameCount, direction.Frames.Count);
                Assert.All(direction.Frames, f => Assert.True(Ink(f.Bitmap) > 100, $"{pose.Id} has an empty frame"));
                Assert.All(direction.Frames, f => Assert.Equal(ArtSet.PointNames.Count, f.Points.Count));
            }
        }

        // The blow, the fall and the special ability are drawn for themselves.
        var stand = set["Stand"].Directions[3].Frames[0].Bitmap.Pixels;
        foreach (var id in new[] { "Attack", "Special", "Death" })
        {
            var bitmaps = set[id].Directions[3].Frames.Select(f => Convert.ToHexString(f.Bitmap.Pixels)).Distinct().ToArray();
            Assert.True(bitmaps.Length >= 4, $"{id} has only {bitmaps.Length} different frames");
            Assert.Contains(bitmaps, p => p != Convert.ToHexString(stand));
        }
    }

    [Fact]
    public void The_same_name_gives_the_same_pixels_on_any_thread()
    {
        var sets = new ArtSet[4];
        Parallel.For(
            0,
            sets.Length,
            i => sets[i] = Characters.Draw(i % 2 == 0 ? "FrostGoblinKnight" : "FROST_GOBLIN_KNIGHT", Quality.Low, 1)
        );

        Assert.All(sets, s => Assert.Equal(Pixels(sets[0]), Pixels(s)));
    }

    [Fact]
    public void The_store_gives_back_what_was_drawn()
    {
        var folder = Directory.CreateTempSubdirectory("art");
        try
        {
            var store = new ArtStore(Path.Combine(folder.FullName, "art"), "1");
            ArtSet drawn = store.Character("Otho", Quality.Low),
                read = store.Character("Otho", Quality.Low);
            Assert.NotSame(drawn, read);
            Assert.Equal(Pixels(drawn), Pixels(read));
            Assert.Equal(drawn["Attack"].Directions[3].Frames[5].Points, read["Attack"].Directions[3].Frames[5].Points);
        }
        finally
        {
            folder.Delete(true);
        }
    }

    [Fact]
    public void The_description_without_sprites_agrees_with_the_drawn_set()
    {
        var drawn = Characters.Draw("Raol", Quality.Low);
        var described = Characters.Describe("Raol", Quality.Low);

        Assert.Equal(drawn.Poses.Select(p => (p.Id, p.FrameCount)), described.Poses.Select(p => (p.Id, p.FrameCount)));
        Assert.Equal(drawn["Attack"].Directions[2].Frames[4].Points, described["Attack"].Directions[2].Frames[4].Points);
    }

    [Fact]
    public void Families_look_different()
    {
        string[] names =
        [
            "Goblin",
            "FrostGoblinKnight",
            "FireGoblinKnight",
            "GoblinShaman",
            "Niena",
            "Elen",
            "Raol",
            "Marthe",
            "Bjor",
            "Ylga",
        ];

        var looks = names.Select(n => Convert.ToHexString(SpriteArt.Character(n).Pixels)).Distinct();

        Assert.Equal(names.Length, looks.Count());
    }

    [Theory]
    [InlineData("Cards[otho_rarity]")]
    [InlineData("Characters/Icons/CharacterType/icon_defence.png")]
    [InlineData("fireball")]
    [InlineData("Ui/button_green")]
    [InlineData("path_6")]
    [InlineData("fx_glow")]
    [InlineData("test_arrow")]
    [InlineData("Nobody/Knows/this thing.png")]
    [InlineData("")]
    [InlineData("[]")]
    public void Every_address_has_a_sprite(string address) => Assert.True(Ink(SpriteArt.Draw(address)) > 100);

    [Fact]
    public void The_title_font_is_a_font()
    {
        using var face = SKTypeface.FromStream(new MemoryStream(TitleFont.Build()));
        using var font = new SKFont(face, 100);

        Assert.Equal(TitleFont.Family, face.FamilyName);
        Assert.DoesNotContain((ushort)0, font.GetGlyphs("Brightoak 0123456789 ÄÖÜéñç,.!?"));
        Assert.InRange(font.MeasureText("Brightoak"), 300, 700);
        // The eye of an O is open.
        using var outline = font.GetTextPath("O");
        Assert.False(outline.Contains(outline.Bounds.MidX, outline.Bounds.MidY));
    }

    private static int Ink(Bitmap bitmap)
    {
        var count = 0;
        for (var i = 3; i < bitmap.Pixels.Length; i += 4)
        {
            count += bitmap.Pixels[i] > 0 ? 1 : 0;
        }

        return count;
    }

    private static byte[] Pixels(ArtSet set) =>
        [.. set.Poses.SelectMany(p => p.Directions).SelectMany(d => d.Frames).SelectMany(f => f.Bitmap.Pixels)];
}
