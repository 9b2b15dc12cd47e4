using CharacterAssets;
using Proto;

/// <summary>The base of battle tests: define what the test needs beyond <see cref="TestCharacters"/>, then call <see cref="Start"/>.</summary>
public abstract class BattleTest : GameTest
{
    private readonly Dictionary<CharacterTypeId, CharacterAsset> _characters = TestCharacters
        .Standard()
        .ToDictionary(static asset => asset.typeId);
    private readonly List<NewSpellAsset> _spells = [];
    private PassivesDef _passives = new();

    /// <summary>The battle that was started last.</summary>
    protected TestBattle Battle { get; private set; } = null!;

    /// <summary>Adds or replaces a character; see <see cref="TestCharacters.Define"/>.</summary>
    protected CharacterDef Define(CharacterTypeId type, string members = "") =>
        (_characters[type] = TestCharacters.Define(type, members)).Def;

    /// <summary>Adds a spell from the JSON members of its definition.</summary>
    protected SpellDef DefineSpell(SpellTypeId id, string members)
    {
        _spells.Add(DefinitionReader.ReadSpell($$"""{ "Def": { "Id": "{{id}}", {{members}} } }""", $"the test's {id}"));
        return _spells[^1].Def;
    }

    /// <summary>Sets the passives from their JSON objects, separated by commas.</summary>
    protected void DefinePassives(string passives) =>
        _passives = DefinitionReader.ReadPassives($$"""{ "Passives": [{{passives}}] }""", "the test's passives");

    /// <summary>Ends the previous battle and starts another. A catalogue that is already installed stays.</summary>
    protected TestBattle Start(BattleSetup? setup = null)
    {
        Battle?.Dispose();
        if (NewCharacterAssets.Instance is null)
            TestCharacters.Install(_characters.Values, _spells, _passives);
        return Battle = new TestBattle(setup ?? new BattleSetup());
    }
}
