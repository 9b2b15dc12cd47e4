/*
 * Checks the floating texts: toasts, damage numbers and status words shown by
 * ZQFloatingTextManager. The constructor builds a manager on a canvas with one template shared by
 * five presets, all red. Tests then show texts, advance frames and read the visible labels through
 * Labels and Shown. The texts appear or move only as frames run, so Frames has to come between a
 * call and its check.
 */
using Brightoak;
using Brightoak.UI;
using static CharacterGo;

public sealed class FloatingTextTests : GameTest
{
    private static readonly Color s_presetColor = Color.Red;

    private readonly ZQFloatingTextManager _manager;
    private readonly ZQFTSettings _settings = new();

    public FloatingTextTests()
    {
        // The text component must know its label, so the template links the two before anything is
        // made from it.
        var template = Templates.AddUi("Text", root => root.Add<ZQFloatingText>().Text = root.Add<LocalizedRichText>());
        _settings.PoolSettings.Add(new ZQFTSettings.TemplateSettings { Template = template, PoolPreloadedCount = 2 });
        foreach (var id in new[] { "damage_enemy_normal", "damage_hero_normal", "healing", "critical_damage", "toast_normal" })
            _settings.Presets.Add(
                new ZQFTSettings.Preset
                {
                    Id = id,
                    Template = template,
                    Color = s_presetColor,
                }
            );
        _manager = New("Texts", UiCanvas.Make("Canvas").Transform).Add<ZQFloatingTextManager>();
        // The settings are handed over before the first frame runs, so the manager has its presets
        // and templates by the time it gets going.
        _manager.Settings = _settings;
        Frames();
    }

    [Fact]
    public void Toasts_of_one_name_start_anew_and_others_stack()
    {
        ZQFloatingTextManager.ShowToastText("a", "first");
        Frames(20);
        // The first toast is still up after 20 frames. The same name replaces it instead of adding
        // a second one.
        ZQFloatingTextManager.ShowToastText("a", "second");
        Frames(20);
        Assert.Equal(["second"], Shown());
        ZQFloatingTextManager.ShowToastText("b", "third");
        _manager.ShowComingSoonToast();
        Frames();
        // The wording of the third toast is not tested here, so only the first two are compared
        // and the total counted.
        Assert.Equal(["second", "third"], Shown().Take(2));
        Assert.Equal(3, Shown().Count());
        Frames(40);
        Assert.Empty(Shown());
        // Nothing is visible any more, yet the text objects are still children of the manager.
        // They are kept and switched off rather than destroyed.
        Assert.Equal(12, _manager.Transform.ChildCount);
        ZQFloatingTextManager.ShowToastText("a", "fourth");
        Frames();
        Assert.Equal(["fourth"], Shown());
    }

    [Fact]
    public void Toasts_outlive_the_scene_but_its_numbers_do_not()
    {
        _manager.ShowText("healing", Vec3.Zero, "42");
        ZQFloatingTextManager.ShowToastText("a", "connection lost");
        // Ends the "42" at once but leaves the toast, which would otherwise vanish when a scene
        // closes just as it has something to report.
        _manager.EndSceneTexts();
        Frames();
        Assert.Equal(["connection lost"], Shown());
    }

    [Fact]
    public void Words_in_one_place_stand_below_each_other_and_are_not_repeated()
    {
        // The words are passed as keys, so a locale must supply their table before they can be
        // shown.
        var english = new Locale("en", "English");
        english.AddTable("GeneralTexts", static () => new Dictionary<string, string> { ["dazed"] = "Dazed", ["slowed"] = "Slowed" });
        LocalizationService.AddLocale(english);
        _settings.GetPresetById("healing")!.AvoidsOverlap = true;
        foreach (var word in (string[])["dazed", "slowed", "dazed", "slowed"])
            _manager.ShowText("healing", Vec3.Zero, new LocalizationGlobals.LocalizedKey("GeneralTexts", word), null);
        Frames();
        var words = _manager.Object.AllInChildren<ZQFloatingText>();
        // Four calls leave two texts, because a word already standing there is not added again.
        // The second stands exactly one font size below the first.
        Assert.Equal(2, words.Count);
        Assert.Equal(words[0].Text.FontSize, words[0].Transform.LocalPosition.y - words[1].Transform.LocalPosition.y, 0.01f);
    }

    [Fact]
    public void Numbers_in_one_place_stand_beside_and_above_each_other()
    {
        _settings.GetPresetById("healing")!.AvoidsOverlap = true;
        foreach (var number in (string[])["42", "27", "1050", "8"])
            _manager.ShowText("healing", Vec3.Zero, number);
        Frames();
        var numbers = Labels().ToArray();
        Assert.Equal(4, numbers.Length);
        // Each number is compared with those before it, so every pair is checked once.
        foreach (var (i, one) in numbers.Index())
        foreach (var other in numbers[..i])
        {
            var apart = one.Transform.LocalPosition - other.Transform.LocalPosition;
            // Two numbers are clear of each other if their centres are further apart than half
            // their summed widths, or if they are about a line apart in height. One of the two is
            // enough.
            Assert.True(
                MathF.Abs(apart.x) > (one.PreferredSize().x + other.PreferredSize().x) / 2 || MathF.Abs(apart.y) > one.FontSize - 0.01f,
                $"{one.Text} runs into {other.Text}"
            );
        }
        // They stay at what was hit.
        Assert.All(numbers, number => Assert.InRange(number.Transform.LocalPosition.x - numbers[0].Transform.LocalPosition.x, -61, 61));
    }

    /// <summary>
    /// Attitude decides between the two damage presets, while the healing and critical cases take a
    /// preset of their own. An unknown kind shows nothing rather than falling back to another look.
    /// </summary>
    [Theory]
    [InlineData(UiOwnerAttitude.Hostile, DamageTextType.Damage, "damage_enemy_normal")]
    [InlineData(UiOwnerAttitude.Friendly, DamageTextType.Damage, "damage_hero_normal")]
    [InlineData(UiOwnerAttitude.Hostile, DamageTextType.Healing, "healing")]
    [InlineData(UiOwnerAttitude.Friendly, DamageTextType.CritDamage, "critical_damage")]
    [InlineData(UiOwnerAttitude.Friendly, (DamageTextType)77, null)]
    public void Numbers_take_the_look_of_their_kind(UiOwnerAttitude attitude, DamageTextType type, string? preset)
    {
        // The presets share a template and differ only by id, so the expected one is painted blue
        // to make the choice visible. With no preset expected, all stay red.
        foreach (var known in _settings.Presets)
            known.Color = known.Id == preset ? Color.Blue : Color.Red;
        _manager.ShowDamageText(new Vec2(30, 40), 1234, attitude, type);
        Frames();
        Assert.Equal(preset is null ? [] : ["1234"], Shown());
        if (preset is not null)
        {
            Assert.Equal(Color.Blue, Labels().Single().Color);
            Assert.True(Vec2.Distance(new Vec2(30, 40), Labels().Single().Transform.Position) < 0.01f);
        }
    }

    /// <summary>
    /// With the game clock stopped, only the preset in unscaled mode moves on. Its text waits out
    /// half a second, hidden after 15 frames and visible after 25, and is gone after 60. The toast
    /// runs on scaled time and so never ages.
    /// </summary>
    [Fact]
    public void Delays_pauses_and_colours_are_obeyed()
    {
        var preset = _settings.GetPresetById("healing")!;
        preset.Animation.Delay = new Brightoak.MinMaxRange(0.5f, 0.5f);
        preset.UnscaleTimeMode = true;
        Clock.Scale = 0;
        _manager.ShowText("healing", "late", new ZQFTSettings.PresetOverride { Color = Color.Green });
        _manager.ShowText("toast_normal", "still", new ZQFTSettings.PresetOverride());
        Frames(15);
        Assert.Equal(["still"], Shown());
        // The override sets no colour, so the preset's own is kept.
        Assert.Equal(s_presetColor, Labels().Single().Color);
        Frames(10);
        Assert.Equal(["late", "still"], Shown().Order());
        Frames(35);
        Assert.Equal(["still"], Shown());
    }

    /// <summary>
    /// Finished texts remain in the hierarchy switched off, so only active labels count as shown.
    /// </summary>
    private IEnumerable<Label> Labels() => _manager.Object.AllInChildren<Label>().Where(label => label.ActiveAndEnabled);

    private string[] Shown() => [.. Labels().Select(label => label.Text)];
}
