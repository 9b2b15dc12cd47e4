/// <summary>Lifts a character's sprite off the ground for a moment.</summary>
public sealed class YOffsetComponentDef
{
    public YOffsetShapeDef? Shape;

    /// <summary>The health bar rises along.</summary>
    public bool OffsetHealthBar;
}
