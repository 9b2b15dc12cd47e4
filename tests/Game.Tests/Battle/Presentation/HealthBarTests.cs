/*
 * Checks what a health bar shows for different owners, sizes and values. Make builds a bar with
 * its renderers by hand, runs Setup and keeps the bar in _bar; the tests then feed it through
 * UpdateProgress and read visibility, scales and positions from its parts. Drawer, Selector and
 * Bar attach new objects to the bar in _bar, so they work only once that field is set.
 */
using static CharacterDef;
using static CharacterGo;

public class HealthBarTests : GameTest
{
    /// <summary>
    /// The bar made last. A second call of Make replaces it, so a test with two bars holds each in
    /// a local.
    /// </summary>
    private HealthBar _bar = null!;

    private HealthBar Make(UiOwnerTypes owner, UiOwnerAttitude attitude, HealthBarKind size = HealthBarKind.Normal, bool charge = false)
    {
        Build(
            "bar",
            null,
            root =>
            {
                root.Transform.LocalPosition = new Vec3(0, 100, 0);
                // The order matters here: the helpers below need _bar, and Bar also needs
                // _scaledObjectsParent.
                _bar = root.Add<HealthBar>();
                _bar._scaledObjectsParent = New("scaled", root.Transform).Transform;
                _bar._healthProgress = Bar<HealthProgressFlashBar>();
                _bar._armorProgress = Bar<HealthProgressFlashBar>();
                _bar._specialProgress = Bar<HealthProgressBar>();
                _bar._healthProgress._dividerRenderers = [Drawer(), Drawer(), Drawer()];
                _bar._healthProgress._flashRenderer = Drawer();
                _bar._specialReadyGlow = Drawer();
                _bar._bossCrownRenderer = Drawer();
                _bar._teamFrame = Drawer();
                _bar._levelBoxRenderer = Selector();
                _bar._levelText = New("text", root.Transform).Add<WorldLabel>();
                _bar._sideEffectsParent = New("effects", root.Transform);
            }
        );
        // Setup comes after Build, when the renderers it works on are in place. The 7 is the level
        // that the label shows.
        _bar.Setup(HealthBarConfig.Create(7, owner, attitude, UiSpecialGfx.None, size, 3, 1, charge, false));
        return _bar;
    }

    private SpriteDrawer Drawer() => New("drawer", _bar.Transform).Add<SpriteDrawer>();

    /// <summary>
    /// The selector and the drawer it controls sit on the same object, so moving or scaling one is
    /// seen through the other.
    /// </summary>
    private SpriteRendererSelector Selector()
    {
        var drawer = Drawer();
        var selector = drawer.Object.Add<SpriteRendererSelector>();
        selector.SpriteRenderer = drawer;
        return selector;
    }

    private T Bar<T>()
        where T : HealthProgressBar, new()
    {
        var bar = New("bar", _bar._scaledObjectsParent).Add<T>();
        bar._frontRenderer = Selector();
        bar._backRenderer = Selector();
        return bar;
    }

    [Fact]
    public void FriendlyHeroesShowTheirHealthAndEnemiesTheirLevel()
    {
        var hero = Make(UiOwnerTypes.Hero, UiOwnerAttitude.Friendly);
        hero.UpdateProgress(100, 100, 0, 0);
        Assert.Equal((true, false), (hero._healthProgress.IsVisible, hero.LevelBoxTransform.Object.ActiveSelf));
        Assert.True(hero._sideEffectsParent.ActiveSelf);
        // The root was placed at 100, so the bar has raised itself by 3.
        Assert.Equal(103, hero.Transform.LocalPosition.y);

        // At full health a hostile fighter shows just its level, near the middle at x = 1. The
        // first loss brings up the bar and pushes the level to its left end at -36.
        var enemy = Make(UiOwnerTypes.Normal, UiOwnerAttitude.Hostile);
        enemy.UpdateProgress(100, 100, 0, 0);
        Assert.Equal((false, true), (enemy._healthProgress.IsVisible, enemy.LevelBoxTransform.Object.ActiveSelf));
        Assert.Equal("7", enemy._levelText.Text);
        Assert.Equal(new Vec3(1, 3, -1), enemy.LevelBoxTransform.LocalPosition);
        enemy.UpdateProgress(90, 100, 0, 0);
        Assert.True(enemy._healthProgress.IsVisible);
        Assert.Equal(new Vec3(-36, 3, -1), enemy.LevelBoxTransform.LocalPosition);

        // At zero health both bar and level vanish, and ResetRevive brings the level back.
        enemy.UpdateProgress(0, 100, 0, 0);
        Assert.Equal((false, false), (enemy._healthProgress.IsVisible, enemy.LevelBoxTransform.Object.ActiveSelf));
        enemy.ResetRevive();
        Assert.True(enemy.LevelBoxTransform.Object.ActiveSelf);
    }

    /// <summary>
    /// A short bar has one mark in the middle, a normal one two and a long one three. The level's
    /// place grows with the bar: -36 * 0.7 = -25.2 and -36 * 1.4 = -50.4.
    /// </summary>
    [Theory]
    [InlineData(HealthBarKind.Short, -25.2f, 0f)]
    [InlineData(HealthBarKind.Normal, -36f, -10f, 10f)]
    [InlineData(HealthBarKind.Long, -50.4f, -15.5f, 0f, 15.5f)]
    public void TheSizePlacesMarksAndLevel(HealthBarKind size, float level, params float[] marks)
    {
        var bar = Make(UiOwnerTypes.Hero, UiOwnerAttitude.Friendly, size);
        // Three mark renderers exist for any size, so the unused ones must be switched off. The
        // marks are compared in array order, from left to right.
        var shown = bar._healthProgress._dividerRenderers.Where(mark => mark.Enabled);
        Assert.Equal(marks, shown.Select(mark => mark.Transform.LocalPosition.x));
        Assert.Equal(level, bar.LevelBoxTransform.LocalPosition.x, 3);
    }

    [Fact]
    public void ArmourTakesThePlaceOfTheCharge()
    {
        var bar = Make(UiOwnerTypes.Hero, UiOwnerAttitude.Friendly, HealthBarKind.Normal, true);
        bar.UpdateProgress(100, 100, 50, 50);
        Assert.Equal((true, false), (bar._armorProgress.IsVisible, bar._specialProgress.IsVisible));
        // The charge is set while armour covers it and must still be 0.5 when the armour is gone.
        bar.SetAttackProgressBar(0.5f);
        bar.UpdateProgress(100, 100, 0, 0);
        Assert.Equal((false, true), (bar._armorProgress.IsVisible, bar._specialProgress.IsVisible));
        Assert.Equal(0.5f, bar._specialProgress._frontRenderer.Transform.LocalScale.x);
    }

    [Fact]
    public void LostHealthStaysWhiteForAMoment()
    {
        var health = Make(UiOwnerTypes.Hero, UiOwnerAttitude.Friendly)._healthProgress;
        // Reads the width of the white part as a share of the full bar.
        float White() => health._flashRenderer!.Transform.LocalScale.x;
        _bar.UpdateProgress(100, 100, 0, 0);
        _bar.UpdateProgress(60, 100, 0, 0);
        Assert.Equal(0.6f, health._frontRenderer.Transform.LocalScale.x);
        // The front is narrowed to 0.6 and moved left by 12.2 as well, as a shorter bar has to sit
        // further left to keep its left end in place.
        Assert.Equal(-12.2f, health._frontRenderer.Transform.LocalPosition.x, 3);
        Frames(4);
        // The white part shrinks from 1 towards 0.6 and is still on its way after 4 frames. After
        // 14 it has met the front.
        Assert.InRange(White(), 0.7f, 0.9f);
        Frames(10);
        Assert.Equal(0.6f, White(), 3);

        // A healed character shows the next loss too.
        _bar.UpdateProgress(100, 100, 0, 0);
        _bar.UpdateProgress(80, 100, 0, 0);
        Frames(2);
        // Close to 1 after two frames, so the white part started again from the healed width and
        // not from the old 0.6.
        Assert.InRange(White(), 0.9f, 1);
    }
}
