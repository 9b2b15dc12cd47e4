using System.Text.RegularExpressions;
using Brightoak.Content;
using Brightoak.UI;
using Brightoak.ZelPooling;
using Effects;

public sealed partial class EffectTemplatesTests : GameTest
{
    private readonly ZQPoolManager _pools;
    private readonly EffectPool _pool = new(New("Effects").Transform);

    public EffectTemplatesTests()
    {
        EffectSetup.Register();
        _pools = EffectTemplates.MakePools();
    }

    /// <summary>Flights, movements, poses, beams, and all that lasts as long as a spell or its owner.</summary>
    [GeneratedRegex(
        @"(Projectiles\[\d+\]\.Effect|Mov(e|ing)Effect\.Vfx|TargetedBeam\..*|LineAttack\..*|GhostEffect|AttachedEffects\[\d+\]\.Vfx|Running(Effect|Vfx)|^\w+\.StartEffect): "
    )]
    private static partial Regex EndsItsEffect { get; }

    [Fact]
    public void A_busy_battle_allocates_nothing()
    {
        Rng.Seed(7);
        EffectsCrowd.Make(100, 50);
        Frames(2000);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Frames(60);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void Every_effect_that_the_game_names_exists()
    {
        var ids = EffectTemplates.Ids.ToHashSet();
        var global = Enum.GetValues<GlobalEffectId>().Where(id => id != GlobalEffectId.None).Select(id => _pool.GetVfxPath(id)!);
        Assert.Empty(global.Except(ids));
        var used = DefinitionFiles
            .ReadCharacters()
            .SelectMany(c => c.UsedVfxPaths)
            .Concat(DefinitionFiles.ReadSpells().SelectMany(s => s.UsedVfxPaths));
        Assert.Empty(used.Select(EffectPool.GetPoolId).Except(ids));
    }

    // Anywhere else it would stay on the map until the battle ends.
    [Fact]
    public void An_endless_effect_is_used_only_where_something_ends_it()
    {
        var endless = EffectTemplates
            .Ids.Where(id =>
                Instantiate(Assets.BuiltIn<Template>("Effects/" + id)!).Get<RootVfx>()!.Playback == RootVfx.PlaybackType.Endless
            )
            .ToHashSet();
        var used =
            from definition in DefinitionFiles
                .ReadCharacters()
                .Select(character => (Name: $"{character.typeId}", Def: (object)character.Def))
                .Concat(DefinitionFiles.ReadSpells().Select(spell => (Name: $"{spell.Def.Id}", Def: (object)spell.Def)))
            from entry in DefinitionWalk.Everything(definition.Name, definition.Def)
            where entry.Value is VfxRefDef { IsSet: true } effect && endless.Contains(EffectPool.GetPoolId(effect))
            select $"{entry.Path}: {entry.Value}";

        Assert.All(used, use => Assert.Matches(EndsItsEffect, use));
    }

    /// <summary>Twenty times as fast as the game, where moments are skipped that effects may wait for.</summary>
    [Fact]
    public void Every_effect_is_seen_twice_and_returns_both_times()
    {
        EngineHost.StartHeadless(new SteppedClock(SteppedClock.BattleStep * 20));
        foreach (var id in EffectTemplates.Ids)
            _pool.AddPredictedUsage(id, 1);
        while (!_pools.IsPreloadingDone)
            Frames();
        Frames(2);

        for (var round = 0; round < 2; round++)
        {
            var effects = EffectTemplates.Ids.ToDictionary(id => id, id => _pool.TriggerEffect(id, Vec2.Zero, round == 0 ? 120 : -1)!);
            foreach (var effect in effects.Values)
                effect
                    .GetFirstComponentInChildrenCached<PathVfx>()
                    ?.Setup([new PathDef { PathPoints = [new() { Coordinate = [0, 1] }] }], 100, "");
            var seen = new HashSet<string>();
            for (var frame = 0; frame < 12; frame++)
            {
                Frames();
                if (frame == 6)
                {
                    foreach (var effect in effects.Values.Where(effect => effect.IsPlaying()))
                        effect.RunToEnd();
                }
                foreach (var (id, effect) in effects)
                {
                    if (IsVisible(effect))
                        seen.Add(id);
                }
            }
            Assert.Empty(EffectTemplates.Ids.Except(seen));
            Assert.Empty(_pools.DevGetPoolEntryCollection().Where(entry => entry.CountActive != 0).Select(entry => entry.Id));
        }
    }

    [Fact]
    public void Every_kind_of_text_floats_and_returns()
    {
        var manager = Instantiate(Assets.BuiltIn<Template>(FloatingTexts.Address)!).Get<ZQFloatingTextManager>()!;
        Frames();
        var idle = manager.Transform.ChildCount;
        foreach (var preset in manager.Settings.Presets)
            manager.ShowText(preset.Id, "1");
        Frames(5);
        Assert.Equal(10, Showing());
        Frames(100);
        Assert.Equal((0, idle), (Showing(), manager.Transform.ChildCount));

        int Showing()
        {
            var texts = manager.Object.AllInChildren<ZQFloatingText>();
            return texts.Count(text => text.Text.ActiveAndEnabled && text.Transform.LocalScale.x > 0.3f);
        }
    }

    private static bool IsVisible(RootVfx effect)
    {
        if (!effect.Object.ActiveInHierarchy)
            return false;
        return effect
                .CachedComponentsInChildren<SpriteDrawer>()
                .Any(sprite => sprite is { ActiveAndEnabled: true, Color.a: > 0.1f } && MathF.Abs(sprite.Transform.WorldScale.x) > 0)
            || effect.CachedComponentsInChildren<ParticleEmitter>().Any(particles => particles.Count > 0);
    }
}
