namespace Proto;

public sealed partial class Campaign
{
    public static partial class Types
    {
        public sealed partial class Area
        {
            /// <summary>Kept by the game once it has looked up the title. Never sent, copied or compared.</summary>
            internal object? TitleKey { get; set; }
        }
    }
}
