using Effects;

// Effects, sounds and visibility that several attacks share. On the server these do nothing.
public abstract partial class AttackActBase
{
    private bool _isHidden;

    protected void Trigger(TriggerType type) => _triggers?.Trigger(type);

    /// <summary>For a moment that the act reports in every step. An act can have only one of these.</summary>
    protected void TriggerOnce(TriggerType type) => _triggers?.TriggerOnce(type, this);

    /// <summary>Plays the ability's own effect on the character, sized to the ability's area.</summary>
    protected RootVfx? StartAbilityEffect(Vec2 offset, Vec2 direction)
    {
        if (_character.IsServer || !Ability.AbilityEffect.IsSet)
            return null;
        var diameter = _character.GetAbilityAreaDiameter(Ability, IsSpecial);
        return StartVfx(Ability.AbilityEffect, _character.Transform, offset, direction, diameter, true);
    }

    /// <summary>Starts an effect on the character unless the handle's effect still plays.</summary>
    protected void EnsurePlaying(ref VfxHandle handle, VfxSetupDef? setup, Vec2 direction)
    {
        if (handle.Playing is null)
            handle = new VfxHandle(TriggerAndTrackVfx(setup, direction));
    }

    protected static void RunOut(ref VfxHandle handle)
    {
        handle.RunToEnd();
        handle = default;
    }

    protected void PostSound(SoundDef sound, string defName)
    {
        if (_character.IsClient && sound.IsSet)
            AudioEventHandler.Instance?.PostAudioEvent(sound, defName, _character.Object);
    }

    /// <summary>Hides the sprite and the bars, or shows them again if this act hid them.</summary>
    protected void SetHidden(bool hidden)
    {
        if (_character.IsServer || _isHidden == hidden)
            return;
        _isHidden = hidden;
        _character.Renderer?.SetVisible(!hidden);
        _character.ShowHealthAndLevelBar(!hidden);
    }

    /// <summary>Puts a character that moved without collision back among the others.</summary>
    protected void RejoinOtherCharacters()
    {
        _character.EnableCollision(true);
        _character.Renderer?.RenderingLayer = "Characters";
    }
}
