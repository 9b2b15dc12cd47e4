/*
 * Checks the shock value that shakes the view, first alone and then as set off by a pooled effect.
 * The second test hands the pool a level scene, through which the effect's delayed shock reaches
 * level.Shock.
 */
using Effects;
using static Shock.Magnitude;

public sealed class ShockTests : EffectTest
{
    [Fact]
    public void Shocks_add_up_to_one_and_fade()
    {
        var shock = new Shock();
        shock.AddShock(Violent);
        shock.AddShock(Violent);
        Assert.Equal(1, shock.CalculateVibration());
        shock.Clear();
        // A shock of 0.5 gives the bounds in the loop below. The shake varies from frame to frame,
        // so limits are checked and not exact values.
        shock.AddShock(0.5f);
        for (var i = 0; i < 5; i++)
        {
            Frames();
            shock.CalculateCameraShake(out var x, out var y, out var turn);
            Assert.True(MathF.Abs(x) <= 12.5f && MathF.Abs(y) <= 8.75f && MathF.Abs(turn) <= 1);
        }
        // Fading needs Update in each frame; 15 of them, 0.43 s, bring 0.5 down to nothing.
        for (var i = 0; i < 15; i++)
        {
            Frames();
            shock.Update();
        }
        Assert.Equal(0, shock.CalculateVibration());
    }

    [Fact]
    public void An_effect_shakes_the_view_of_the_battle_that_plays_it()
    {
        Add(
            "Hit",
            o =>
            {
                o.Add<RootVfx>();
                (o.Add<HapticShockVfx>().ShockMagnitude, o.Get<HapticShockVfx>()!.Delay) = (Moderate, 0.3f);
            }
        );
        Preload();
        // Never woken: only its shock is needed.
        var holder = New("Level");
        holder.SetActive(false);
        var level = holder.Add<ClientLevelScene>();
        Pool.SetClientLevelScene(level);
        Pool.TriggerEffect("Hit", Vec2.Zero, -1);
        // At 0.2 s the delay of 0.3 s still runs and keeps the effect in use. At 0.4 s the shock
        // has come and the effect is back in its pool.
        Seconds(0.2f);
        Assert.Equal((0, 1), (level.Shock.CalculateVibration(), InUse));
        Seconds(0.2f);
        // Vibration is the square of the shock, here 0.55 * 0.55 = 0.3025.
        Assert.Equal(0.55f * 0.55f, level.Shock.CalculateVibration(), 0.001f);
        Assert.Equal(0, InUse);

        // Stopped within its delay, the effect must not shock later. The level is cleared so that
        // the shock of the first effect does not hide the result.
        Pool.TriggerEffect("Hit", Vec2.Zero, -1)!.Stop();
        level.Shock.Clear();
        Seconds(0.5f);
        Assert.Equal(0, level.Shock.CalculateVibration());
    }
}
