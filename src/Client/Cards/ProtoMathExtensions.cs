/// <summary>
/// Applies a 2D placement message to a rectangle, limited to the parts that the mask selects.
/// </summary>
public static class ProtoMathExtensions
{
    [Flags]
    public enum Uniform2dTrsMask
    {
        None = 0,
        PosX = 1,
        PosY = 2,
        Angle = 4,
        Scale = 8,
        Position = PosX | PosY,
        All = 255,
        /// <summary>
        /// Clears bits 1 and 2 and keeps the others, so Angle and Scale still match.
        /// </summary>
        AllButPosition = ~Position,
    }

    /// <summary>Places a rectangle. An unset scale counts as 1.</summary>
    public static void ApplyTo(this Proto.Math.Uniform2dTRS trs, UiRect transform, Uniform2dTrsMask mask = Uniform2dTrsMask.All)
    {
        // Starts from the current position, so an axis outside the mask keeps its value; a
        // selected axis without a Position becomes 0.
        var position = transform.AnchoredPosition;
        if (mask.HasFlag(Uniform2dTrsMask.PosX))
            position.x = trs.Position?.X ?? 0;
        if (mask.HasFlag(Uniform2dTrsMask.PosY))
            position.y = trs.Position?.Y ?? 0;
        transform.AnchoredPosition = position;

        if (mask.HasFlag(Uniform2dTrsMask.Angle))
            transform.LocalRotation = Rotation.FromEuler(0, 0, trs.RotationDegrees);
        if (mask.HasFlag(Uniform2dTrsMask.Scale))
            transform.LocalScale = Vec3.One * (trs.Scale > 0 ? trs.Scale : 1);
    }
}
