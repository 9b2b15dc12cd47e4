/*
 * Keeps colour and attachment twice: the slot's own values, which last, and the shown ones. For
 * each pose SkeletonView calls Rest to copy the first over the second and then Follow to apply a
 * track, so an ended animation leaves no trace.
 */
namespace Brightoak.Engine;

/// <summary>A slot of a shown skeleton. What is set here lasts; animations change only what is shown while they play.</summary>
public sealed class Slot
{
    private Attachment? _ownAttachment,
        _attachment;
    private Color _ownColor,
        _color;

    internal Slot(SlotDef def, Bone bone, Attachment? attachment)
    {
        Def = def;
        Bone = bone;
        _ownAttachment = attachment;
        _ownColor = def.Color;
        Rest();
    }

    public SlotDef Def { get; }
    public string Name => Def.Name;
    public Bone Bone { get; }

    public Color Color
    {
        get => _color;
        set => _ownColor = _color = value;
    }

    public Attachment? Attachment
    {
        get => _attachment;
        set => _ownAttachment = _attachment = value;
    }

    internal void Rest()
    {
        _color = _ownColor;
        _attachment = _ownAttachment;
    }

    internal void Follow(SlotTrack track, float time)
    {
        if (track.Color is { } color)
            _color = _ownColor * color.At(time);
        // Searches backwards for the last key that is due, so keys must be in time order. With
        // keys at 0 and 0.5, time 0.7 takes the second; before the first key, Rest's attachment
        // stays.
        for (var i = track.Attachments.Length - 1; i >= 0; i--)
        {
            if (track.Attachments[i].Time > time)
                continue;
            _attachment = track.Resolved[i];
            return;
        }
    }
}
