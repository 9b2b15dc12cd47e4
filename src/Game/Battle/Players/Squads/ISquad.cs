/// <summary>Characters that act together: a player's heroes, or a group of enemies.</summary>
public interface ISquad
{
    /// <summary>The target that every member should attack, if any.</summary>
    CharacterGo? AttackOrderTarget { get; }
    IEnumerable<CharacterGo> Members { get; }
    int NumMembers { get; }
    int NumberAlive { get; }
    Vec2 SquadCenterPosition { get; }

    /// <summary>Null where each member sees only for itself.</summary>
    TargetSharingComponent? TargetSharing { get; }

    void SetAttackOrderTarget(CharacterGo? target, int interactionId);

    void TriggerSpecialAbilityCooldown(CharacterGo? target);

    bool IsSpecialAbilityCooldownReady(CharacterGo? target);

    /// <summary>Finds a position for the character no further than the given distance from its comrades.</summary>
    bool CalcPositionRelativeToSquad(CharacterGo character, float maxOffset, ref Vec2 formationPos);
}
