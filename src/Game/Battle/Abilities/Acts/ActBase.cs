/// <summary>Something that a character does for a while.</summary>
public abstract partial class ActBase;
