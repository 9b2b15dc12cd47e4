/*
 * Forwards shapes to DebugTools, taking world coordinates in the Draw methods and positions
 * relative to the scene's root in the Add methods.
 */
using System.Diagnostics;

/// <summary>Shapes for developers. An ordinary build leaves out the calls together with their arguments.</summary>
public abstract partial class NetworkBehaviour
{
    /// <summary>
    /// Must be defined where the calling code is compiled. Without it arguments are not evaluated,
    /// so they must have no side effects the game relies on.
    /// </summary>
    private const string Switch = "DRAW_BATTLE_OBJECTS";

    [Conditional(Switch)]
    public void DrawCircle(Vec2 center, float radius, Color color) => DebugTools.DrawCircle(center, radius, color);

    [Conditional(Switch)]
    public void DrawLine(Vec2 from, Vec2 to, Color color) => DebugTools.DrawLine(from, to, color);

    [Conditional(Switch)]
    public void Draw2DCross(Vec2 center, float radius, Color color) => DebugTools.Draw2DCross(center, radius, color);

    [Conditional(Switch)]
    public void DrawLineOffset(Vec2 from, Vec2 to, float offset, Color color) => DebugTools.DrawLineOffset(from, to, offset, color);

    /// <summary>
    /// With the root at (100, 0), the point (5, 5) is drawn at (105, 5).
    /// </summary>
    [Conditional(Switch)]
    public void AddLine(Vec2 from, Vec2 to, Color color) => DrawLine(from + SceneOffset, to + SceneOffset, color);

    [Conditional(Switch)]
    public void AddCircle(Vec2 center, float radius, Color color) => DrawCircle(center + SceneOffset, radius, color);
}
