public sealed class ScreenTests : ScreenshotTest
{
    [Theory]
    [InlineData(540, 960, 540)]
    [InlineData(1600, 900, 506)]
    [InlineData(500, 1100, 500)]
    public void The_screen_is_the_widest_allowed_part_between_black_bars(int width, int height, int screenWidth) =>
        OnScreen(
            width,
            height,
            () =>
            {
                var camera = LookTests.MakeCamera();
                Assert.Equal((screenWidth, height), (Screen.Width, Screen.Height));
                var sprite = LookTests.MakeSprite(new Vec3(60, 700), null, Color.Red);
                var screenshot = Frame();

                // The sprite is drawn where the camera says, and only there.
                var place = camera.WorldToScreen(sprite.Transform.Position);
                Assert.Equal(new Color32(255, 0, 0), screenshot.At((int)place.x, (int)place.y));
                sprite.Enabled = false;
                Assert.Equal(new Rect(place.x - 30, place.y - 30, 60, 60), screenshot.ChangesTo(Frame()));

                Screen.MaxAspect = 0;
                var window = Texture.FromScreen();
                var row = window.ReadPixels().AsSpan(0, width);
                var bar = (width - screenWidth) / 2;
                Assert.Equal(width, window.Width);
                Assert.Equal(bar, row.IndexOfAnyExcept(new Color32(0, 0, 0)));
                Assert.Equal(bar + screenWidth - 1, row.LastIndexOfAnyExcept(new Color32(0, 0, 0)));
            }
        );
}
