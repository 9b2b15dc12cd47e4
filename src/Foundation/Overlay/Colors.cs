/*
 * Holds fixed colours built from byte channels, and two checker properties that choose a colour by
 * a running counter. Reading a checker property advances the counter, so even a read in a debugger
 * shifts the pattern. ResetCheckerPattern sets the counter back, and the static constructor hands
 * it to EngineHost.OnReset.
 */
namespace Morrowen.DebugDraw;

/// <summary>The overlay's palette.</summary>
public static class Colors
{
    public static readonly Color Empty = new Color32(0, 0, 0, 0);
    public static readonly Color White = new Color32(255, 255, 255);
    public static readonly Color Black = new Color32(0, 0, 0);
    public static readonly Color Grey30 = new Color32(76, 76, 76);
    public static readonly Color Grey50 = new Color32(127, 127, 127);
    public static readonly Color Grey80 = new Color32(204, 204, 204);
    public static readonly Color Grey70 = new Color32(179, 179, 179);
    public static readonly Color Orange = new Color32(230, 140, 35);
    public static readonly Color DarkOrange = new Color32(190, 120, 30);
    public static readonly Color BrightOrange = new Color32(250, 150, 4);
    public static readonly Color Purple = new Color32(255, 0, 220);
    public static readonly Color Pink = new Color32(255, 50, 150);
    public static readonly Color BrightGreen = new Color32(120, 255, 120);
    public static readonly Color DarkGreen = new Color32(7, 67, 15);
    public static readonly Color Green = new Color32(18, 129, 34);
    public static readonly Color NeonGreen = new Color32(25, 255, 57);
    public static readonly Color Red255 = new Color32(255, 0, 0);
    public static readonly Color DarkRed = new Color32(166, 5, 5);
    public static readonly Color BrightRed = new Color32(255, 45, 45);
    public static readonly Color NeonYellow = new Color32(255, 251, 45);
    public static readonly Color Yellow = new Color32(190, 190, 20);
    public static readonly Color NeonBlue = new Color32(200, 200, 255);
    public static readonly Color BrightBlue = new Color32(20, 177, 230);
    public static readonly Color Blue = new Color32(18, 121, 230);
    public static readonly Color DarkBlue = new Color32(60, 66, 180);

    /// <summary>
    /// Only the parity counts. Testing the remainder against 0 also works for negative numbers,
    /// where -1 % 2 is -1, so the alternation survives an unchecked overflow.
    /// </summary>
    private static int _checkerIdx;

    /// <summary>
    /// An explicit static constructor runs before the first access to a static member, so the reset
    /// is registered before the counter can move.
    /// </summary>
    static Colors() => EngineHost.OnReset(ResetCheckerPattern);

    /// <summary>Alternates with each call. Both checker properties share one counter.</summary>
    public static Color CheckerBlackWhite => _checkerIdx++ % 2 == 0 ? White : Black;

    /// <summary>
    /// From a counter of 0, reading CheckerBlackWhite and then this gives White and then Grey50,
    /// not Grey80.
    /// </summary>
    public static Color CheckerGrey => _checkerIdx++ % 2 == 0 ? Grey80 : Grey50;

    public static void ResetCheckerPattern() => _checkerIdx = 0;
}
