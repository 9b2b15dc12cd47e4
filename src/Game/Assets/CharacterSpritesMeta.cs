/// <summary>
/// What can be known of a character's sprites without having them: how many frames a pose has and where on them effects are fixed.
/// Servers time attacks by it.
/// </summary>
public sealed class CharacterSpritesMeta : Asset
{
    public struct Pose
    {
        /// <summary>The first number is the pose's.</summary>
        public int[] FrameCount;

        private readonly Lazy<AttachmentPoint[]>? _points;

        /// <summary>In the order of <see cref="AttachmentPointNames"/>.</summary>
        public AttachmentPoint[] AttachmentPoints
        {
            readonly get => _points?.Value ?? [];
            init => _points = new Lazy<AttachmentPoint[]>(value);
        }

        /// <summary>Points that are computed on first use; servers never need them.</summary>
        public Lazy<AttachmentPoint[]> LateAttachmentPoints
        {
            init => _points = value;
        }

        public string Id;
    }

    public struct AttachmentPoint
    {
        public AttachmentPointDirection[] Directions;
    }

    public struct AttachmentPointDirection
    {
        /// <summary>For each frame, from the character's foot point, in units of a sprite at its usual size.</summary>
        public Vec2[] Pos;

        /// <summary>Behind the body.</summary>
        public bool IsBelow;
    }

    public static readonly Pose Default = new()
    {
        FrameCount = [1],
        AttachmentPoints = [],
        Id = "Stand",
    };

    // What the numbers were made from.
    public byte[] SrcDigest = [];
    public byte[] MetaDigest = [];

    // Both sorted ordinally.
    public string[] AttachmentPointNames = [];
    public Pose[] PoseMeta = [];

    public int GetPoseMetaIndex(string? name) => SortedNames.Find(PoseMeta, name, static pose => pose.Id);

    public Pose GetPoseMeta(string? name) => GetPoseMetaIndex(name) is >= 0 and var index ? PoseMeta[index] : Default;

    public int GetAttachmentPointIndex(string? name) => SortedNames.Find(AttachmentPointNames, name, static point => point);
}
