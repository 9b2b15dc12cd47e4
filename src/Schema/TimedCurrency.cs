namespace Proto;

public sealed partial class TimedCurrency
{
    /// <summary>Kept by the game once it has looked up the rules. Never sent, copied or compared.</summary>
    internal object? CachedRules { get; set; }
}
