/*
 * Draws projectiles and plays their sounds and effects on clients. CreateProjectileSprite gives a
 * pooled unit its hidden sprite, Show dresses and places it when the projectile is readied,
 * PositionProjectile moves it with the flight, and Hide clears it on release for the next use. Arc
 * and weave change only what is drawn; collisions use the unit's straight-line Pos. Where there is
 * no client scene, sprites are null and these steps fall through.
 */
using CharacterAssets;
using Effects;

// What clients draw and play.
public sealed partial class Projectiles
{
    private const string SORT_LAYER_NAME = "Projectiles";

    // A flight shorter than the first stays flat; from the second on it has the full arc.
    private const float MIN_CURVING_DISTANCE = 200;
    private const float MAX_CURVING_DISTANCE = 1000;

    /// <summary>
    /// Null when the level's scene is not a client scene, which the callers use to skip drawing.
    /// </summary>
    private ClientLevelScene? ClientScene => _levelGo.LevelScene as ClientLevelScene;

    private SpriteDrawer? CreateProjectileSprite()
    {
        if (ClientScene?.GetProjectileParent is not { } parent)
            return null;
        var sprite = New("Projectile", parent).Add<SpriteDrawer>();
        sprite.SortingLayer = SORT_LAYER_NAME;
        sprite.Object.SetActive(false);
        return sprite;
    }

    private void Show(ProjectileUnit unit)
    {
        var def = unit.Def;
        if (def == s_unknownProjectile)
            Log.Combat.Log($"Unable to find projectile '{unit.ProjectileId}'");
        // Moves the start to the attachment point at the shooter's present position.
        // OriginalDistance stays as it was, so the flight still lasts as long as on the server.
        // This must precede the angle below, which is measured from Start.
        if (Exists(unit.StartGo) && !string.IsNullOrEmpty(def.StartAttachmentPoint))
            unit.Start = unit.Pos = unit.StartGo.Position + unit.StartGo.Renderer.GetAttachmentPointOffset(def.StartAttachmentPoint);
        if (unit.Sprite is not { } sprite)
            return;

        // Replaces the angle left from the unit's previous flight; a spinning projectile turns on
        // from here.
        unit.AngleInDeg = AngleOf(unit.PredictedTargetPos - unit.Start, def);
        sprite.Sprite = NewCharacterAssets.Instance?.GetProjectileSprite(def.SpriteName);
        sprite.Transform.LocalScale = new Vec3(def.Scale, def.Scale, def.Scale);
        sprite.Object.SetActive(true);
        // Placed before the effects start, so that they do not begin where the reused sprite was
        // last.
        PositionProjectile(unit, sprite.Transform);
        StartFlightEffects(unit, sprite.Transform);
    }

    private void StartFlightEffects(ProjectileUnit unit, Transform sprite)
    {
        var def = unit.Def;
        var effect = Tweaked(def.Effect, unit);
        if (!effect.IsSet || ClientScene?.Effects is not { } pool || !pool.HasEffect(effect))
            return;
        for (var copy = 0; copy < def.NumOfProjectiles; copy++)
        {
            if (pool.BorrowEffect(effect) is not { } vfx)
                continue;
            // Weaving copies stay off the sprite, because PositionProjectile gives each its own
            // place beside the flight line.
            if (Weaves(def))
            {
                vfx.Play(unit.Start);
                // Random values keep the copies apart: a Magnitude of 40 gives 20 to 40. Even
                // copies start to one side and odd ones to the other.
                unit.VfxList.Add(
                    new(
                        new VfxHandle(vfx),
                        Rng.Range(def.Frequency / 2, def.Frequency),
                        Rng.Range(def.Magnitude / 2, def.Magnitude),
                        copy % 2 == 0
                    )
                );
                continue;
            }
            // Attached copies move and turn with the sprite, so their curve values stay 0.
            vfx.Transform.SetParent(sprite, false);
            vfx.Transform.LocalRotation = Rotation.None;
            vfx.Transform.LocalScale = Vec3.One;
            vfx.Play(Vec2.Down);
            unit.VfxList.Add(new(new VfxHandle(vfx), 0, 0, false));
        }
    }

    private static void PositionProjectile(ProjectileUnit unit, Transform sprite)
    {
        var def = unit.Def;
        var ahead = unit.LastTargetPos - unit.Pos;
        // Close to the goal the remaining direction is meaningless, so the last angle is kept.
        if (def.RotationSpeed == 0 && ahead.SqrLength >= Vec2.MinLength * Vec2.MinLength)
            unit.AngleInDeg = AngleOf(ahead, def);
        sprite.LocalRotation = Rotation.FromDegrees(-unit.AngleInDeg);

        var flown = unit.FlownFraction;
        var position = Vec2.Lerp(unit.Start, unit.LastTargetPos, flown);
        var side = MathTools.PerpCw((unit.LastTargetPos - unit.Start).Normalized);
        foreach (var vfx in unit.VfxList)
        {
            // The frequency is in radians over the whole flight: with frequency 6 and magnitude
            // 30, a quarter of the way gives sin(1.5), almost the full 30 to the side.
            if (Weaves(def))
                vfx.Effect.Playing?.SetPos(
                    position + side * (MathF.Sin(flown * vfx.CurveFrequency) * vfx.CurveMagnitude * (vfx.LeftDirection ? 1 : -1))
                );
        }

        // Added after the weaving copies are placed, so they get no arc. A distance of 600 is
        // halfway between the limits, so a CurveAmount of 100 peaks at 50 in mid-flight and is
        // back to 0 at the end.
        if (def.CurveAmount > 0)
            position.y +=
                MathTools.RemapClamped(unit.OriginalDistance, MIN_CURVING_DISTANCE, MAX_CURVING_DISTANCE, 0, def.CurveAmount)
                * MathF.Sin(flown * MathF.PI);
        sprite.LocalPosition = MathTools.ToVector3(position, 0);
    }

    /// <summary>
    /// Runs before Release hides the sprite, since the sound is posted on the sprite's object.
    /// </summary>
    private void ShowArrival(ProjectileUnit unit)
    {
        if (unit.Sprite is not null && unit.Def.ImpactSound.IsSet)
            AudioEventHandler.Instance?.PostAudioEvent(unit.Def.ImpactSound, nameof(ProjectileDef.ImpactSound), unit.Sprite.Object);
        TriggerVfx(unit.Def.HitEffect, unit, unit.LastTargetPos);
    }

    /// <summary>
    /// Also runs for cancelled projectiles that were never shown, and on the server, where the list
    /// is empty and there is no sprite.
    /// </summary>
    private void Hide(ProjectileUnit unit)
    {
        foreach (var vfx in unit.VfxList)
        {
            if (vfx.Effect.Playing is not { } effect)
                continue;
            // Detach it from the sprite first, which is about to be deactivated and reused.
            effect.Transform.SetParent(ClientScene?.EffectParent);
            if (!unit.Def.EffectStaysAfterHit)
                effect.RunToEnd();
        }
        // The unit must forget effects that play on, or its next flight would move them.
        unit.VfxList.Clear();
        unit.Sprite?.Object.SetActive(false);
    }

    // One unit lower, so that the effect is drawn in front of a character at that position.
    private void TriggerVfx(VfxRefDef effect, ProjectileUnit unit, Vec2 pos)
    {
        if (Tweaked(effect, unit) is { IsSet: true } tweaked)
            ClientScene?.Effects?.TriggerEffect(tweaked, pos + Vec2.Down, -1);
    }

    private static VfxRefDef Tweaked(VfxRefDef effect, ProjectileUnit unit) => unit.AttackerGo?.VisualTweaks?.TweakVfx(effect) ?? effect;

    /// <summary>
    /// With either value at 0 the sine term would be 0, so such copies are attached to the sprite
    /// instead.
    /// </summary>
    private static bool Weaves(ProjectileDef def) => def.Frequency != 0 && def.Magnitude != 0;

    private static float AngleOf(Vec2 direction, ProjectileDef def) => Vec2.SignedAngle(direction, Vec2.Right) + def.AngleOffsetDeg;
}
