/*
 * Reports definitions, effects, families, icons, frames and sounds that no player comes across.
 * The constructor does the marking: it starts from gear, heroes, cards and the characters on maps,
 * and Follow and Meet call each other to go through whatever these cast or summon. Names that were
 * reached gather in _followed, and other things in _met. Run then subtracts both, and the
 * exceptions in s_leftOut, from everything that the rules offer, so a new source of content must
 * be marked in the constructor or its things are reported.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using Brightoak.Art;
using Brightoak.Content.Configuration;
using Brightoak.Content.Maps;
using Brightoak.Content.Sound;
using Proto;
using static CombatMaths;

namespace Brightoak.Content.Validation;

/// <summary>
/// Finds what the rules offer and no player meets. It follows the definitions from the heroes, cards, gear and maps to everything
/// that they call or cast.
/// </summary>
internal sealed class RuleReach
{
    /// <summary>What stays unmet on purpose, and why.</summary>
    private static readonly (string Reason, object[] Things)[] s_leftOut =
    [
        ("plain bands, which nobody could tell apart", [.. Frames().Where(frame => !MenuArt.HasFrame($"{frame}"))]),
        (
            "heroes whom nobody can own, and costumes that a portrait doesn't show",
            [.. Icons().Where(icon => !MenuArt.HasSitter($"{icon}"))]
        ),
        (
            "families of which no creature is drawn",
            [
                CharacterTrait.Blasted,
                CharacterTrait.Crabs,
                CharacterTrait.Critters,
                CharacterTrait.Cultists,
                CharacterTrait.Darkfey,
                CharacterTrait.Rats,
            ]
        ),
        (
            "takes a hero's power away for good, and no hero has a slot left for such a skill",
            [PassiveDef.EffectType.OverrideSpecialAbility]
        ),
    ];

    /// <summary>
    /// Characters and spells share this dictionary under their id names. Add throws on a repeated
    /// key, so a character and a spell can't have the same name, even in different case.
    /// </summary>
    private readonly Dictionary<string, object> _definitions = new(StringComparer.OrdinalIgnoreCase);
    /// <summary>
    /// Holds each name that Follow was asked for, including names without a definition.
    /// </summary>
    private readonly HashSet<string> _followed = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Enum values, names of sounds, and the types of magic.</summary>
    private readonly HashSet<object> _met = [];

    public RuleReach(WorldSnapshot world, List<FieldValue> values)
    {
        foreach (var asset in DefinitionFiles.ReadCharacters())
            _definitions.Add($"{asset.typeId}", asset.Def);
        foreach (var asset in DefinitionFiles.ReadSpells())
            _definitions.Add($"{asset.Def.Id}", asset.Def);

        // Gear is met as a whole and has no entry in _definitions; whether a kind can be obtained
        // is checked by ReachCheck.
        Meet(DefinitionFiles.ReadGear());
        // Several passives may share an id, and a hero who has the id meets all of them. An id
        // without passives gives an empty group.
        var passives = DefinitionFiles.ReadPassives().Passives.ToLookup(passive => passive.Id);
        foreach (var hero in world.Config.Heroes.Heroes_)
        {
            Follow($"{hero.Id}");
            // Each hero brings a portrait along.
            if (Enum.TryParse<PlayerIconId>($"{hero.Id}", out var icon))
                _met.Add(icon);
            foreach (var passive in hero.Passives.SelectMany(id => passives[id]))
                Meet(passive);
        }
        foreach (
            var name in world
                .Config.Spells.Spells_.Select(spell => $"{spell.TypeId}")
                .Concat(world.Files.Maps.SelectMany(ContentIndex.CharactersOn))
        )
            Follow(name);

        // Icons and frames count as met when they stand anywhere in the configuration's values,
        // whatever message holds them.
        _met.UnionWith(values.Select(value => value.Value).Where(value => value is PlayerIconId or PlayerIconFrameId));
        _met.UnionWith(ShopTable.PedlarGoods);
        MeetSounds(world);
    }

    /// <summary>
    /// Combined flags and zero are left out of the side effects and conditions, since just single
    /// bits have one meaning to look for: 4 is asked for, 6 is not. Kinds of magic are the types of
    /// SpellDef's public fields, so a new kind of field is checked without a change here.
    /// </summary>
    public IEnumerable<Problem> Run() =>
        [
            .. _definitions.Keys.Except(_followed).Select(name => new Problem("definitions", $"no player meets {name}")),
            .. Unmet("side effects", Enum.GetValues<SideEffectId>().Where(id => BitOperations.IsPow2((uint)id))),
            .. Unmet(
                "magics",
                typeof(SpellDef).GetFields().Select(field => field.FieldType).Where(typeof(ISpellDefSpecialisation).IsAssignableFrom)
            ),
            .. Unmet("passives' conditions", Enum.GetValues<PassiveDef.EnableType>().Where(id => BitOperations.IsPow2((int)id))),
            .. Unmet("passives' triggers", Enum.GetValues<PassiveDef.TriggerType>()),
            .. Unmet("passives' effects", Enum.GetValues<PassiveDef.EffectType>()),
            .. Unmet("families", Enum.GetValues<CharacterTrait>()),
            .. Unmet("icons", Enum.GetValues<PlayerIconId>()),
            .. Unmet("frames", Enum.GetValues<PlayerIconFrameId>()),
            .. Unmet("songs and ambiences", SoundsOfPlaces().Select(choice => choice.Sound)),
        ];

    private static IEnumerable<object> Frames() => Enum.GetValues<PlayerIconFrameId>().Cast<object>();

    /// <summary>
    /// Portraits named after a hero of the roster are left out, so s_leftOut can't excuse them: if
    /// such a hero is not in the configuration, the unmet portrait is still reported.
    /// </summary>
    private static IEnumerable<object> Icons() =>
        Enum.GetValues<PlayerIconId>().Where(icon => Roster.Heroes.All(hero => $"{hero.Id}" != $"{icon}")).Cast<object>();

    /// <summary>
    /// An enum's zero value is never reported. Convert.ToInt32 also gives 0 for the null that types
    /// and strings become in the cast, so the second half of that condition keeps them in. Distinct
    /// matters for sounds, as several names may play the same one.
    /// </summary>
    private IEnumerable<Problem> Unmet<T>(string path, IEnumerable<T> offered) =>
        from thing in offered.Distinct()
        where Convert.ToInt32(thing as Enum) != 0 || thing is not Enum
        where !_met.Contains(thing) && !s_leftOut.Any(entry => entry.Things.Contains(thing))
        select new Problem(path, $"no player meets {(thing as Type)?.Name ?? thing.ToString()}");

    /// <summary>What is played for each name that a map, a story or the menu may ask for.</summary>
    private static IEnumerable<(string Name, string Sound)> SoundsOfPlaces() =>
        from place in (string[])["play_mus_song", "play_amb_game"]
        from choice in SoundCatalogue.ReadProject().Events[place].Choices
        where !choice.Key.EndsWith(":st_leveltype_boss")
        from sound in choice.Value
        select (choice.Key, sound);

    private void MeetSounds(WorldSnapshot world)
    {
        var maps = world.Files.Maps.Select(LevelMaps.Text);
        var stories = world.Config.StorySequences.Select(story => story.MusicId);
        // Maps are searched as plain text, so a name counts wherever it stands in one. The menu's
        // two names are added by hand because no map or story has to mention them.
        var asked = string.Join(' ', [.. maps, .. stories, nameof(GlobalAudioHandler.Music.st_mus_meta), "st_env_meta"]);
        // The word boundaries keep a name from matching inside a longer one: "st_mus_a" is not
        // found in "st_mus_ab", but it is in "st_mus_a:tag".
        _met.UnionWith(SoundsOfPlaces().Where(choice => Regex.IsMatch(asked, $@"\b{choice.Name}\b")).Select(choice => choice.Sound));
    }

    private void Follow(string name)
    {
        // The name is added before its definition is walked, which ends cycles: if A summons B and
        // B summons A, the second call for A does nothing. A name without a definition is recorded
        // and leads no further.
        if (_followed.Add(name) && _definitions.TryGetValue(name, out var definition))
            Meet(definition);
    }

    /// <summary>
    /// Marks everything inside a definition and follows the names that it holds. The walk has to
    /// yield the definition itself too, or a passive handed in by the constructor would not have
    /// its own trigger and effect marked.
    /// </summary>
    private void Meet(object definition)
    {
        foreach (var (_, value) in DefinitionWalk.Everything("", definition))
        {
            switch (value)
            {
                case CharacterDef character:
                    // UnionWith needs a sequence of objects, and enum values have to be boxed for
                    // that. Boxed enums are equal only if type and value agree, so equal numbers
                    // from two enums don't mix in _met.
                    _met.UnionWith(character.Traits.Cast<object>());
                    break;
                case PassiveDef passive:
                    _met.UnionWith([passive.Trigger, passive.Effect]);
                    // EnableWhen may combine conditions: a value of 5 marks 1 and 4. HasFlag is
                    // also true for zero, which does no harm, as Run asks for single bits.
                    _met.UnionWith(Enum.GetValues<PassiveDef.EnableType>().Where(id => passive.EnableWhen.HasFlag(id)).Cast<object>());
                    break;
                case SideEffectDef sideEffect:
                    _met.Add(sideEffect.SideEffectId);
                    break;
                case PowerDef power:
                    _met.Add(power.SideEffectId);
                    // A power may lead to another spell, whose own powers and summons are then
                    // walked in the same way.
                    Follow($"{power.SpellId}");
                    break;
                case SummonDef summon:
                    Follow($"{summon.CharacterId}");
                    break;
                case EvolveDef evolve:
                    Follow($"{evolve.CharacterId}");
                    break;
                case SummonMagicDef summon:
                    // The first fitting case wins, so this magic and PathMagicDef don't reach the
                    // general case below and must add their type themselves.
                    _met.Add(typeof(SummonMagicDef));
                    Follow(summon.CharacterId);
                    break;
                case PathMagicDef path:
                    _met.Add(typeof(PathMagicDef));
                    foreach (var id in path.AttachedMagicIds ?? [])
                        Follow($"{id}");
                    break;
                // Must stay below the cases for particular kinds of magic, as it marks the type
                // but follows no names.
                case ISpellDefSpecialisation magic:
                    _met.Add(magic.GetType());
                    break;
            }
        }
    }
}
