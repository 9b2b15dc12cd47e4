// Orders for lists of targets. The comparers are structs, so that sorting with them allocates nothing.
public static partial class SortingTools
{
    /// <summary>Missing characters count as nearest.</summary>
    public readonly struct TargetDistComparer(Vec2 pos, bool asc) : IComparer<CharacterGo>
    {
        /// <summary>
        /// Descending order flips the whole result, so missing characters then come last.
        /// </summary>
        public int Compare(CharacterGo? x, CharacterGo? y)
        {
            var order = Exists(x) && Exists(y) ? NearerFirst(x, y, pos) : MissingFirst(x, y);
            return asc ? order : -order;
        }
    }

    /// <summary>Of equally healthy characters the nearer comes first.</summary>
    public readonly struct TargetHealthComparer(TargetHealthComparer.HealthComparisonMode mode, bool healthComparisonAscending, Vec2 pos)
        : IComparer<CharacterGo>
    {
        public enum HealthComparisonMode
        {
            AbsRemaining = 0,
            NormalizedRemaining = 1,
            AbsMissing = 2,
        }

        /// <summary>
        /// Missing characters come first whichever way health is sorted.
        /// </summary>
        public int Compare(CharacterGo? x, CharacterGo? y)
        {
            if (!Exists(x) || !Exists(y))
                return MissingFirst(x, y);
            var order = HealthOf(x).CompareTo(HealthOf(y));
            if (order == 0)
                return NearerFirst(x, y, pos);
            // Only the health order is flipped: descending, 500 hitpoints come before 300, yet
            // equals still go nearer first.
            return healthComparisonAscending ? order : -order;
        }

        private float HealthOf(CharacterGo character) =>
            mode switch
            {
                HealthComparisonMode.AbsRemaining => character.Hitpoints,
                HealthComparisonMode.NormalizedRemaining => character.HealthNormalised,
                HealthComparisonMode.AbsMissing => character.HealthMissing,
                _ => throw new ArgumentOutOfRangeException(nameof(mode), mode, "Unknown health comparison"),
            };
    }

    /// <summary>The higher level first, then the lower special ability level, then the nearer.</summary>
    public readonly struct TargetLevelDistComparer(Vec2 pos) : IComparer<CharacterGo>
    {
        public int Compare(CharacterGo? x, CharacterGo? y)
        {
            if (!Exists(x) || !Exists(y))
                return MissingFirst(x, y);
            // The levels are swapped between the tuples to sort them downwards, the ability levels
            // are not. Level 5 against 3 compares 3 with 5, which is negative and puts x first; at
            // equal levels, ability level 1 comes before 2.
            var order = (y.Level, x.Blackboard.SpecialAbilityLevel).CompareTo((x.Level, y.Blackboard.SpecialAbilityLevel));
            return order != 0 ? order : NearerFirst(x, y, pos);
        }
    }

    /// <summary>The characters most to the side of the reference direction first; missing ones last.</summary>
    public readonly struct TargetPerpendicularComparer : IComparer<CharacterGo>
    {
        /// <summary>
        /// Alignments closer than this tie, which makes the order intransitive: 0 ties with 0.08
        /// and 0.08 with 0.16, but 0 comes before 0.16. Sort with StableSort, which copes with
        /// that.
        /// </summary>
        private const float Tolerance = 0.1f;

        private readonly Vec2 _referencePos;
        private readonly Vec2 _normalizedDir;

        public TargetPerpendicularComparer(Targeting.TargetSortingData data)
        {
            _referencePos = data.referencePos;
            _normalizedDir = data.referenceDir.Normalized;
            // A unit vector has a squared length of 1, so only a direction that could not be
            // normalised gets past this. It is replaced because a zero vector would give every
            // character the alignment 0 and so no order.
            if (_normalizedDir.SqrLength >= 1e-10f)
                return;
            _normalizedDir = Vec2.Up;
            Log.Combat.Warning("Passed in zero dir for TargetPerpendicularComparer");
        }

        public int Compare(CharacterGo? x, CharacterGo? y)
        {
            // Negated, so that missing characters end up behind the present ones.
            if (!Exists(x) || !Exists(y))
                return -MissingFirst(x, y);
            var difference = Alignment(x) - Alignment(y);
            return MathF.Abs(difference) < Tolerance ? 0 : MathF.Sign(difference);
        }

        /// <summary>
        /// The absolute cosine of the angle to the reference direction: 0 straight to the side, 1
        /// straight ahead or behind. Distance does not count.
        /// </summary>
        private float Alignment(CharacterGo character) =>
            MathF.Abs(Vec2.Dot(_normalizedDir, (_referencePos - character.Position).Normalized));
    }

    /// <summary>An insertion sort, for short lists. Equal items keep their order, and the comparer need not be transitive.</summary>
    public static void StableSort<T, TComparer>(List<T> items, TComparer comparer)
        where TComparer : IComparer<T>
    {
        // Items before next are already in order. From 3, 1, 2 the first round makes 1, 3, 2 and
        // the second 1, 2, 3.
        for (var next = 1; next < items.Count; next++)
        {
            var item = items[next];
            var at = next;
            // Only strictly greater items move up, which is what keeps equal ones in their order.
            for (; at > 0 && comparer.Compare(items[at - 1], item) > 0; at--)
                items[at] = items[at - 1];
            items[at] = item;
        }
    }

    /// <summary>
    /// False sorts before true, so a missing x against a present y gives a negative result, and two
    /// missing ones tie.
    /// </summary>
    private static int MissingFirst(CharacterGo? x, CharacterGo? y) => Exists(x).CompareTo(Exists(y));

    /// <summary>
    /// Squared distances sort the same way as distances and need no square root.
    /// </summary>
    private static int NearerFirst(CharacterGo x, CharacterGo y, Vec2 pos) =>
        MathTools.DistanceSq(x.Position, pos).CompareTo(MathTools.DistanceSq(y.Position, pos));
}
