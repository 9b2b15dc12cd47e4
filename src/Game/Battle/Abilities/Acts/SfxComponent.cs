/// <summary>The sounds that belong to the moments of an act.</summary>
public sealed class SfxComponent(CharacterGo character, ActBase actBase) : TriggeredActComponentBase(character, actBase)
{
    public override void Run(TriggeredActComponentDef trigger)
    {
        base.Run(trigger);
        if (!_character.IsClient || trigger.Sfx?.SoundsToPlay is not { } sounds)
            return;
        foreach (var sound in sounds)
            AudioEventHandler.Instance?.PostAudioEvent(sound, nameof(SfxComponentDef), _character.Object);
    }
}
