/*
 * Builds up the conditions of a query. Public methods change the query in place and return it for
 * chaining; what a character must meet goes to _acceptFilter, what rules it out to _rejectFilter,
 * and areas to _spatialFilters. Every change passes through BeginChange first, which refuses it on
 * a write-protected query and otherwise records whether there is now something to test.
 */
using Proto;

namespace GameplayQuery;

public sealed partial class Query
{
    /// <summary>Keeps the characters that meet every condition of the filters.</summary>
    public Query Accept(params ReadOnlySpan<BinaryFilter> filter) => Combine(_acceptFilter, filter, true);

    /// <summary>Drops the characters that meet any condition of the filters.</summary>
    public Query Reject(params ReadOnlySpan<BinaryFilter> filter) => Combine(_rejectFilter, filter, false);

    /// <summary>
    /// Each added filter narrows the query further, as a character must pass them all. For a choice
    /// between areas, add one CompoundSpatialFilter.
    /// </summary>
    public Query AddSpatialFilter(ISpatialFilter filter)
    {
        if (BeginChange())
            (_spatialFilters ??= []).Add(filter);
        return this;
    }

    /// <summary>Masks add up: a second call lets more teams pass.</summary>
    public Query OnTeam(CombatMaths.TeamId includeMask)
    {
        if (BeginChange(includeMask != 0))
            _acceptFilter.TeamMask |= includeMask;
        return this;
    }

    public Query HasSideEffect(CombatMaths.SideEffectId sideEffectMask)
    {
        if (BeginChange(sideEffectMask != 0))
            _acceptFilter.SideEffectMask |= sideEffectMask;
        return this;
    }

    public Query DoesNotHaveSideEffect(CombatMaths.SideEffectId sideEffectMask)
    {
        if (BeginChange(sideEffectMask != 0))
            _rejectFilter.SideEffectMask |= sideEffectMask;
        return this;
    }

    /// <summary>
    /// Null adds nothing. A query holds one accept function, so a second call logs an error and
    /// replaces the first.
    /// </summary>
    public Query Satisfies(Func<CharacterGo, bool>? function)
    {
        if (BeginChange(function is not null))
            _acceptFilter.SetFunction(function, "accept");
        return this;
    }

    public Query DoesNotSatisfy(Func<CharacterGo, bool>? function)
    {
        if (BeginChange(function is not null))
            _rejectFilter.SetFunction(function, "reject");
        return this;
    }

    public Query Is(CharacterGo c) => IsOneOf([c]);

    /// <summary>
    /// Null gives an empty reject set, which drops nobody.
    /// </summary>
    public Query IsNot(CharacterGo? c) => IsNotOneOf(c is null ? [] : [c]);

    /// <summary>
    /// Repeated calls narrow: one of {A, B} and then one of {B, C} leaves B. An empty sequence
    /// leaves nobody.
    /// </summary>
    public Query IsOneOf(IEnumerable<CharacterGo> chars) => Merge(ref _acceptFilter.Individuals, chars, true);

    public Query IsNotOneOf(IEnumerable<CharacterGo> chars) => Merge(ref _rejectFilter.Individuals, chars, false);

    public Query IsCharacterType(CharacterTypeId characterType) => IsCharacterType([characterType]);

    public Query IsCharacterType(IEnumerable<CharacterTypeId> characterTypes) =>
        Merge(ref _acceptFilter.CharacterTypes, characterTypes, true);

    public Query IsNotCharacterType(IEnumerable<CharacterTypeId> characterTypes) =>
        Merge(ref _rejectFilter.CharacterTypes, characterTypes, false);

    public Query HasTag(string tag) => HasAllTags([tag]);

    /// <summary>
    /// Tags of repeated calls add up, and a character needs them all.
    /// </summary>
    public Query HasAllTags(IEnumerable<string> tags) => Merge(ref _acceptFilter.Tags, tags, false);

    public Query HasNoneOfTags(IEnumerable<string> tags) => Merge(ref _rejectFilter.Tags, tags, false);

    private Query Combine(BinaryFilter into, ReadOnlySpan<BinaryFilter> filters, bool acceptFilter)
    {
        if (!BeginChange(filters.Length > 0))
            return this;
        foreach (var filter in filters)
            into.Combine(filter, acceptFilter);
        return this;
    }

    /// <summary>
    /// Even an empty sequence counts as a condition here, because an empty accept set must shut
    /// everyone out rather than be skipped.
    /// </summary>
    private Query Merge<T>(ref HashSet<T>? set, IEnumerable<T> items, bool intersect)
    {
        if (BeginChange())
            BinaryFilter.Merge(ref set, items, intersect);
        return this;
    }

    /// <summary>Returns whether the caller should go on and add its condition.</summary>
    private bool BeginChange(bool isCondition = true)
    {
        if (_writeProtected)
        {
            Log.Queries.Error("Write protected Query can not have filters. Clone it first.");
            return false;
        }
        // Only ever turned on. While it is false, iteration skips both filters and tests presence
        // alone, so a condition added without setting it would have no effect.
        _hasConditions |= isCondition;
        return isCondition;
    }
}
