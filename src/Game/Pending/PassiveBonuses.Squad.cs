// TODO: replaced by the battle's passives; until then squad passives add nothing to power scores.
public partial class PassiveBonuses
{
    public static StatBonusDef GetSquadPassiveStatBonuses(
        PassiveDef passive,
        int passiveLevelIndex,
        Proto.CharacterTypeId passiveOwnerId,
        bool ownerIsLeader,
        List<Proto.CharacterTypeId> squadMemberIds
    ) => new();
}
