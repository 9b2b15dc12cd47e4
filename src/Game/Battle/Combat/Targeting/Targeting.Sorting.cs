/*
 * Orders lists of characters and picks the best of them for the rest of the targeting code.
 * SortAndFilter copies the candidates into the caller's list, keeps those that a TargetingFilter
 * accepts, clears the filter and hands the list to SortMatches, which scores entries with
 * CalcSortingStat, sorts them and cuts the list. The lookups at the end set up a filter and go
 * through the same path. SortTargetList stands apart: it reorders a list with comparers and drops
 * nothing. Filters are shared by type, so no other search may set up the same type between SetData
 * and the SortAndFilter that uses it.
 */
using System.Runtime.InteropServices;
using static SortingTools;
using HealthMode = SortingTools.TargetHealthComparer.HealthComparisonMode;
using SortingType = AimAssistDef.SortingType;

// All orders are stable, so that a seeded battle repeats.
public static partial class Targeting
{
    private readonly record struct SortEntry(int Priority, float Stat, int Index, CharacterGo Character) : IComparable<SortEntry>
    {
        /// <summary>
        /// Tuples compare from left to right, so Priority decides first, then Stat, then Index,
        /// each ascending. (0, 9, 5) comes before (1, 2, 0), and (0, 9, 1) before (0, 9, 4). No two
        /// entries of one sort share an Index, so no two compare as equal.
        /// </summary>
        public int CompareTo(SortEntry other) => (Priority, Stat, Index).CompareTo((other.Priority, other.Stat, other.Index));
    }

    /// <summary>
    /// Reorders the list in place. A filter without a case leaves the order as it is. Where two
    /// filters share a case, the comparison with sortAlgo becomes the flag that tells the comparer
    /// which of the two it serves.
    /// </summary>
    public static void SortTargetList(List<CharacterGo> targets, TargetSortingData referenceData, CombatMaths.TargetFilter sortAlgo)
    {
        var from = referenceData.referencePos;
        switch (sortAlgo)
        {
            case CombatMaths.TargetFilter.HighestLevel:
                StableSort(targets, new TargetLevelDistComparer(from));
                break;
            case CombatMaths.TargetFilter.ClosestToCenter or CombatMaths.TargetFilter.FurthestFromCenter:
                StableSort(targets, new TargetDistComparer(from, sortAlgo == CombatMaths.TargetFilter.ClosestToCenter));
                break;
            case CombatMaths.TargetFilter.LowestHealthAbs or CombatMaths.TargetFilter.HighestHealthAbs:
                StableSort(
                    targets,
                    new TargetHealthComparer(HealthMode.AbsRemaining, sortAlgo == CombatMaths.TargetFilter.LowestHealthAbs, from)
                );
                break;
            case CombatMaths.TargetFilter.LowestHealthNormalized or CombatMaths.TargetFilter.HighestHealthNormalized:
                StableSort(
                    targets,
                    new TargetHealthComparer(
                        HealthMode.NormalizedRemaining,
                        sortAlgo == CombatMaths.TargetFilter.LowestHealthNormalized,
                        from
                    )
                );
                break;
            case CombatMaths.TargetFilter.LeastHealthMissingAbs or CombatMaths.TargetFilter.MostHealthMissingAbs:
                StableSort(
                    targets,
                    new TargetHealthComparer(HealthMode.AbsMissing, sortAlgo == CombatMaths.TargetFilter.LeastHealthMissingAbs, from)
                );
                break;
            case CombatMaths.TargetFilter.Random:
                MathTools.Shuffle(targets);
                break;
            case CombatMaths.TargetFilter.Perpendicular:
                StableSort(targets, new TargetPerpendicularComparer(referenceData));
                break;
        }
    }

    /// <summary>The shared instance of a filter. It is set up for one <see cref="SortAndFilter"/>, which clears it.</summary>
    public static T GetTargetingFilter<T>()
        where T : TargetingFilter, new()
    {
        // The instance is made on first use and kept until an engine reset empties the dictionary.
        // Asking again for the same T hands back the same object, so two searches cannot hold
        // different data in it at once.
        if (!_filters.TryGetValue(typeof(T), out var filter))
            _filters[typeof(T)] = filter = new T();
        return (T)filter;
    }

    /// <summary>Fills the list with the best candidates that the filter accepts. A negative count is no limit.</summary>
    public static void SortAndFilter(
        IEnumerable<CharacterGo> possibleMatches,
        TargetingFilter targetingFilter,
        CharacterGo? source,
        SortingType sortMethod,
        bool sortByPriority,
        int maxCount,
        ref List<CharacterGo> matches
    )
    {
        // The list is emptied before the candidates are read, so possibleMatches must be neither
        // this list nor a lazy query over it.
        matches.Clear();
        matches.AddRange(possibleMatches);
        // Accepted entries move to the front of the same list; kept never passes i, so no unread
        // entry is overwritten. If only B and D of [A, B, C, D] are accepted, the list becomes [B,
        // D, C, D], kept is 2 and the cut leaves [B, D].
        var kept = 0;
        for (var i = 0; i < matches.Count; i++)
        {
            if (Exists(matches[i]) && targetingFilter.Accept(source, matches[i]))
                matches[kept++] = matches[i];
        }
        Truncate(matches, kept);
        // The sort does not need the filter, so its data is released here and the shared instance
        // does not hold on to it between searches.
        targetingFilter.Clear();
        SortMatches(source, sortMethod, sortByPriority, maxCount, ref matches);
    }

    /// <summary>Without a source, distances are measured from the world's origin.</summary>
    public static void SortMatches(
        CharacterGo? source,
        SortingType sortMethod,
        bool sortByPriority,
        int maxCount,
        ref List<CharacterGo> matches
    )
    {
        var sortFrom = Exists(source) ? source.Position : Vec2.Zero;
        using var scratch = s_sortLists.Take();
        var entries = scratch.V!;
        foreach (var character in matches)
        {
            // Tested here as well, because SortMatches can be called without the filter pass.
            // entries.Count is read before Add, so the indexes run 0, 1, 2 in the order of the
            // incoming list.
            if (Exists(character))
                entries.Add(
                    new SortEntry(
                        sortByPriority ? (int)character.PriorityType : 0,
                        CalcSortingStat(sortFrom, character, sortMethod),
                        entries.Count,
                        character
                    )
                );
        }
        // This sort is not stable by itself; the Index in the comparison makes it so. The span
        // looks straight into the list's storage, so nothing may be added to entries while it is
        // in use.
        CollectionsMarshal.AsSpan(entries).Sort();
        matches.Clear();
        foreach (var entry in entries)
            matches.Add(entry.Character);
        // Cutting after the sort is what makes the remaining entries the best ones.
        Truncate(matches, maxCount);
    }

    /// <summary>Smaller values sort first.</summary>
    public static float CalcSortingStat(Vec2 sortFrom, CharacterGo target, SortingType sortMethod) =>
        sortMethod switch
        {
            SortingType.None => 0,
            SortingType.Closest => MathTools.Distance(sortFrom, target.Position) - target.Def.AggroRange,
            SortingType.Furthest => -CalcSortingStat(sortFrom, target, SortingType.Closest),
            SortingType.LeastHealthFraction => target.HealthNormalised,
            SortingType.MostHealthFraction => -target.HealthNormalised,
            SortingType.LeastHealthAbs => target.Hitpoints,
            SortingType.MostHealthAbs => -target.Hitpoints,
            SortingType.LowestMaxHealth => target.MaxHitpoints,
            SortingType.HighestMaxHealth => -target.MaxHitpoints,
            SortingType.HighestDamageOutput => -CombatMaths.CalcDamageOutputStatForTargeting(target),
            SortingType.LowestDamageOutput => CombatMaths.CalcDamageOutputStatForTargeting(target),
            SortingType.MostHealthLostFraction => target.MaxHitpoints > 0
                ? -(target.MaxHitpoints - target.Hitpoints) / target.MaxHitpoints
                : 0,
            SortingType.MostHealthLostAbs => -target.HealthMissing,
            _ => throw new ArgumentOutOfRangeException(nameof(sortMethod), sortMethod, "Unknown sorting"),
        };

    /// <summary>Of the characters that cover the point and may be aimed at, the one closest to the source.</summary>
    public static CharacterGo? GetCharacterAtPosition(
        CharacterGo source,
        AimFilterDef aimFilter,
        Vec2 worldPos,
        bool includeOnTargetPriority,
        SizeComponent.HitTest hitTest
    ) =>
        FindClosestNear(
            source,
            GetTargetingFilter<GetCharacterAtPositionFilter>().SetData(aimFilter),
            worldPos,
            0,
            includeOnTargetPriority,
            hitTest
        );

    /// <summary>
    /// Refills matches with all accepted candidates and ignores their priority types. Closest is
    /// the distance less the target's own AggroRange: a target at 10 with a range of 4 scores 6 and
    /// comes before one at 8 with a range of 1, which scores 7.
    /// </summary>
    public static void GetTargetsSortedByDistance(
        CharacterGo source,
        AimFilterDef aimFilter,
        TargetFilterDef targetFilter,
        IEnumerable<CharacterGo> possibleTargets,
        ref List<CharacterGo> matches
    )
    {
        var filter = GetTargetingFilter<GetTargetsSortedByDistanceFilter>()
            .SetData(TeamMaskOf(source, targetFilter.TeamFilter), targetFilter, aimFilter);
        SortAndFilter(possibleTargets, filter, source, SortingType.Closest, false, -1, ref matches);
    }

    /// <summary>
    /// The circle search runs for everyone, so narrowing by team is up to the filter. The result is
    /// null if nothing in the circle is accepted.
    /// </summary>
    private static CharacterGo? FindClosestNear(
        CharacterGo source,
        TargetingFilter filter,
        Vec2 point,
        float range,
        bool includeOnTargetPriority,
        SizeComponent.HitTest hitTest
    )
    {
        using var inRange = CharacterLists.Take();
        // A second list is needed because SortAndFilter empties matches before it reads the
        // candidates from inRange. Both go back to the pool when the method ends.
        using var scratch = CharacterLists.Take();
        var matches = scratch.V!;
        GetCharactersInCircle(
            source.LevelScene.Registry,
            point,
            range,
            includeOnTargetPriority,
            hitTest,
            CombatMaths.TeamId.Everyone,
            inRange.V!
        );
        SortAndFilter(inRange.V!, filter, source, SortingType.Closest, false, 1, ref matches);
        return matches.FirstOrDefault();
    }
}
