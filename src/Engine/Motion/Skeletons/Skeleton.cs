/*
 * Holds the data of a skeleton and checks it once, in the constructor, where the names in slots,
 * attachments and tracks are resolved to indices into Bones and Slots. A name that matches nothing
 * throws there, so a skeleton that was built has no dangling names. Views lay out their own bones
 * and slots by the same indices, so the order of both lists must stay as it was.
 */
namespace Brightoak.Engine;

/// <summary>Bones, the sprites on them and their animations: data shared by all views that show it.</summary>
public sealed class Skeleton : Asset
{
    /// <summary>
    /// Keyed by slot index as well as name, so two slots may each have an attachment of the same
    /// name; the same pair twice makes the constructor throw.
    /// </summary>
    private readonly Dictionary<(int Slot, string Name), Attachment> _attachments = [];

    public Skeleton(string name, BoneDef[] bones, SlotDef[] slots, Attachment[] attachments, params SkeletonAnimation[] animations)
    {
        Name = name;
        Bones = bones;
        Slots = slots;
        Animations = animations;
        for (var i = 0; i < bones.Length; i++)
        {
            // A bone that names itself as parent fails too, since its index equals i.
            // SkeletonView.Build relies on this order when it reads the parent's entry in a single
            // pass.
            if (bones[i].Parent is { } parent && BoneIndex(parent) >= i)
                throw Fault($"bone \"{bones[i].Name}\" stands before its parent");
        }
        // The index is dropped; the call is made for its exception on an unknown bone.
        foreach (var slot in slots)
            BoneIndex(slot.Bone);
        foreach (var attachment in attachments)
            _attachments.Add((SlotIndex(attachment.Slot), attachment.Name), attachment);
        // Checks each slot's initial attachment, which works only once the loop above has filled
        // the dictionary.
        foreach (var slot in slots)
            Attachment(SlotIndex(slot.Name), slot.Attachment);
        foreach (var animation in animations)
        {
            foreach (var track in animation.Bones)
                track.Index = BoneIndex(track.Bone);
            foreach (var track in animation.Slots)
            {
                track.Index = SlotIndex(track.Slot);
                // Runs parallel to the track's Attachments, so one index fits both; a key without
                // a name becomes null and shows nothing.
                track.Resolved = Array.ConvertAll(track.Attachments, key => Attachment(track.Index, key.Name));
            }
        }
    }

    public IReadOnlyList<BoneDef> Bones { get; }
    public IReadOnlyList<SlotDef> Slots { get; }
    public IReadOnlyList<SkeletonAnimation> Animations { get; }

    public SkeletonAnimation? FindAnimation(string name)
    {
        foreach (var animation in Animations)
        {
            if (animation.Name == name)
                return animation;
        }
        return null;
    }

    public SlotDef? FindSlot(string name)
    {
        foreach (var slot in Slots)
        {
            if (slot.Name == name)
                return slot;
        }
        return null;
    }

    /// <summary>Finds an attachment by slot index and name.</summary>
    public Attachment? FindAttachment(int slot, string name) => _attachments.GetValueOrDefault((slot, name));

    internal int BoneIndex(string name) => IndexOf(Bones, static (bone, name) => bone.Name == name, name, "bone");

    internal int SlotIndex(string name) => IndexOf(Slots, static (slot, name) => slot.Name == name, name, "slot");

    /// <summary>Like <see cref="FindAttachment"/>, but a missing one is an error; no name gives nothing.</summary>
    internal Attachment? Attachment(int slot, string? name) =>
        name is null ? null : FindAttachment(slot, name) ?? throw Fault($"slot \"{Slots[slot].Name}\" has no attachment \"{name}\"");

    private int IndexOf<T>(IReadOnlyList<T> list, Func<T, string, bool> fits, string name, string kind)
    {
        for (var i = 0; i < list.Count; i++)
        {
            if (fits(list[i], name))
                return i;
        }
        throw Fault($"there is no {kind} \"{name}\"");
    }

    private ArgumentException Fault(string text) => new($"skeleton {Name}: {text}");
}
