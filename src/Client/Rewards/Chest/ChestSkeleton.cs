/*
 * Builds the opening chest in code. Create makes bones, slots and attachments from one visual's
 * sprites, and Animations adds the movements, which are the same for all visuals. The closed lid
 * and the open lid are separate layers on separate bones, and Chest_open swaps them at BurstTime
 * by changing their alpha. The animations that follow it show the opened chest and hide the closed
 * lid themselves. OpenChestModal plays the animations by name and reacts to their ends and events.
 */
using Proto;

namespace Brightoak.UI;

/// <summary>The chest that opens: its layers, bones and animations. The origin is the middle of the ground under it.</summary>
internal static class ChestSkeleton
{
    /// <summary>
    /// Animations defines one animation under each of these seven names, and OpenChestModal uses
    /// the same constants to find them and to recognise which one has ended.
    /// </summary>
    public const string CHEST_ANIMATION_FALL_DOWN = "Chest_intro";
    public const string CHEST_ANIMATION_OPEN = "Chest_open";
    public const string CHEST_ANIMATION_IDLE = "Chest_idle";
    public const string CHEST_ANIMATION_CLICK = "Chest_click";
    public const string CHEST_ANIMATION_DEPLETED = "Chest_depleted";
    public const string CHEST_ANIMATION_ATTENTION_1 = "Chest_attention01";
    public const string CHEST_ANIMATION_ATTENTION_2 = "Chest_attention02";

    public const string CHEST_ANIMATION_EVENT_OPEN_CHEST = "sound_openchest";
    public const string CHEST_ANIMATION_EVENT_LAND = "land";
    public const string CHEST_ANIMATION_EVENT_BURST = "burst";
    public const string CHEST_BONE_FLASH_ROTATE = "Flash_Rotate";

    /// <summary>
    /// Height of both lid bones above the chest's origin. The lid layers subtract it again, so a
    /// change moves the point around which the lids scale, not the art at rest.
    /// </summary>
    private const float RimHeight = 180;
    /// <summary>
    /// The moment in Chest_open when the lids swap. Several keys and both events are derived from
    /// it, but their neighbours at 0.36 and 0.52 are fixed, so it must stay between those two for
    /// the keys to remain in order of time.
    /// </summary>
    private const float BurstTime = 0.42f;

    /// <summary>A skeleton holds the layers of one visual only, so that opening a chest draws no other chest's art.</summary>
    public static Skeleton Create(ChestVisual visual)
    {
        // Prefix of the visual's four sprites: the slots and attachments below add _top_open,
        // _front, _back and _top.
        var name = Globals.GetChestPartsName(visual);
        // A bone names its parent, so lids and flash follow the squash and fall of Chest, while
        // the shadow's Ground stays below. Flash_Rotate is a child of Flash: it takes over the
        // pulse, but its own turning moves the rays and not the glow.
        BoneDef[] bones =
        [
            new("Ground"),
            new("Chest"),
            new("Lid", "Chest", Y: RimHeight),
            new("OpenLid", "Chest", Y: RimHeight),
            new("Flash", "Chest", Y: RimHeight + 20),
            new(CHEST_BONE_FLASH_ROTATE, "Flash"),
        ];
        // The third value names the attachment a slot shows and must match an attachment below,
        // and the slot names must match those in the animation tracks.
        SlotDef[] slots =
        [
            new("Rays", CHEST_BONE_FLASH_ROTATE, "rays") { Color = Theme.Gold },
            new("Shadow", "Ground", "fx_glow_hard") { Color = new Color(0.04f, 0.01f, 0.1f, 0.6f) },
            new("ChestTop_open", "OpenLid", name + "_top_open"),
            new("ChestBase", "Chest", name + "_front"),
            new("ChestContent", "Chest", name + "_back"),
            new("Glow", "Flash", "fx_glow") { Color = Color.FromHex("FFF0A0") },
            new("ChestTop", "Lid", name + "_top"),
        ];
        Attachment[] attachments =
        [
            Light("Rays", "rays", 900, 900),
            Light("Shadow", "fx_glow_hard", 720, 190),
            Light("Glow", "fx_glow", 560, 400),
            Layer("ChestTop_open", name + "_top_open", RimHeight),
            Layer("ChestBase", name + "_front", 0),
            Layer("ChestContent", name + "_back", 0),
            Layer("ChestTop", name + "_top", RimHeight),
        ];
        return new Skeleton("Chest", bones, slots, attachments, Animations());
    }

    // All layers have their pivot at the chest's origin.
    private static SpriteAttachment Layer(string slot, string name, float boneHeight)
    {
        // Each visual needs all four sprites under ChestParts, as a missing one ends in an
        // exception here.
        var sprite = UiArt.Get($"ChestParts/{name}.png")!;
        // Distance from the pivot to the middle of the sprite. With a pivot of (0.5, 0) and a size
        // of 400 x 300 it is (0, 150). On a lid bone at 180, Y becomes -30, which is again 150
        // above the ground.
        var centre = (new Vec2(0.5f, 0.5f) - sprite.Pivot) * sprite.Rect.Size;
        return new SpriteAttachment(slot, name, sprite) { X = centre.x, Y = centre.y - boneHeight };
    }

    private static SpriteAttachment Light(string slot, string art, float width, float height)
    {
        // The sizes passed in are final ones, so the scale depends on the sprite: one 300 wide
        // gets ScaleX 3 for a width of 900.
        var sprite = UiArt.Get(art)!;
        return new SpriteAttachment(slot, art, sprite) { ScaleX = width / sprite.Rect.width, ScaleY = height / sprite.Rect.height };
    }

    /// <summary>
    /// In Chest_open the chest trembles until BurstTime, 0.42, when the burst event fires and the
    /// open lid, content and rays replace the closed lid. The sound event comes 0.18 earlier, at
    /// 0.24. Chest_idle starts and ends on the same values, so it loops without a jump.
    /// Chest_depleted leaves only base, open lid and shadow, and states its Duration because its
    /// only keys are at time 0.
    /// </summary>
    internal static SkeletonAnimation[] Animations() =>
        [
            new(CHEST_ANIMATION_FALL_DOWN)
            {
                // The chest falls from 1250 and touches the ground at 0.28, the time of the land
                // event, so a change to one needs the other. It is flattest at 0.35, bounces to 36
                // at 0.48 and rests from 0.59. Squash widens it by 0.7 of the height it loses: at
                // a height of 0.72 the width is 1.196. The shadow grows from 0.2 as the chest
                // comes closer.
                Bones =
                [
                    Squash(
                        Curve.Smooth((0, 1.15f), (0.27f, 1.25f), (0.35f, 0.72f), (0.47f, 1.1f), (0.6f, 0.93f), (0.75f, 1)),
                        new Curve(
                            new(0, 1250, 0, -2400),
                            new(0.28f, 0, -6400, 0),
                            new(0.37f, 0, 0, 700),
                            new(0.48f, 36),
                            new(0.59f, 0, -700, 0)
                        )
                    ),
                    new("Lid") { Y = Curve.Lines((0.36f, 0), (0.5f, 24), (0.62f, 0)) },
                    new("Ground")
                    {
                        ScaleX = Curve.Lines((0, 0.2f), (0.28f, 1.1f), (0.5f, 0.92f), (0.6f, 1)),
                        ScaleY = Curve.Lines((0, 0.2f), (0.28f, 1)),
                    },
                ],
                Slots = [Hidden("Rays"), Hidden("Glow"), Hidden("ChestTop_open"), Hidden("ChestContent")],
                Events = [new(0.28f, CHEST_ANIMATION_EVENT_LAND)],
            },
            new(CHEST_ANIMATION_OPEN)
            {
                Bones =
                [
                    Squash(
                        Curve.Smooth((0, 1), (0.36f, 0.76f), (BurstTime + 0.05f, 1.24f), (0.62f, 0.92f), (0.78f, 1)),
                        Curve.Lines((BurstTime, 0), (0.52f, 40), (0.62f, 0)),
                        Curve.Smooth((0, 0), (0.06f, 2), (0.12f, -3), (0.18f, 4), (0.24f, -5), (0.3f, 5), (0.36f, -4), (BurstTime, 0))
                    ),
                    new("Lid") { Y = Curve.Lines((0, 0), (0.1f, 7), (0.16f, 1), (0.24f, 13), (0.3f, 3), (BurstTime, 34)) },
                    new("OpenLid") { ScaleY = Curve.Smooth((BurstTime, 0.55f), (0.52f, 1.18f), (0.64f, 0.94f), (0.78f, 1)) },
                    Pulse((0, 0.5f), (BurstTime - 0.02f, 0.8f), (0.52f, 1.9f), (0.78f, 1.1f)),
                ],
                Slots =
                [
                    Fade("Glow", (0, 0), (BurstTime, 1)),
                    Switch("Rays", true),
                    Switch("ChestTop_open", true),
                    Switch("ChestContent", true),
                    Switch("ChestTop", false),
                ],
                // The sound starts with a creak, so it comes before the lid gives way.
                Events = [new(BurstTime - 0.18f, CHEST_ANIMATION_EVENT_OPEN_CHEST), new(BurstTime, CHEST_ANIMATION_EVENT_BURST)],
            },
            Opened(CHEST_ANIMATION_IDLE, Squash(Curve.Smooth((0, 1), (0.9f, 1.02f), (1.8f, 1))), Pulse((0, 1), (0.9f, 1.12f), (1.8f, 1))),
            Opened(
                CHEST_ANIMATION_CLICK,
                Squash(Curve.Smooth((0, 1), (0.07f, 0.8f), (0.18f, 1.17f), (0.32f, 0.95f), (0.45f, 1))),
                new("OpenLid") { ScaleY = Curve.Smooth((0, 1), (0.07f, 0.8f), (0.2f, 1.12f), (0.45f, 1)) },
                Pulse((0, 1), (0.15f, 1.55f), (0.45f, 1))
            ),
            Opened(
                CHEST_ANIMATION_ATTENTION_1,
                Squash(
                    Curve.Smooth((0, 1), (0.12f, 0.88f), (0.26f, 1.1f), (0.5f, 0.92f), (0.65f, 1)),
                    Curve.Lines((0.14f, 0), (0.24f, 36), (0.34f, 40), (0.46f, 0))
                )
            ),
            Opened(
                CHEST_ANIMATION_ATTENTION_2,
                new BoneTrack("Chest") { Rotation = Curve.Smooth((0, 0), (0.1f, 4), (0.22f, -4), (0.34f, 3), (0.46f, -2), (0.6f, 0)) }
            ),
            new(CHEST_ANIMATION_DEPLETED)
            {
                Slots = [Hidden("ChestTop"), Hidden("ChestContent"), Hidden("Glow"), Hidden("Rays")],
                Duration = 1,
            },
        ];

    /// <summary>
    /// For animations after the burst. Only the closed lid needs a track, because the open lid,
    /// content and lights are meant to be visible and are left as the slots define them.
    /// </summary>
    private static SkeletonAnimation Opened(string name, params BoneTrack[] bones) =>
        new(name) { Bones = bones, Slots = [Hidden("ChestTop")] };

    /// <summary>The chest gets wider as it gets lower.</summary>
    private static BoneTrack Squash(Curve height, Curve? y = null, Curve? rotation = null) =>
        new("Chest")
        {
            ScaleY = height,
            ScaleX = Curve.Smooth([.. height.Keys.Select(key => (key.Time, 1 + (1 - key.Value) * 0.7f))]),
            Y = y,
            Rotation = rotation,
        };

    /// <summary>
    /// Both axes get the same keys, so the glow keeps its proportions. The rays grow with it, as
    /// their bone hangs from Flash.
    /// </summary>
    private static BoneTrack Pulse(params (float Time, float Scale)[] keys) =>
        new("Flash") { ScaleX = Curve.Smooth(keys), ScaleY = Curve.Smooth(keys) };

    private static SlotTrack Fade(string slot, params (float Time, float Alpha)[] keys) =>
        new(slot) { Color = new Gradient([.. keys.Select(key => (key.Time, Color.White.WithAlpha(key.Alpha)))]) };

    /// <summary>
    /// A single key at time 0 holds for the whole animation, whatever its length.
    /// </summary>
    private static SlotTrack Hidden(string slot) => Fade(slot, (0, 0));

    /// <summary>
    /// Two keys 0.001 apart make a step out of a gradient that would otherwise fade. Opposite
    /// switches meet at BurstTime, so one lid goes as the other comes.
    /// </summary>
    private static SlotTrack Switch(string slot, bool on) => Fade(slot, (BurstTime - 0.001f, on ? 0 : 1), (BurstTime, on ? 1 : 0));
}
