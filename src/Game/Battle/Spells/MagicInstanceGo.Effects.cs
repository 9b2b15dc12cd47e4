/*
 * Borrows pooled effects and posts sounds for the phases of a spell. Begin leads to ShowStart, and
 * the end of the magics or the despawn message leads to ShowEnd; both delegate the actual visuals
 * to the abstract ShowRunningVfx and ShowStopVfx. Two flags keep each of these from showing twice,
 * whichever path comes first. Effects on single characters go through ShowCharacterVfx,
 * independently of those phases.
 */
using Effects;

// What a client shows of a spell.
public abstract partial class MagicInstanceGo
{
    public virtual RootVfx? GetRunningVfx()
    {
        AssertIsClient();
        return _runningVfx.Playing;
    }

    /// <summary>
    /// Goes through the virtual getter, so a subclass that supplies another running effect has that
    /// one stopped. Instant cuts it off, otherwise it runs out.
    /// </summary>
    public void StopRunningVfx(bool instant)
    {
        if (instant)
            GetRunningVfx()?.Stop();
        else
            GetRunningVfx()?.RunToEnd();
    }

    /// <summary>Applies the caster's visual tweaks.</summary>
    public VfxRefDef TweakVfx(VfxRefDef effect) => _source?.VisualTweaks?.TweakVfx(effect) ?? effect;

    /// <summary>Returns a stopped effect for the caller to play, or null if the reference is unset or the pool has none.</summary>
    public RootVfx? BorrowEffect(VfxRefDef effect) =>
        TweakVfx(effect) is { IsSet: true } tweaked ? ClientLevelScene?.Effects?.BorrowEffect(tweaked) : null;

    public void ShowCharacterVfx(CharacterGo? character, Vec2 pos, bool useMissedCharacterVfx)
    {
        AssertIsClient();
        if (BorrowEffect(useMissedCharacterVfx ? _spellDef.MissedCharacterEffect : _spellDef.CharacterEffect) is { } effect)
            PlayCharacterVfx(effect, character, pos);
        // The sound doesn't depend on the effect: it is posted even if none could be borrowed.
        if (useMissedCharacterVfx)
            PostSound(_spellDef.MissedCharacterEffectSound, "_spellAsset.Def.MissedCharacterEffectSound");
        else
            PostCharacterEffectSound();
    }

    public void PostCharacterEffectSound() => PostSound(_spellDef.CharacterEffectSound, "_spellAsset.Def.CharacterEffectSound");

    protected abstract void ShowRunningVfx();

    protected abstract void ShowStopVfx();

    /// <summary>Plays an effect at the instance's position, sized to its area.</summary>
    protected VfxHandle PlayAreaEffect(VfxRefDef reference, bool turnToDirection, VfxPlayArgs? args = null)
    {
        // The default handle stands for no effect, so callers needn't check for an unset reference
        // or an empty pool.
        if (BorrowEffect(reference) is not { } effect)
            return default;
        // Size, direction and arguments are set before Play, so the effect starts with them.
        effect.SetDiameter(CatchArea.GetDiameter());
        if (turnToDirection)
            effect.SetDirection(Direction);
        effect.SetArgs(args);
        effect.Play(Position + SceneOffset);
        return new VfxHandle(effect);
    }

    /// <summary>
    /// Reached from both Begin and UnpackDespawn, so the flag keeps the effect and the hit sound to
    /// one showing.
    /// </summary>
    private void ShowStart()
    {
        if (_shownRunningVfx)
            return;
        _shownRunningVfx = true;
        ShowRunningVfx();
        PostSound(_spellDef.HitSound, "_spellAsset.Def.HitSound");
    }

    private void ShowEnd()
    {
        // Stands before the flag check, so a running effect is told to run out on each call, while
        // the stop effect shows once.
        StopRunningVfx(false);
        if (_shownStopVfx)
            return;
        _shownStopVfx = true;
        ShowStopVfx();
    }

    private void PlayCharacterVfx(RootVfx effect, CharacterGo? character, Vec2 pos)
    {
        // A quad effect is stretched from a random point in the start area to the given position.
        // It isn't attached to the character, even if there is one.
        if (_spellDef.CharacterEffectStartArea is { } startArea && effect.GetFirstComponentInChildrenCached<QuadVfx>() is { } quad)
        {
            effect.Play();
            quad.SetEnds(startArea.Convert().GetRandomPositionInArea(pos + _spellDef.CharacterEffectStartOffset, Direction), pos);
        }
        // One unit lower sorts the effect in front of a character at that position.
        else if (character is not null && character.IsActiveAndNotDead())
        {
            // Parented to the character, the effect moves along with it, and its position is
            // relative, so pos plays no part here.
            effect.SetDiameter(character.SizeComponent.GetCharacterAreaDiameter());
            effect.Transform.SetParent(character.Transform, false);
            effect.Play(Vec2.Down);
        }
        else
        {
            // Without a living character the effect stays in the scene at the given position.
            effect.Transform.SetParent(ClientLevelScene?.EffectParent, false);
            effect.Play(pos + Vec2.Down);
        }
    }

    /// <summary>
    /// An unset sound or a missing audio handler is passed over silently.
    /// </summary>
    private void PostSound(SoundDef sound, string defName)
    {
        if (sound.IsSet)
            AudioEventHandler.Instance?.PostAudioEvent(sound, defName, Object);
    }
}
