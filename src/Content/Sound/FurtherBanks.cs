using System.Text.RegularExpressions;

namespace Brightoak.Content.Sound;

/// <summary>
/// Spells, bosses and stories bring their sounds in banks of their own, which follow from the names that the game uses. Another one lists the
/// ambiences, which aren't loaded together, so that they can be made in advance.
/// </summary>
internal static partial class FurtherBanks
{
    /// <summary>The number of different sounds for each story and spell.</summary>
    private const int Takes = 3;

    public static void AddTo(SoundProject project)
    {
        var banks = project.Banks;
        var played = project.Events.Values.SelectMany(static e => e.Sounds.Concat(e.Choices.Values.SelectMany(static c => c)));
        banks.TryAdd("Ambiences", [.. played.Where(static s => s.StartsWith("Ambience/")).Distinct()]);
        var found = new SortedDictionary<string, SortedSet<string>>(StringComparer.Ordinal);
        foreach (var text in Definitions())
        {
            foreach (Match match in EventNames().Matches(text))
            {
                var bank = BankOf(match.Value);
                if (!found.TryGetValue(bank, out var sounds))
                    found[bank] = sounds = new SortedSet<string>(StringComparer.Ordinal);
                if (match.Value.StartsWith("play_spell_"))
                    sounds.UnionWith(InTakes(match.Value));
                else
                    sounds.Add("Sounds/" + match.Value);
            }
        }
        foreach (var (bank, sounds) in found)
            banks.TryAdd(bank, [.. sounds]);
        foreach (var story in Enum.GetValues<Proto.StoryId>().Skip(1))
            banks.TryAdd("sb_story_" + story, [.. InTakes("play_story_" + story)]);
    }

    private static IEnumerable<string> InTakes(string eventName) => Enumerable.Range(1, Takes).Select(take => $"Sounds/{eventName}~{take}");

    private static string BankOf(string eventName) =>
        GlobalAudioHandler.GetSoundbankName(eventName)
        ?? "sb_boss_" + eventName["play_char_boss_".Length..].Split('_')[0].ToLowerInvariant();

    private static IEnumerable<string> Definitions()
    {
        var assembly = typeof(FurtherBanks).Assembly;
        foreach (var name in assembly.GetManifestResourceNames())
        {
            if (!name.StartsWith("Characters/") && !name.StartsWith("Spells/"))
                continue;
            using var reader = new StreamReader(assembly.GetManifestResourceStream(name)!);
            yield return reader.ReadToEnd();
        }
    }

    [GeneratedRegex(@"\bplay_(spell|char_boss)_\w+")]
    private static partial Regex EventNames();
}
