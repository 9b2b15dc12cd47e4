/*
 * Splits a name into known words, from left to right and taking the longest match at each place.
 * The constructor does all the work; afterwards Has and Found only read the result. Words are
 * matched whole, so a word tested through Has must be in the list to be found.
 */
using System.Collections.Frozen;

namespace Brightoak.Art;

/// <summary>
/// The known words in a name. Case, underscores and spaces don't count, because the same thing is written GOBLIN_KNIGHT,
/// GoblinKnight and goblinknight.
/// </summary>
internal sealed class Words
{
    private static readonly string[] s_known =
    [
        .. """
            acid air alchemist alpha ancestral animated aoe archer armor armored arrow aura axe ballista bandit barrel base bat beast beetle
            beholder big buffstone cc clone df dfspawnstone man morrowen olde one permanent prop temporary three tutorial two black blasted blue bomb boss brute caster castle champion chicken cow crab crazed critter crook cultist dark debuff
            defense defensive dmg door dread drummer earth egg elemental elf enhanced evolved exploding fey fire frost frozen ghost giant gnome
            goblin gold golden golem green guy hammer harvester healer healondeath heart hulk ice jumper knight large leech lich light lightning
            magic mage mega medium melee minion moonlight myconid normal pillar piercingbolt pirate plant portal prince psion puller purple pusher race
            ranged rat red resurrected restless rider riftspawner rocks sac santa scaled scatter sceletor shade shadeling shaman shield shooter
            siege skeleton skirmisher slime slowing small snow spawn spawner spawnondeath spear spider spirit spitter stone stunner summon
            summoned summoner support tank teleporter tentacle thrower totem tough tower transform trap treant tree troll undead valkyrie wargolem
            warg warrior water witch wizard wolf zombie
            """.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries),
        .. Heroes.Names,
    ];

    /// <summary>
    /// Static fields are set in the order they are written, so this and s_longest must stay below
    /// s_known.
    /// </summary>
    private static readonly FrozenSet<string> s_lookup = s_known.ToFrozenSet();
    private static readonly int s_longest = s_known.Max(w => w.Length);
    private readonly HashSet<string> _found = [];

    public Words(string name)
    {
        // Drops everything but ASCII letters and digits, accented letters included.
        Flat = string.Concat(name.Where(char.IsAsciiLetterOrDigit)).ToLowerInvariant();
        for (var at = 0; at < Flat.Length; )
        {
            var length = Math.Min(s_longest, Flat.Length - at);
            // Shortens the piece until it is a known word: "armoredknight" gives "armored", not
            // "armor", and then "knight". Letters once taken are not tried again.
            while (length > 1 && !s_lookup.Contains(Flat.Substring(at, length)))
            {
                length--;
            }

            if (length > 1)
            {
                _found.Add(Flat.Substring(at, length));
            }

            // A length of 1 means no word starts here. Stepping over that character keeps the loop
            // moving through unknown text.
            at += length;
        }
    }

    /// <summary>The name reduced to lower-case letters and digits.</summary>
    public string Flat { get; }

    public IReadOnlyCollection<string> Found => _found;

    public bool Has(params ReadOnlySpan<string> words)
    {
        foreach (var word in words)
        {
            if (_found.Contains(word))
            {
                return true;
            }
        }

        return false;
    }
}
