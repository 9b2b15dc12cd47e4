/// <summary>
/// Lifts the bars of those who stand behind others. A small enemy's bar would otherwise lie across the face of the hero before it, and seem
/// to be the hero's.
/// </summary>
public sealed class HealthBarPlaces
{
    private readonly record struct Place(HealthBar Bar, Vec2 Feet, float Height, bool CanHide);

    private const float SecondsBetweenLooks = 0.1f,
        LiftPerSecond = 400;

    // In world units.
    private const float HalfWidth = 62,
        Chest = 45,
        BarHeight = 12,
        Gap = 24;

    private readonly List<Place> _places = [];
    private readonly List<(HealthBar Bar, float Lift)> _lifts = [];
    private float _sinceLook;

    /// <summary>Once a frame, after the characters.</summary>
    public void Update(List<CharacterGo> characters)
    {
        _sinceLook += Clock.Delta;
        if (_sinceLook >= SecondsBetweenLooks)
        {
            _sinceLook = 0;
            Look(characters);
        }
        var step = LiftPerSecond * Clock.Delta;
        foreach (var (bar, lift) in _lifts)
        {
            if (Exists(bar))
                bar.Lift = Math.Clamp(lift, bar.Lift - step, bar.Lift + step);
        }
    }

    private void Look(List<CharacterGo> characters)
    {
        _places.Clear();
        _lifts.Clear();
        foreach (var character in characters)
        {
            if (character.HealthBar is { IsShown: true } bar)
                _places.Add(new Place(bar, character.Transform.Position, bar.Height, !AttackArrows.IsLarge(character)));
        }
        foreach (var place in _places)
        {
            var lift = LiftOf(place);
            if (lift > 0 || place.Bar.Lift > 0)
                _lifts.Add((place.Bar, lift));
        }
    }

    /// <summary>Up to above the bar of the one in front.</summary>
    private float LiftOf(in Place place)
    {
        var y = place.Feet.y + place.Height;
        var top = y;
        foreach (var other in _places)
        {
            if (
                other.CanHide
                && other.Feet.y < place.Feet.y
                && MathF.Abs(other.Feet.x - place.Feet.x) < HalfWidth
                && y > other.Feet.y + Chest
                && y < other.Feet.y + other.Height + BarHeight
            )
                top = MathF.Max(top, other.Feet.y + other.Height + Gap);
        }
        return top - y;
    }
}
