/*
 * Carries a bot's decision from the picker to whoever carries it out. The two factory methods fill
 * in only what their kind of action needs: a special has a hero and an aim result, a spell has an
 * index and a position. Time may pass before use, so IsValid and GetTargetPosition look at the
 * target's present condition.
 */
namespace Bots;

/// <summary>One use of a hero's special ability or one spell cast, with its target.</summary>
public readonly struct BotAction(
    BotAction.ActionType action,
    Vec2 targetPosition,
    CharacterGo? targetCharacter,
    AimResult aimResult,
    SyncedObjectId hero,
    int spellIndex
)
{
    public enum ActionType
    {
        None = 0,
        HeroSpecialAbility = 1,
        CastSpell = 2,
    }

    /// <summary>
    /// The default value has Action 0, so IsNone holds for it and IsValid does not.
    /// </summary>
    public static readonly BotAction None = default;

    public readonly ActionType Action = action;
    public readonly Vec2 TargetPosition = targetPosition;

    /// <summary>While it lives, its position counts instead of <see cref="TargetPosition"/>.</summary>
    public readonly CharacterGo? TargetCharacter = targetCharacter;
    public readonly AimResult AimResult = aimResult;
    public readonly SyncedObjectId Hero = hero;
    public readonly int SpellIndex = spellIndex;

    private bool TargetLives => Exists(TargetCharacter) && TargetCharacter.IsActiveAndNotDead();

    /// <summary>
    /// An unusable aim collapses into None here, so callers need not check the aim first.
    /// </summary>
    public static BotAction HeroSpecialAbility(CharacterGo hero, AimResult aim) =>
        aim.IsNone() || !aim.IsValid()
            ? None
            : new(ActionType.HeroSpecialAbility, aim.Position, aim.Character, aim, hero.SyncedObjectId, 0);

    /// <summary>
    /// The aim result is deliberately none and the hero id default; validity of a spell therefore
    /// rests on its target character alone.
    /// </summary>
    public static BotAction Spell(int spellIndex, Vec2 targetPos, CharacterGo? target) =>
        new(ActionType.CastSpell, targetPos, target, AimResult.NoneResults, default, spellIndex);

    public bool IsNone() => Action == ActionType.None;

    public bool IsValid() =>
        Action switch
        {
            ActionType.CastSpell => TargetCharacter is null || TargetLives,
            ActionType.HeroSpecialAbility => !AimResult.IsNone() && AimResult.IsValid(),
            _ => false,
        };

    /// <summary>
    /// Follows a moving target while it lives, then falls back to the position stored when the
    /// action was made.
    /// </summary>
    public Vec2 GetTargetPosition() => TargetLives ? TargetCharacter!.Position : TargetPosition;

    public string LogString(PlayerGo player)
    {
        var target = TargetCharacter is { } c ? $"{c.TypeId}({c.SyncedObjectId})" : $"({TargetPosition.x}, {TargetPosition.y})";
        return Action switch
        {
            ActionType.HeroSpecialAbility =>
                $"{player.FindSyncedObjectWithId<CharacterGo>(Hero)?.TypeId}({Hero})'s special targeted at {target}",
            ActionType.CastSpell => $"Spell {player.GetAssignedSpell(SpellIndex)?.Def.Id} targeted at {target}",
            _ => "Invalid BotAction",
        };
    }
}
