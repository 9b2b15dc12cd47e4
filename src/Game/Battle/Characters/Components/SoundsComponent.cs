/// <summary>A character's sounds when it wakes, is hurt and dies. Clients only.</summary>
public sealed class SoundsComponent(CharacterGo character) : CharacterComponentBase(character)
{
    private bool _playedAwakeSound;

    public void OnCharacterCombatStanceSet(bool inCombat, int counter)
    {
        if (counter != 1 || !inCombat || _playedAwakeSound || _character.Def is not { } def)
            return;
        var sound = def.GetAwakeSound(_character.GetCurVariation());
        if (sound.Path == "Unused")
            sound = new SoundDef(AudioEventPaths.GenericAwake);
        AudioEventHandler.Instance?.PostAudioEvent(sound, nameof(CharacterDef.AwakeSound), _character.Object);
        _playedAwakeSound = true;
    }

    /// <summary>A revived character plays its wake sound again.</summary>
    public void OnCharacterDie()
    {
        _playedAwakeSound = false;
        if (_character.Def is { } def)
            Play(def, def.GetDeathSound(_character.GetCurVariation()), nameof(CharacterDef.DeathSound), "death");
    }

    public void OnCharacterTakeDamage()
    {
        if (_character.Def is not { } def)
            return;
        Play(def, def.GetTakeDamageSound(_character.GetCurVariation()), nameof(CharacterDef.TakeDamageSound), "hit");
    }

    public void OnCharacterTakeCriticalHit() =>
        AudioEventHandler.Instance?.PostAudioEvent(new SoundDef(AudioEventPaths.CriticalHit), "", _character.Object);

    private void Play(CharacterDef def, SoundDef own, string defName, string soundType)
    {
        if (AudioEventHandler.Instance is not { } sounds)
            return;
        sounds.PostAudioEvent(own, defName, _character.Object);
        sounds.PlayGenericCharacterSound(own, soundType, def.Size, _character.UiOwnerType, _character.Object);
    }
}
