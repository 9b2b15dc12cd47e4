/*
 * Works out the stat bonus that a passive gives for the make-up of a squad. EnableWhen is first
 * turned into a number of times, by comparing a trait of the owner with that of each member, and
 * the level's bonus is then added that often. The counts take the member list as it is, so the
 * owner counts as a match only when listed there.
 */
using Brightoak.Rules;
using CharacterAssets;
using Proto;

// Stat bonuses that depend on who is in a squad. The menus' power scores count them too.
public sealed partial class PassiveDef
{
    /// <summary>Returns the level's bonus, multiplied by how often the squad meets the passive's condition.</summary>
    public StatBonusDef GetSquadStatBonuses(
        int levelIndex,
        CharacterTypeId ownerId,
        bool ownerIsLeader,
        IReadOnlyList<CharacterTypeId> squadMemberIds
    )
    {
        // Example for a tank in a squad of two tanks and a healer: HeroRoleMatch gives 2,
        // IsOnlyTank gives 0.
        var times = EnableWhen switch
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
            _ => throw new ArgumentOutOfRangeException(nameof(EnableWhen), $"Unsuported squad passive bonus{EnableWhen}"),
        };
        // A fresh object collects the sum, and comes back without additions when the condition is
        // not met.
        var sum = new StatBonusDef();
        var bonus = StatBonuses?.Clamped(levelIndex, StatBonusDef.Empty) ?? StatBonusDef.Empty;
        for (var i = 0; i < times; i++)
            sum.AddBonuses(bonus);
        return sum;

        static HeroRoleType? RoleOf(CharacterTypeId id) => World.GetHeroDef(id)?.RoleType;

        // The one match must be the owner, so the member list has to include the owner.
        int IsOnly(HeroRoleType role) => RoleOf(ownerId) == role && CountLikeOwner(RoleOf) == 1 ? 1 : 0;

        // An owner whose trait is unknown matches nobody, not even members whose trait is unknown
        // too.
        int CountLikeOwner<T>(Func<CharacterTypeId, T?> trait)
            where T : struct => trait(ownerId) is { } own ? squadMemberIds.Count(id => own.Equals(trait(id))) : 0;
    }
}
