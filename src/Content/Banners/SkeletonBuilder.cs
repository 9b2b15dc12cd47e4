using Brightoak.UI;

namespace Brightoak.Content;

/// <summary>
/// Collects several banners into one skeleton. At rest it shows nothing: each animation switches on the images of the banner that it
/// belongs to. Lengths are canvas units from the banner's centre.
/// </summary>
internal sealed class SkeletonBuilder
{
    /// <summary>Bones that move together, and the slots that fade with them.</summary>
    public sealed record Part(string Bone, params string[] Slots);

    /// <summary>What a part does in one animation. Whatever is left out stays at rest.</summary>
    public sealed record Move(
        Part Part,
        Curve? Scale = null,
        Curve? Alpha = null,
        Curve? X = null,
        Curve? Y = null,
        Curve? Turn = null,
        Curve? ScaleX = null
    );

    private const string Image = "image";

    private readonly List<BoneDef> _bones = [new("root")];
    private readonly List<SlotDef> _slots = [new("bounds", "root", "bounds")];
    private readonly List<Attachment> _attachments =
    [
        new BoxAttachment("bounds", "bounds", new(-384, -400), new(384, -400), new(384, 200), new(-384, 200)),
    ];
    private readonly List<SkeletonAnimation> _animations = [];

    /// <summary>A bone without an image. Its slots lend their alpha to the labels that the game attaches.</summary>
    public Part Bone(string name, float x = 0, float y = 0, float scale = 1, params string[] slots)
    {
        _bones.Add(new BoneDef(name, "root", x, y, 0, scale, scale));
        _slots.AddRange(slots.Select(slot => new SlotDef(slot, name)));
        return new Part(name, slots);
    }

    /// <summary>A drawing on a bone of its own. Later ones cover earlier ones.</summary>
    public Part Sprite(string name, string art, float width, float x = 0, float y = 0, Color? tint = null, float turn = 0)
    {
        _bones.Add(new BoneDef(name, "root", x, y, turn));
        _slots.Add(new SlotDef(name, name) { Color = tint ?? Color.White });
        var sprite = UiArt.Get(art)!;
        AddImage(name, Image, sprite, width / sprite.Rect.width);
        return new Part(name, name);
    }

    /// <summary>A slot in which the game shows one of the numbers from 1 up, by their digits as the attachment's name.</summary>
    public Part Number(string name, int highest, float height, float x = 0, float y = 0)
    {
        var part = Bone(name, x, y, 1, name);
        for (var number = 1; number <= highest; number++)
        {
            var sprite = UiArt.Get($"signpost_number_{number}")!;
            AddImage(name, $"{number}", sprite, height / sprite.Rect.height);
        }
        return part;
    }

    public void Animate(string name, float duration, IReadOnlyList<Move> moves, params SkeletonEvent[] events) =>
        _animations.Add(
            new SkeletonAnimation(name)
            {
                Duration = duration,
                Events = events,
                Bones =
                [
                    .. moves.Select(static move => new BoneTrack(move.Part.Bone)
                    {
                        X = move.X,
                        Y = move.Y,
                        Rotation = move.Turn,
                        ScaleX = move.ScaleX ?? move.Scale,
                        ScaleY = move.Scale,
                    }),
                ],
                Slots = [.. moves.SelectMany(move => move.Part.Slots.Select(slot => Show(slot, move.Alpha)))],
            }
        );

    public Skeleton Build(string name) => new(name, [.. _bones], [.. _slots], [.. _attachments], [.. _animations]);

    private void AddImage(string slot, string name, Sprite sprite, float unitsPerPixel)
    {
        var scale = unitsPerPixel * sprite.PixelsPerUnit;
        _attachments.Add(new SpriteAttachment(slot, name, sprite) { ScaleX = scale, ScaleY = scale });
    }

    private SlotTrack Show(string slot, Curve? alpha) =>
        new(slot)
        {
            Color = alpha is null ? null : new Gradient([.. alpha.Keys.Select(static key => (key.Time, Color.White.WithAlpha(key.Value)))]),
            Attachments = _attachments.Exists(attachment => attachment.Slot == slot && attachment.Name == Image) ? [(0, Image)] : [],
        };
}
