namespace Brightoak.Content.Sound;

/// <summary>
/// Makes the sound of any event from the words in its name. A name may end in "~" and a number: these are the same sound
/// made again, so that steps and blows don't repeat themselves.
/// </summary>
internal static class EventSounds
{
    private const string SpellPrefix = "play_spell_",
        CharacterPrefix = "play_char_",
        AbilityPrefix = "play_ability_";

    public static SoundData Make(string address)
    {
        var name = address.Split('~')[0];
        var words = new EffectWords(name);
        var sound = new Foley(address);
        var decibels =
            name.StartsWith(SpellPrefix, StringComparison.Ordinal) ? SpellSounds.Make(sound, name[SpellPrefix.Length..], words)
            : name.StartsWith(CharacterPrefix, StringComparison.Ordinal)
                ? CharacterSounds.Make(sound, name[CharacterPrefix.Length..], words)
            : name.StartsWith(AbilityPrefix, StringComparison.Ordinal) ? AbilitySounds.Make(sound, name[AbilityPrefix.Length..], words)
            : UiSounds.Make(sound, words);
        return sound.Finish(decibels);
    }
}
