public sealed class SceneScreenshotTests : ScreenshotTest
{
    [Fact]
    public void A_screenshot_shows_the_world_from_its_origin() =>
        OnScreen(
            540,
            960,
            () =>
            {
                var sprite = New("sprite").Add<SpriteDrawer>();
                sprite.Sprite = Sprite.Of(Texture.FromPixels(8, 8, [.. Enumerable.Repeat(new Color32(0, 200, 0), 64)]));
                sprite.Transform.Position = new Vec3(150, 50);
                sprite.Transform.LocalScale = new Vec3(12.5f, 12.5f, 1);
                Frame();

                var jpeg = TextureTools.CompressSceneScreenshotAsJPG(100, 50, 200, 100);
                var pixels = Texture.FromEncoded(jpeg).ReadPixels();
                Color32 left = pixels[25 * 100 + 20],
                    right = pixels[25 * 100 + 80];
                Assert.True(left is { r: > 240, g: < 15, b: > 240 }, $"the background is {left}");
                Assert.True(right is { r: < 15, g: > 185, b: < 15 }, $"the sprite is {right}");
                Assert.Empty(Camera.All);
            }
        );
}
