public abstract partial class ClientLevelScene : Component
{
    /// <summary>What shakes the view.</summary>
    public Shock Shock { get; } = new();
}
