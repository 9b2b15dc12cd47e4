public sealed partial class PathSequence
{
    /// <summary>A position on a path.</summary>
    /// <param name="Progress">Along the segment; it may lie before the path's start or beyond its end.</param>
    /// <param name="Distance">Sideways from the centre line, positive to the left.</param>
    public readonly record struct Trolley(bool IsNone, bool Valid, int Segment, float Progress, float Distance)
    {
        public static readonly Trolley None = new(true, false, 0, 0, 0);

        public Trolley(bool valid, int segment, float progress, float distance)
            : this(false, valid, segment, progress, distance) { }

        public Trolley(int segment, float progress, float distance)
            : this(false, true, segment, progress, distance) { }

        public Trolley CopyWithProgress(float progress) => new(Valid, Segment, progress, Distance);

        public Trolley CopyWithDistance(float distance) => new(Valid, Segment, Progress, distance);

        /// <summary>The earlier of the two. Here and in <see cref="Max"/> a valid trolley beats one that is not.</summary>
        public static Trolley Min(Trolley a, Trolley b) => !b.Valid || (a.Valid && a.IsBefore(b)) ? a : b;

        public static Trolley Max(Trolley a, Trolley b) => !b.Valid || (a.Valid && !a.IsBefore(b)) ? a : b;

        private bool IsBefore(Trolley other) => Segment != other.Segment ? Segment < other.Segment : Progress < other.Progress;
    }
}
