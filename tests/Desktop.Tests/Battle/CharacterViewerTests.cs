/// <summary>
/// Drives the character viewer scene through its selectors and checks the picture, the labels and
/// the camera that result. Open prepares the characters, registers the scene, picks the first
/// character and loads the scene, in that order, then returns the puppet found in it. The tests set
/// values on that puppet as a user would and step the engine before they look, because a new value
/// takes effect in a later frame.
/// </summary>
public sealed class CharacterViewerTests : ScreenshotTest
{
    private static CharacterPuppet Open(string character)
    {
        CharacterCrowd.Prepare();
        CharacterViewerScene.Register();
        // This is static and outlives a test, so Open sets it on each call; with an empty name the
        // viewer starts with Adaline.
        CharacterPuppet.FirstCharacter = character;
        Scenes.Load(CharacterViewerScene.Address, true).FinishNow();
        EngineHost.RunFrames(5);
        return FindFirst<CharacterPuppet>()!;
    }

    [Fact]
    public void The_ground_passes_under_a_walking_character() =>
        OnScreen(
            540,
            960,
            () =>
            {
                var viewer = Open("raebert");
                Assert.Equal("Raebert", viewer.CharacterSelector.Options[viewer.CharacterSelector.Value].Text);

                viewer.PoseSelector.Value = viewer.PoseSelector.Options.FindIndex(o => o.Text == "Walk");
                viewer.FPS = 10;
                viewer.EnableLoop = true;
                viewer.AngleUI.Value = 2;
                EngineHost.Step();
                // Frame 3 of 8 puts the ground at 100 * 3 / 8 = 37.5 units, so a whole stride is
                // 100 units long.
                viewer.ScrubUI.Value = 3;
                EngineHost.Step();
                // Direction 2 looks left: three frames of eight cover three eighths of the stride.
                Assert.Equal(37.5f, viewer.Ground.LocalPosition.x, 1f);
                Assert.Contains("_2_03", viewer.FrameLabel.Text);

                viewer.Restart();
                EngineHost.RunFrames(10);
                Assert.InRange(viewer.Ground.LocalPosition.x, 55, 75);
                viewer.EnableCollision = true;
                EngineHost.Step();
                Keep("viewer");
            }
        );

    [Fact]
    public void Other_characters_and_skins_show_at_once() =>
        OnScreen(
            540,
            960,
            () =>
            {
                var viewer = Open("");
                // The same drawer is kept throughout: choosing a character swaps its sprite and
                // doesn't replace the component.
                var character = viewer.Get<SpriteDrawer>()!;
                Assert.StartsWith("Adaline", character.Sprite!.Name);
                viewer.CharacterSelector.Value = viewer.CharacterSelector.Options.FindIndex(o => o.Text == "Raebert");
                EngineHost.RunFrames(3);
                Assert.StartsWith("Raebert", character.Sprite.Name);

                var plain = Frame();
                viewer.SkinSelector.Value = 1;
                EngineHost.RunFrames(3);
                // A default rectangle means that no pixel differs, so the skin must alter the
                // picture.
                Assert.NotEqual(default, plain.ChangesTo(Frame()));
                Keep("skin");

                viewer.SetZoom();
                // Two calls in a row show that SetZoom switches between a near view of 180 and a
                // far one of 512.
                Assert.Equal(180, Camera.Main!.OrthoSize);
                viewer.SetZoom();
                Assert.Equal(512, Camera.Main.OrthoSize);
            }
        );
}
