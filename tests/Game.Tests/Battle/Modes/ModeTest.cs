/*
 * Gives the tests of game modes passive characters, builders for configs and map entities, and a
 * way to kill characters and let the mode react. The constructor defines the characters before a
 * derived test starts its battle, and the lookups read the server's registry afresh on each use.
 */
using LevelData;
using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

/// <summary>The base of the modes' tests. Nobody fights by itself, so that the tests decide who is hurt when.</summary>
public abstract class ModeTest : BattleTest
{
    protected ModeTest()
    {
        // The health of 1000 is what the derived tests calculate with; a hit of 5000 is meant to
        // exceed it.
        const string Idle = """ "Health": 1000, "WalkSpeed": 0, "RunSpeed": 0, "RegularAttack": null """;
        Define(TestCharacters.Hero, Idle);
        Define(TestCharacters.Dummy, Idle);
    }

    protected GameRegistry Registry => Battle.Server.Registry;
    protected List<CharacterGo> LivingEnemies =>
        Registry.AllCharacters.FindAll(static c => Exists(c) && c.IsServerControlled && !c.IsDead());

    protected static GameplayConfig ConfigOf(GameModeType mode) => new() { Mode = mode, DifficultyOfLevel = 1 };

    protected static Entity Place(
        string name,
        float x,
        float y,
        AiCrew crew = AiCrew.DefaultEnemyCrew,
        string tags = "",
        CharacterTypeId type = TestCharacters.Dummy
    ) =>
        new()
        {
            name = name,
            type = $"{type}",
            x = x,
            y = y,
            level = 1,
            crew = crew,
            tags = tags,
            mode = AiMode.Guard,
        };

    protected CharacterGo Named(string name) => Registry.GetFirstCharacterWithInstanceName(name)!;

    protected void Kill(params IEnumerable<CharacterGo> characters)
    {
        // The list is copied first because callers pass lazy queries over the live registry, which
        // a death could change while it is being walked.
        foreach (var character in characters.ToList())
            character.DieOnServer(null, CombatMaths.TeamId.None, "test", true);
        Battle.Step(2);
    }
}
