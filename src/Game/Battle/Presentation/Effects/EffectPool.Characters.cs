/*
 * Starts effects at a character, either through its renderer, when the setup asks for attachment,
 * or at a fixed point worked out once from its position and the attachment point.
 */
namespace Effects;

/// <summary>Effects on characters.</summary>
public sealed partial class EffectPool
{
    /// <summary>Plays the effect where the character is; an attached one stays with it.</summary>
    public RootVfx? TriggerEffect(CharacterGo? target, VfxSetupDef vfxSetupDef, Vec2 dir)
    {
        // A target can exist without a renderer; both cases are logged and give null, so callers
        // must expect no effect.
        if (!Exists(target) || target.Renderer is not { } renderer)
        {
            Log.EffectPool.Log($"Unable to spawn effect {vfxSetupDef.Vfx} since effect target was not set");
            return null;
        }
        if (vfxSetupDef.AttachToCharacter)
            return renderer.PlayEffect(vfxSetupDef, dir);
        var position = (Vec2)target.Transform.LocalPosition + renderer.GetAttachmentPointOffset(vfxSetupDef.AttachPoint);
        return TriggerEffectInternal(vfxSetupDef.Vfx, position, dir, -1);
    }

    public RootVfx? TriggerEffect(GlobalEffectId effectId, CharacterGo? target, Vec2 dir, float diameter)
    {
        if (FindPoolId(effectId) is not { } poolId)
            return null;
        var vfx = TriggerEffect(target, new VfxSetupDef { Vfx = new VfxRefDef(poolId) }, dir);
        // The overload for setups takes no diameter, so it is set once the effect has already
        // started.
        vfx?.SetDiameter(diameter);
        return vfx;
    }
}
