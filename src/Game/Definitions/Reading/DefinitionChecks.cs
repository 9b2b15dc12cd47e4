/// <summary>Looks through a definition for what the battle could not play, and collects the errors.</summary>
internal sealed partial class DefinitionChecks(string source)
{
    /// <summary>
    /// Errors gather here, both from the walk and from callers of Fault, until Run throws them
    /// together. Nothing empties the list, so each definition needs its own instance.
    /// </summary>
    private readonly List<string> _errors = [];

    /// <summary>The character to which the abilities belong, where that is known.</summary>
    public CharacterDef? Owner { get; init; }

    public bool IsPlayersCard { get; init; }

    /// <summary>Throws when there are errors. Returns the names of all effects that the definition uses.</summary>
    public string[] Run(string path, object definition)
    {
        var everything = DefinitionWalk.Everything(path, definition);
        // Checks the whole definition before throwing, so that one run reports the errors of many
        // places.
        foreach (var (place, value) in everything)
            Check(place, value);
        if (_errors.Count > 0)
            throw new FormatException(string.Join('\n', _errors));
        // Reached only without errors. A name used in several places is returned once.
        return [.. everything.Select(entry => entry.Value).OfType<VfxRefDef>().Where(vfx => vfx.IsSet).Select(vfx => vfx.Path!).Distinct()];
    }

    /// <summary>
    /// Can also be called before Run: the reader does so for a missing id, which then appears in
    /// the same exception.
    /// </summary>
    public void Fault(string path, string text) => _errors.Add($"{source}: {path} {text}");

    private void Check(string path, object value)
    {
        // The first matching case wins, so each value gets one check at most. A path point with 3
        // coordinates and 1 scale value reports only the coordinates. Types without a case pass
        // unchecked, but the walk still brings their inner values here.
        switch (value)
        {
            case CharacterDef character:
                CheckCharacter(path, character);
                break;
            case AbilityDef ability when !ability.GetAllSpecializations().Any():
                Fault(path, "is of no kind of ability");
                break;
            case AbilityKindDef kind:
                CheckKind(path, kind);
                break;
            case IModdableDef.IModDef mod:
                CheckMod(path, mod);
                break;
            case SpellDef spell:
                CheckSpell(path, spell);
                break;
            case ISpellDefSpecialisation magic:
                CheckMagic(path, magic);
                break;
            case PassiveDef passive:
                CheckPassive(path, passive);
                break;
            case ProjectileDef projectile:
                MustBePositive(path, nameof(projectile.Speed), projectile.Speed);
                break;
            case AnimationDef animation:
                MustBePositive(path, nameof(animation.Fps), animation.Fps);
                break;
            case RandomPowerTriggerDef { AimedPowerDef: null }:
                Fault(path + ".AimedPowerDef", "is missing");
                break;
            case PathPointDef { Coordinate.Length: not 2 }:
                Fault(path + ".Coordinate", "must hold x and y");
                break;
            case PathPointDef { CanScale.Length: not 2 }:
                Fault(path + ".CanScale", "must hold a value for x and one for y");
                break;
        }
    }

    private void MustBePositive(string path, string field, float value)
    {
        // Written as a negation so that NaN is refused too; "value <= 0" would let it through.
        if (!(value > 0))
            Fault($"{path}.{field}", "must be above 0");
    }

    private void MustHaveEntry(string path, int index, ProjectileDef[]? projectiles)
    {
        // A missing list counts as empty, so every index into it is an error. With 2 projectiles,
        // 0 and 1 pass, while 2 and -1 are refused.
        var count = projectiles?.Length ?? 0;
        if (index < 0 || index >= count)
            Fault(path, $"is {index}, but there are {count} projectiles");
    }
}
