/*
 * Builds the object tree of a health bar and hands its parts to the fields of the HealthBar
 * component. GameContent registers Build as the builder of the template. Build puts the tree
 * together from MakeBar, Draw and Icon, while Choose adds a selector to a drawer whose sprite can
 * change. Depth alone orders the parts: a higher layer number gives a smaller z, which lies
 * further in front.
 */
using Brightoak.Art;

namespace Brightoak.Content;

/// <summary>Builds what hangs over a character in battle.</summary>
internal static class HealthBarTemplate
{
    /// <summary>
    /// Parts are stacked by less than the depth between two characters at different heights on the screen, and all lie in front of every
    /// character.
    /// </summary>
    private const float Front = -1,
        Layer = -0.000001f;

    /// <summary>
    /// The level labels of all bars share this one material.
    /// </summary>
    private static readonly Material s_numbers = new Engine.Lettering(0.09f, Color.FromHex("2B1D3D")).ToMaterial("Levels");

    /// <summary>
    /// The bars, the glow, the team frame and the crown hang under "Scaled". The side effects and
    /// the level box hang from the bar itself, so scaling that parent leaves them alone.
    /// </summary>
    public static void Build(SceneObject bar)
    {
        // Above the head of a character of usual height.
        bar.Transform.LocalPosition = new Vec3(0, 130, 0);
        var health = bar.Add<HealthBar>();
        var scaled = health._scaledObjectsParent = New("Scaled", bar.Transform).Transform;
        // Negative layers put the glow and the team frame behind the backs of the bars, which have
        // layer 0.
        health._specialReadyGlow = Draw("Ready glow", scaled, "glow", new Vec2(0, -5), -2);
        health._teamFrame = Draw("Team", scaled, "team", new Vec2(0, 3), -1);
        health._healthProgress = MakeBar<HealthProgressFlashBar>("Health", scaled, 3, "", "friend", "enemy", "armored");
        health._specialProgress = MakeBar<HealthProgressBar>("Charge", scaled, -5, "thin_", "charge");
        health._armorProgress = MakeBar<HealthProgressFlashBar>("Armour", scaled, -5, "thin_", "armor");
        health._bossCrownRenderer = Icon("Crown", scaled, new Vec2(0, 17), 22);
        health._bossCrownRenderer.Sprite = Assets.BuiltIn<Sprite>("Art/icon_crown");
        // These three start hidden, and stay so until something enables them.
        health._specialReadyGlow.Enabled = health._teamFrame.Enabled = health._bossCrownRenderer.Enabled = false;

        var sideEffects = health._sideEffectsParent = New("Side effects", bar.Transform);
        // The icons are centred at x = -20, 0 and 20 and, being 20 wide, touch without
        // overlapping. They have no sprite yet.
        for (var i = 0; i < 3; i++)
            health._sideEffectIcons.Add(Icon("Icon", sideEffects.Transform, new Vec2((i - 1) * 20, 19), 20));

        // Layer 8 lies in front of the icons on layer 5. The text is a child of the box, so its
        // own depth of one Layer is added to that of the box.
        var box = Draw("Level", bar.Transform, "level_friend", Vec2.Zero, 8);
        health._levelBoxRenderer = Choose(box, "level_", "friend", "enemy", "armored");
        health._levelText = New("Text", box.Transform).Add<WorldLabel>();
        health._levelText.Transform.LocalPosition = new Vec3(0, 0.5f, Layer);
        health._levelText.Font = Font.Title;
        health._levelText.FontSize = 13;
        health._levelText.Material = s_numbers;
        health._levelText.Size = new Vec2(30, 20);
        health._levelText.SortingLayer = "Characters";
    }

    /// <summary>
    /// The kind is a prefix of sprite names: "thin_" leads to "thin_back" and "thin_charge", while
    /// the empty kind leads to "back" and "front_friend". At least one tone is needed, as the first
    /// is the sprite shown at the start.
    /// </summary>
    private static T MakeBar<T>(string name, Transform parent, float y, string kind, params string[] tones)
        where T : HealthProgressBar, new()
    {
        var front = kind == "" ? "front_" : kind;
        var bar = New(name, parent).Add<T>();
        bar.Transform.LocalPosition = new Vec3(0, y, 0);
        // The back gets a selector without sprites, so it has nothing to change to.
        bar._backRenderer = Choose(Draw("Back", bar.Transform, kind + "back", Vec2.Zero, 0), kind, []);
        if (bar is HealthProgressFlashBar flash)
            flash._flashRenderer = Draw("Flash", bar.Transform, front + "flash", Vec2.Zero, 1);
        bar._frontRenderer = Choose(Draw("Front", bar.Transform, front + tones[0], Vec2.Zero, 2), front, tones);
        // Only the thick bar gets dividers. They all start in its middle, as no places are set
        // here.
        if (kind != "")
            return bar;
        for (var i = 0; i < 3; i++)
            bar._dividerRenderers.Add(Draw("Divider", bar.Transform, "divider", Vec2.Zero, 3));
        return bar;
    }

    private static SpriteDrawer Draw(string name, Transform parent, string spriteName, Vec2 at, int layer)
    {
        var drawer = New(name, parent).Add<SpriteDrawer>();
        drawer.Sprite = BarSprite(spriteName);
        drawer.SortingLayer = "Characters";
        // For example, layer 3 gives a z of -1.000003.
        drawer.Transform.LocalPosition = new Vec3(at.x, at.y, Front + layer * Layer);
        return drawer;
    }

    /// <summary>
    /// Leaves the sprite to the caller, and scales the drawer so that a picture of
    /// SpriteArt.IconSize appears in the given size.
    /// </summary>
    private static SpriteDrawer Icon(string name, Transform parent, Vec2 at, float size)
    {
        var drawer = New(name, parent).Add<SpriteDrawer>();
        drawer.SortingLayer = "Characters";
        drawer.Transform.LocalPosition = new Vec3(at.x, at.y, Front + 5 * Layer);
        drawer.Transform.LocalScale = new Vec3(size / SpriteArt.IconSize, size / SpriteArt.IconSize, 1);
        return drawer;
    }

    /// <summary>
    /// The sprites keep the order of the tones, so a selector's index stands for the position of
    /// the tone in the call.
    /// </summary>
    private static SpriteRendererSelector Choose(SpriteDrawer drawer, string kind, params string[] tones)
    {
        var selector = drawer.Object.Add<SpriteRendererSelector>();
        selector.SpriteRenderer = drawer;
        selector.Sprites = [.. tones.Select(tone => BarSprite(kind + tone))];
        return selector;
    }

    /// <summary>
    /// Nothing checks the result here, so each name put together above must exist under the prefix.
    /// </summary>
    private static Sprite BarSprite(string name) => Assets.BuiltIn<Sprite>(BarSprites.Prefix + name)!;
}
