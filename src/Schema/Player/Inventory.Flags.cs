/*
 * Tells what a player has seen or unlocked by testing one bit, whose position is the number of the
 * enum value.
 */
using Google.Protobuf.Collections;
using Proto.Tutorial;

namespace Proto.Player;

public sealed partial class Inventory
{
    public bool HasSeenTutorial(TutorialId tutorial) => HasBit(TutorialsSeen, (int)tutorial);

    public bool HasUnlockedFeature(FeatureId feature) => HasBit(FeaturesMask, (int)feature);

    public bool HasStickyBit(Types.ClientStickyBitsType stickyBit) => HasBit(ClientStickyBits, (int)stickyBit);

    public bool HasSeenDialogue(DialogueId dialogueId) => HasBit(DialoguesSeenBitmask, (int)dialogueId);

    public bool HasSeenStory(StoryId storyId) => HasBit(StoriesSeenBitmask, (int)storyId);

    /// <summary>
    /// A shift of a ulong uses only the low six bits of id, so the list overload can pass its id
    /// whole: 70 picks word 1, then bit 6.
    /// </summary>
    private static bool HasBit(ulong mask, int id) => (mask >> id & 1) != 0;

    /// <summary>Words past the end are all zero.</summary>
    private static bool HasBit(RepeatedField<ulong> masks, int id) => id >= 0 && id / 64 < masks.Count && HasBit(masks[id / 64], id);
}
