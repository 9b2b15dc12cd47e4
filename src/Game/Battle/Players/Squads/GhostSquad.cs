/// <summary>Ghosts that haunt one victim together. The last one to die frees it.</summary>
public sealed class GhostSquad() : EnemySquad(useSpecialAbilityCooldown: false)
{
    public override void ClearAttackOrderTarget()
    {
        AttackOrderTarget?.RemoveCurse(this);
        SquadLeader = null;
        base.ClearAttackOrderTarget();
    }
}
