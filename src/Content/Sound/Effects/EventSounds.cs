namespace Brightoak.Content.Sound;

/// <summary>
/// Synthesises any event's sound from the words in its name. A suffix of "~" and a number selects a variation, so that steps and hits
/// don't sound repetitive.
/// </summary>
internal static class EventSounds
{
    private const string SpellPrefix = "play_spell_",
        CharacterPrefix = "play_char_",
        AbilityPrefix = "play_ability_",
        StoryPrefix = "play_story_";

    public static SoundData Make(string address)
    {
        var name = address.Split('~')[0];
        var words = new EffectWords(address);
        var sound = new Foley(address);
        var decibels =
            name.StartsWith(SpellPrefix, StringComparison.Ordinal) ? SpellSounds.Make(sound, name[SpellPrefix.Length..], words)
            : name.StartsWith(CharacterPrefix, StringComparison.Ordinal)
                ? CharacterSounds.Make(sound, name[CharacterPrefix.Length..], words)
            : name.StartsWith(AbilityPrefix, StringComparison.Ordinal) ? AbilitySounds.Make(sound, name[AbilityPrefix.Length..], words)
            : name.StartsWith(StoryPrefix, StringComparison.Ordinal) ? NarratorSounds.Make(sound, name[StoryPrefix.Length..])
            : UiSounds.Make(sound, words);
        return sound.Finish(decibels);
    }
}
