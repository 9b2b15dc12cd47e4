namespace Brightoak.Content;

internal static class FogEffects
{
    public static readonly Dictionary<string, Action<EffectBuilder>> All = new()
    {
        // The HUD holds this at the lower edge of the band that it hides: a row of clouds with a solid sheet above them.
        ["FogOfWar_Fog_FX"] = fx =>
        {
            fx.Endless();
            fx.Sprite("white", 1100).At(0, 610).Tint("E4E8F6", 1).In(Depth.Air);
            for (var i = -4; i <= 4; i++)
                fx.Sprite("fx_puff", 240)
                    .At(i * 125, 60 + (i & 1) * 20)
                    .Every(4 + (i & 3))
                    .Size((0, 1), (0.5f, 1.12f), (1, 1))
                    .Tint("E4E8F6", 1)
                    .In(Depth.Air);
        },
    };
}
