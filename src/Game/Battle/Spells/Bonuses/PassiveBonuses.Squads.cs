/*
 * Gives squad passives their stat bonuses at the moment a squad is created. OnSquadCreated picks
 * the registered passives whose owner is in that squad, and GivePassiveStatBonuses works out one
 * bonus from the members' types and applies it to the squad or the owner. Passives must be
 * registered with AddBonus before the squad is created, or they are not found.
 */
using Proto;
using static PassiveDef;

// Stat bonuses that depend on who is in a squad. They bypass the gate.
public sealed partial class PassiveBonuses
{
    public static StatBonusDef GetSquadPassiveStatBonuses(
        PassiveDef passive,
        int passiveLevelIndex,
        CharacterTypeId passiveOwnerId,
        bool ownerIsLeader,
        IReadOnlyList<CharacterTypeId> squadMemberIds
    ) => passive.GetSquadStatBonuses(passiveLevelIndex, passiveOwnerId, ownerIsLeader, squadMemberIds);

    public void OnSquadCreated(HeroSquad squad)
    {
        foreach (var entry in EntriesOf(PassiveDef.TriggerType.SquadCreation))
        {
            if (entry.Owner.GetSquad() == squad)
                GivePassiveStatBonuses(entry.Def, entry.EffectPowerIndex, entry.Owner, [.. squad.Members]);
        }
    }

    private static void GivePassiveStatBonuses(PassiveDef def, int passiveLevelIndex, CharacterGo passiveOwner, CharacterGo[] squadMembers)
    {
        var bonus = GetSquadPassiveStatBonuses(
            def,
            passiveLevelIndex,
            passiveOwner.TypeId,
            passiveOwner.IsLeader,
            Array.ConvertAll(squadMembers, member => member.TypeId)
        );
        // Any other target throws before a bonus is applied, so a wrongly authored passive fails
        // without leaving some members with the bonus.
        var receivers = def.EffectAppliesTo switch
        {
            AppliesTo.Squad => squadMembers,
            AppliesTo.Owner => [passiveOwner],
            _ => throw new ArgumentOutOfRangeException(
                nameof(def),
                def.EffectAppliesTo,
                "A squad's stat bonus goes to the squad or to the owner"
            ),
        };
        foreach (var receiver in receivers)
            receiver.ApplyPassiveStatBonus(bonus, BonusCondition(def), true);
    }
}
