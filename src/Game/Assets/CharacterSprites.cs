/// <summary>All sprites of a character in one of its looks: by pose, direction and frame.</summary>
public sealed class CharacterSprites : Asset
{
    /// <summary>The frames of a movement. Direction 0 looks up, the numbers run counter-clockwise.</summary>
    public sealed class Pose
    {
        public CharacterSprites? parent;
        public string Id = "";
        public Direction[] Directions = [];

        public Sprite? GetSprite(int direction, int frame) => Directions[direction].Sprites[frame];
    }

    public sealed class Direction
    {
        public Sprite?[] Sprites = [];

        /// <summary>What each frame was made from.</summary>
        public string[] Path = [];
    }

    /// <summary>One empty sprite, for poses that a set lacks.</summary>
    public static readonly Pose Default = new() { Id = "Stand", Directions = [new Direction { Sprites = [null], Path = [""] }] };

    public string AtlasName = "";

    /// <summary>Pixels for each unit of the game's usual size.</summary>
    public float AtlasScale = 1;

    /// <summary>Sorted by id, ordinally.</summary>
    public Pose[] PoseSprites = [];

    /// <summary>The fallback for sprites that can't be loaded. It shows nothing, and counts as loaded.</summary>
    public static CharacterSprites Nothing(string atlasName) =>
        new()
        {
            Name = atlasName,
            AtlasName = atlasName,
            PoseSprites = [Default],
        };

    public void PostLoadFixup()
    {
        foreach (var pose in PoseSprites)
            pose.parent = this;
    }

    public int GetPoseSpritesIndex(string? name) => SortedNames.Find(PoseSprites, name, static pose => pose.Id);

    public Pose GetPoseSprites(string? name) => GetPoseSpritesIndex(name) is >= 0 and var index ? PoseSprites[index] : Default;

    protected override void OnDestroyed()
    {
        foreach (var pose in PoseSprites)
        {
            foreach (var direction in pose.Directions)
            {
                foreach (var sprite in direction.Sprites)
                    DestroyNow(sprite);
            }
        }
    }
}
