/// <summary>What happens at a moment of an attack, for eyes and ears only.</summary>
public sealed class TriggeredActComponentDef
{
    public TriggerType TriggerOn;

    /// <summary>Seconds after the moment.</summary>
    public float Delay;

    public VfxComponentDef? Vfx;
    public SfxComponentDef? Sfx;
    public AudioEventComponentDef? AudioEvent;
    public YOffsetComponentDef? YOffset;
}
