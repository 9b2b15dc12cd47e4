/*
 * Gives tests a common origin and shortcuts for spawning and hitting characters. Foe and Ally take
 * offsets from Middle and differ in the crew they spawn with. Hit resolves a power at once on the
 * server's Combat, and Afflict builds on it. The battle has to be started before these helpers are
 * used, as they work on Battle.
 */
using LevelData;
using Proto;

/// <summary>Places characters around the middle of the open map, out of sight of the player's hero, and hits them by hand.</summary>
public abstract class SkirmishTest : BattleTest
{
    protected static readonly Vec2 Middle = new(600, 2000);

    protected Combat Combat => Battle.Server.Combat;

    /// <summary>Blocks the cells whose centres lie in the rectangle.</summary>
    public static void AddWall(Map map, Rect wall)
    {
        // The collision map is stored row by row: in one 4 cells wide, cell 5 is column 1 of row
        // 1. Cells that were blocked before stay blocked.
        var width = map.tileSize.x * Map.CollisionScale;
        for (var cell = 0; cell < map.collisionMap.Length; cell++)
            map.collisionMap[cell] |= wall.Contains(LevelGo.FromPathFinderTile(new Vec2i(cell % width, cell / width)));
    }

    protected static void AssertNear(Vec2 expected, Vec2 actual, float tolerance = 0.1f) =>
        Assert.True(Vec2.Distance(expected, actual) <= tolerance, $"Expected {expected}, but was {actual}");

    protected CharacterGo Foe(float x, float y, CharacterTypeId type = TestCharacters.Dummy, AiMode mode = AiMode.Coma) =>
        Battle.Spawn(type, Middle.x + x, Middle.y + y, mode);

    protected CharacterGo Ally(float x, float y, CharacterTypeId type = TestCharacters.Dummy, AiMode mode = AiMode.Coma) =>
        Battle.Spawn(type, Middle.x + x, Middle.y + y, mode, AiCrew.PlayerCrew1);

    /// <summary>
    /// The blow resolves at level 1 and has no booking behind it, hence the invalid ticket.
    /// </summary>
    protected void Hit(CharacterGo? attacker, CharacterGo target, PowerDef power, Combat.PowerTags tags = Combat.PowerTags.None) =>
        Combat.ResolvePower(attacker, 1, target, AimResult.Create(target, CatchArea.None), power, Combat.INVALID_TICKET, tags);

    /// <summary>
    /// The power carries no damage, so the target's health stays out of it.
    /// </summary>
    protected void Afflict(CharacterGo? attacker, CharacterGo target, CombatMaths.SideEffectId sideEffect) =>
        Hit(attacker, target, new PowerDef { SideEffectId = sideEffect, SideEffectTimer = 60 });
}
