namespace Proto.Vantor;

public sealed partial class AppConfiguration
{
    public static partial class Types
    {
        public sealed partial class Game
        {
            public static partial class Types
            {
                public sealed partial class FogOfWar
                {
                    /// <summary>Width over height.</summary>
                    public float CalcDesiredAspectRatio() => AspectRatioWidth / AspectRatioHeight;
                }
            }
        }
    }
}
