namespace Morrowen.Utils.Runtime.Extensions;

public static class RectTransformExtensions
{
    /// <summary>The rectangle's axis-aligned bounding box in the world.</summary>
    public static Rect GetWorldAABox(this UiRect rect) => rect.WorldBounds;

    /// <summary>The rectangle's axis-aligned bounding box on the screen.</summary>
    public static Rect GetScreenAABox(this UiRect rect, Camera camera)
    {
        Span<Vec3> corners = stackalloc Vec3[4];
        rect.WorldCorners(corners);
        Vec2 min = camera.WorldToScreen(corners[0]),
            max = min;
        foreach (var corner in corners[1..])
        {
            Vec2 seen = camera.WorldToScreen(corner);
            min = Vec2.Min(min, seen);
            max = Vec2.Max(max, seen);
        }
        return Rect.FromCorners(min, max);
    }

    /// <summary>The rectangle in units of its parent, measured from the parent's lower left corner.</summary>
    public static Rect GetRectInParentSpace(this UiRect rect) => rect.GetRectInParentSpace(rect.Rect);

    /// <summary>Moves an area from the rectangle's own space into that of its parent.</summary>
    public static Rect GetRectInParentSpace(this UiRect transform, Rect rect)
    {
        var offset = transform.LowerLeft + transform.Pivot * rect.Size + transform.AnchorMin * transform.GetParentSize();
        return new Rect(rect.Min + offset, rect.Size);
    }

    /// <summary>Zero without a parent that is a rectangle.</summary>
    public static Vec2 GetParentSize(this UiRect rect) => rect.Parent is UiRect parent ? parent.Size : Vec2.Zero;
}
