/// <summary>How a dragged row of pages comes to rest, for the menu's columns and for the slides of a carousel.</summary>
internal static class PageSnap
{
    /// <summary>How near to a page, in pages, a released row stops without an animation.</summary>
    private const float Nearby = 0.02f;

    /// <summary>Returns the page for a row that was let go at a position in pages: the nearest, or the next one if it was flicked.</summary>
    public static (int Page, bool Glides) FindRest(ScrollView row, float position, float flickSpeed)
    {
        if (row.Velocity.x < -flickSpeed)
            return ((int)MathF.Ceiling(position), true);
        if (row.Velocity.x > flickSpeed)
            return ((int)MathF.Floor(position), true);
        var nearest = (int)MathF.Round(position);
        return (nearest, MathF.Abs(position - nearest) >= Nearby);
    }

    /// <param name="share">Of the time that the row takes, from 0 to 1.</param>
    public static void Glide(ScrollView row, float from, float to, float share) =>
        row.HorizontalPosition = float.Lerp(from, to, Easing.ExpoEaseOut(share));
}
