public abstract partial class Init
{
    /// <summary>Shows what lies over all dialogs.</summary>
    public Camera? UIModalParticleCamera { get; protected set; }
}
