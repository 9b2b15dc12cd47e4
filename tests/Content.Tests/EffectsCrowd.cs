using Brightoak.Content;
using Brightoak.UI;
using Brightoak.ZelPooling;
using Effects;

/// <summary>A busy moment of a battle: many effects that keep playing and texts in the air. Also measured in the benchmarks.</summary>
public static class EffectsCrowd
{
    /// <summary>Needs the game's effects and texts to be registered.</summary>
    public static void Make(int effects, int texts)
    {
        var camera = New("Camera").Add<Camera>();
        camera.IsMain = true;
        camera.OrthoSize = 683;
        camera.Transform.LocalPosition = new Vec3(0, 0, -100);
        var pools = ZQPoolManager.Instance ?? EffectTemplates.MakePools();
        var pool = new EffectPool(New("Effects").Transform);
        foreach (var id in EffectTemplates.Ids)
            pool.AddPredictedUsage(id, 1);
        while (!pools.IsPreloadingDone)
            EngineHost.Step();

        var lasting = EffectTemplates.Ids.Where(id => !id.StartsWith("UI") && IsLasting(pool.BorrowEffect(id)!)).ToArray();
        for (var i = 0; i < effects; i++)
            pool.TriggerEffect(lasting[i % lasting.Length], Place(i), -1);

        var manager = Instantiate(Assets.BuiltIn<Template>(FloatingTexts.Address)!).Get<ZQFloatingTextManager>()!;
        manager.Canvas!.Camera = camera;
        EngineHost.Step();
        foreach (var preset in manager.Settings.Presets)
            preset.Animation.Duration = 1000;
        for (var i = 0; i < texts; i++)
            manager.ShowText(manager.Settings.Presets[i % 8].Id, Place(i), "1234");
    }

    private static bool IsLasting(RootVfx effect)
    {
        effect.Stop();
        return effect is { Playback: RootVfx.PlaybackType.Endless } and not FlyingFireballVfx;
    }

    private static Vec2 Place(int i) => new(i % 8 * 90 - 320, i / 8 % 13 * 95 - 580);
}
