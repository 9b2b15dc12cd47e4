using Effects;

namespace Brightoak.Content;

/// <summary>
/// What a player drags over the map. The game gives these sprites their colour and writes the names; areas are drawn as the rules
/// measure them, without the slant of the ground.
/// </summary>
internal static class AimingMarks
{
    /// <summary>The names stand over the crown of a boss that is aimed at.</summary>
    private const float OverBoss = 345;

    private static readonly Vec2 s_foot = new(0.5f, 0);

    public static readonly Dictionary<string, Action<EffectBuilder>> All = new()
    {
        ["UIEffects/UI_DragSpellUiEffect"] = fx =>
        {
            fx.Endless().Covers(100);
            Faint(fx.Sprite("fx_circle", 200).Every(12).Turn(0, 360).Fits().In(Depth.Ground));
            fx.Label(OverBoss);
        },
        ["UIEffects/UI_DragSpellRectUiEffect"] = fx => Area(fx, "shape_field", new Vec2(0.5f, 0.5f)),
        ["UIEffects/UI_DragAbilityEffect"] = fx => Target(fx, 200, 30),
        ["UIEffects/UI_DragAbilityEffectWide"] = fx => Target(fx, 200, 56),
        ["UIEffects/UI_DragAbilityEffect_Cone"] = fx => Area(fx, "shape_cone", s_foot),
        ["UIEffects/UI_DragAbilityEffect_Direction"] = fx => Area(fx, "shape_arrow", s_foot),
        ["UIEffects/UI_DragAbilityEffect_Rect"] = fx => Area(fx, "shape_field", s_foot),
        ["UIEffects/UI_DragAxeSweepAbility"] = fx =>
        {
            var sweep = fx.Become<AxeSweepVfx>();
            fx.Endless();
            sweep.LineOut = Edge(fx);
            sweep.LineUp = Edge(fx);
            sweep.LineBack = Edge(fx);
            sweep.LineDown = Edge(fx);
            sweep.HalfCircle = fx.Cap("fx_half_circle", sweep.UpdateGfx);
            sweep.Setup(30, 150);
            fx.Label(430);
        },
        ["UIEffects/UI_DragBladedFansAbility"] = fx =>
        {
            var fans = fx.Become<BladedFansVfx>();
            fx.Endless();
            fans.FirstLine = Edge(fx);
            fans.SidelLine = Edge(fx);
            fans.EndLine = Edge(fx);
            fans.Setup(500, 300, 12);
            fx.Label(540);
        },
        ["UIEffects/UI_DragPathEffect"] = fx =>
        {
            fx.Endless().Covers(100);
            // A path is laid out at once, when a drawing from disk may still be loading.
            fx.Path("shape_line", "fx_circle_plain", 200);
        },
    };

    private static void Area(EffectBuilder fx, string shape, Vec2 pivot)
    {
        fx.Endless().Covers(100);
        Faint(fx.Sprite(shape, 200, pivot).Fits().In(Depth.Ground));
        fx.Label(OverBoss);
    }

    /// <summary>A line from the hero to a circle, at whose edge it ends.</summary>
    private static void Target(EffectBuilder fx, float width, float dash)
    {
        fx.Endless().Covers(100);
        var line = fx.Line("fx_dash", dash);
        line.EndPoint = Faint(fx.Sprite("fx_circle_plain", width).Fits().In(Depth.Ground)).Drawer;
        line.EndCutAway = 0.5f;
        line.StartCutAway = 40;
        fx.Label(OverBoss);
    }

    /// <summary>The game gives the marks strong colours. In a fight they would draw the eye away from the fighters.</summary>
    private static SpritePart Faint(SpritePart part)
    {
        part.Drawer.Params.Set("_Color", Color.White.WithAlpha(0.42f));
        return part;
    }

    private static LineVfx Edge(EffectBuilder fx) => fx.Line("fx_dash", 34, own: true);
}
