using CharacterAssets;
using Proto;
using static PassiveDef;

// Stat bonuses that depend on who is in a squad. They bypass the gate.
public sealed partial class PassiveBonuses
{
    /// <summary>Returns the level's bonus, multiplied by how often the squad meets the passive's condition. Needs no battle.</summary>
    public static StatBonusDef GetSquadPassiveStatBonuses(
        PassiveDef passive,
        int passiveLevelIndex,
        CharacterTypeId passiveOwnerId,
        bool ownerIsLeader,
        IReadOnlyList<CharacterTypeId> squadMemberIds
    )
    {
        var times = passive.EnableWhen switch
        {
            EnableType.Never => 0,
            EnableType.Always => 1,
            EnableType.Leader => ownerIsLeader ? 1 : 0,
            EnableType.IsOnlyTank => IsOnly(HeroRoleType.RoleTank),
            EnableType.IsOnlySupport => IsOnly(HeroRoleType.RoleSupport),
            EnableType.IsOnlyDamage => IsOnly(HeroRoleType.RoleDamage),
            EnableType.IsOnlyHealer => IsOnly(HeroRoleType.RoleHealer),
            EnableType.HeroAttackTypeMatch => CountLikeOwner(id =>
                NewCharacterAssets.Instance?.GetCharacterAsset(id, false)?.Def.AttackRangeType
            ),
            EnableType.HeroRoleMatch => CountLikeOwner(RoleOf),
            EnableType.HeroElementMatch => CountLikeOwner(id => World.GetHeroDef(id)?.ElementalType),
            _ => throw new ArgumentOutOfRangeException(nameof(passive), $"Unsuported squad passive bonus{passive.EnableWhen}"),
        };
        var sum = new StatBonusDef();
        var bonus = AtLevel(passive.StatBonuses, passiveLevelIndex, StatBonusDef.Empty);
        for (var i = 0; i < times; i++)
            sum.AddBonuses(bonus);
        return sum;

        static HeroRoleType? RoleOf(CharacterTypeId id) => World.GetHeroDef(id)?.RoleType;

        int IsOnly(HeroRoleType role) => RoleOf(passiveOwnerId) == role && CountLikeOwner(RoleOf) == 1 ? 1 : 0;

        int CountLikeOwner<T>(Func<CharacterTypeId, T?> trait)
            where T : struct => trait(passiveOwnerId) is { } own ? squadMemberIds.Count(id => own.Equals(trait(id))) : 0;
    }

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
