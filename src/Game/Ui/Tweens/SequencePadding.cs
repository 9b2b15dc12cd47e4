namespace Brightoak.UI;

internal static class SequencePadding
{
    public static Sequence Padded(this Sequence sequence, float before, float after, bool loop = false)
    {
        sequence.PrependInterval(before).AppendInterval(after);
        if (loop)
            sequence.Loops(-1);
        return sequence;
    }
}
