public abstract partial class Init
{
    /// <summary>
    /// Only this class and its subclasses set it; readers must expect null.
    /// </summary>
    public Player? Player { get; protected set; }
}
