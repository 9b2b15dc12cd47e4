/*
 * Holds conditions on a character that can be read in two ways: CheckAccept joins them with "and",
 * CheckReject with "or". A query keeps one instance for each reading and folds further filters
 * into it through Combine, whose acceptFilter argument tells which reading the result serves. That
 * matters for the sets, which Merge either narrows or widens.
 */
namespace GameplayQuery;

/// <summary>Conditions on a character itself. A false flag, an empty mask and a null are no condition.</summary>
public sealed class BinaryFilter
{
    public bool Alive;
    public bool Elevated;
    public CombatMaths.TeamId TeamMask;
    public CombatMaths.SideEffectId SideEffectMask;
    public bool Boss;
    public bool OnTargetPriority;
    public bool NonePriority;

    /// <summary>Never holds on a client.</summary>
    public bool BookedToDie;
    public HashSet<string>? Tags;
    public HashSet<CharacterGo>? Individuals;
    public HashSet<Proto.CharacterTypeId>? CharacterTypes;
    public Func<CharacterGo, bool>? Function;

    /// <summary>
    /// Combining into a blank filter copies the sets, so later conditions on the clone leave this
    /// filter as it is. The function is the same delegate in both.
    /// </summary>
    public BinaryFilter Clone()
    {
        var clone = new BinaryFilter();
        clone.Combine(this, true);
        return clone;
    }

    /// <summary>Whether all conditions hold.</summary>
    public bool CheckAccept(CharacterGo go) =>
        (!Alive || !go.IsDead())
        && (!Elevated || go.IsElevated)
        && (TeamMask == 0 || CombatMaths.IsTeamInMask(go.Team, TeamMask))
        && (SideEffectMask == 0 || go.SideEffectComponent.HasSideEffect(SideEffectMask))
        && (!Boss || go.IsBoss)
        && (!OnTargetPriority || go.PriorityType == CharacterDef.PriorityType.OnTarget)
        && (!NonePriority || go.PriorityType == CharacterDef.PriorityType.None)
        && (!BookedToDie || IsBookedToDie(go))
        && (Tags is null || go.GameplayTags.HasAllTags(Tags))
        && (Individuals is null || Individuals.Contains(go))
        && (CharacterTypes is null || CharacterTypes.Contains(go.TypeId))
        && (Function is null || Function(go));

    /// <summary>Whether any condition holds.</summary>
    public bool CheckReject(CharacterGo go) =>
        (Alive && !go.IsDead())
        || (Elevated && go.IsElevated)
        || (TeamMask != 0 && CombatMaths.IsTeamInMask(go.Team, TeamMask))
        || (SideEffectMask != 0 && go.SideEffectComponent.HasSideEffect(SideEffectMask))
        || (Boss && go.IsBoss)
        || (OnTargetPriority && go.PriorityType == CharacterDef.PriorityType.OnTarget)
        || (NonePriority && go.PriorityType == CharacterDef.PriorityType.None)
        || (BookedToDie && IsBookedToDie(go))
        || (Tags is not null && go.GameplayTags.HasAnyTag(Tags))
        || (Individuals is not null && Individuals.Contains(go))
        || (CharacterTypes is not null && CharacterTypes.Contains(go.TypeId))
        || (Function is not null && Function(go));

    /// <summary>Adds the conditions of another filter, which stays as it is.</summary>
    public void Combine(BinaryFilter a, bool acceptFilter)
    {
        Alive |= a.Alive;
        Elevated |= a.Elevated;
        // Masks widen in both readings: bits 1 and 2 become 3.
        TeamMask |= a.TeamMask;
        SideEffectMask |= a.SideEffectMask;
        Boss |= a.Boss;
        OnTargetPriority |= a.OnTargetPriority;
        NonePriority |= a.NonePriority;
        BookedToDie |= a.BookedToDie;
        // United even for accepting, because CheckAccept wants all the tags and a larger set is
        // therefore the stricter one.
        Merge(ref Tags, a.Tags, false);
        // Two accept lists leave only what they share: {A, B} with {B, C} gives {B}. Two reject
        // lists unite to {A, B, C}.
        Merge(ref Individuals, a.Individuals, acceptFilter);
        Merge(ref CharacterTypes, a.CharacterTypes, acceptFilter);
        // Without this test a filter that has no function would wipe the one already held.
        if (a.Function is not null)
            SetFunction(a.Function, "accept/reject");
    }

    /// <summary>
    /// There is room for one function only. A second one logs an error and takes the place of the
    /// first.
    /// </summary>
    internal void SetFunction(Func<CharacterGo, bool>? function, string kind)
    {
        if (Function is not null)
            Log.Queries.Error($"Cannot combine two different {kind} functions into a single BinaryFilter");
        Function = function;
    }

    internal static void Merge<T>(ref HashSet<T>? set, IEnumerable<T>? items, bool intersect)
    {
        if (items is null)
            return;
        // The first items are copied, since later merges change the set in place and must not
        // reach the caller's collection.
        if (set is null)
            set = [.. items];
        else if (intersect)
            set.IntersectWith(items);
        else
            set.UnionWith(items);
    }

    /// <summary>
    /// Bookings are read from the server's scene, so on a client rejecting by them drops nobody.
    /// </summary>
    private static bool IsBookedToDie(CharacterGo go) => go.LevelScene is ServerLevelScene server && server.Combat.IsBookedToDie(go);
}
