/*
 * Checks that the ids of spells, spell forms and characters named in definitions exist among those
 * loaded. The constructor indexes characters and spells by id; FindBroken then walks each
 * character, spell and passive and looks up every reference it meets. Only characters are passed
 * on as casters, because an arrow spell takes its projectile from whoever casts it. The result is
 * a list of messages with paths, empty when all references hold.
 */
using CharacterAssets;
using Proto;

/// <summary>Finds names in definitions that lead nowhere. That takes all definitions together.</summary>
public sealed class DefinitionReferences(
    IReadOnlyCollection<CharacterAsset> characters,
    IReadOnlyCollection<NewSpellAsset> spells,
    PassivesDef passives
)
{
    private readonly HashSet<CharacterTypeId> _characters = [.. characters.Select(asset => asset.typeId)];
    /// <summary>
    /// Ids must be unique: ToDictionary throws on a duplicate.
    /// </summary>
    private readonly Dictionary<SpellTypeId, SpellDef> _spells = spells.ToDictionary(asset => asset.Def.Id, asset => asset.Def);

    public IEnumerable<string> FindBroken() =>
        [
            .. characters.SelectMany(asset => FindBroken(asset.typeId.ToString(), asset.Def, asset.Def)),
            .. spells.SelectMany(asset => FindBroken(asset.Def.Id.ToString(), asset.Def, null)),
            .. passives.Passives.SelectMany(passive => FindBroken(passive.Id.ToString(), passive, null)),
        ];

    private IEnumerable<string> FindBroken(string path, object definition, CharacterDef? caster)
    {
        foreach (var (place, value) in DefinitionWalk.Everything(path, definition))
        {
            // Powers and SummonDef may leave their id at 0, which means no reference. The other
            // two kinds of character reference are looked up even at 0, and text that is no
            // character id becomes 0 as well.
            var error = value switch
            {
                PowerDef { SpellId: not 0 } power => FindBroken(power, caster),
                SummonDef { CharacterId: not 0 } summon => FindBroken(summon.CharacterId),
                EvolveDef evolve => FindBroken(evolve.CharacterId),
                SummonMagicDef summon => FindBroken(Enum.TryParse<CharacterTypeId>(summon.CharacterId, out var id) ? id : 0),
                PathMagicDef { AttachedMagicIds: { } ids } when ids.Any(id => id != 0 && !_spells.ContainsKey(id)) =>
                    "carries an unknown spell",
                _ => null,
            };
            if (error is not null)
                yield return $"{place} {error}";
        }
    }

    private string? FindBroken(CharacterTypeId id) => _characters.Contains(id) ? null : $"calls an unknown character: {id}";

    private string? FindBroken(PowerDef power, CharacterDef? caster)
    {
        // The spell must be found first, since its forms and its arrow are read from it below.
        if (!_spells.TryGetValue(power.SpellId, out var spell))
            return $"casts an unknown spell: {power.SpellId}";
        foreach (var mod in power.SpellModIds ?? [])
        {
            if (spell.GetSpellMod(mod) is null)
                return $"asks for an unknown form of {power.SpellId}: \"{mod}\"";
        }
        // Without a caster there is no projectile list to compare with. A character with 1
        // projectile fails for an arrow with index 1, as does one without a list.
        return caster is not null && spell.Arrow is { } arrow && arrow.projectileIdx >= (caster.Projectiles?.Length ?? 0)
            ? $"casts {power.SpellId}, for which the character lacks projectile {arrow.projectileIdx}"
            : null;
    }
}
