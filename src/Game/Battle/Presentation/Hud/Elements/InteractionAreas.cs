/*
 * Tells whether a screen point falls into an area that belongs to somebody else, and darkens that
 * area briefly as the answer. Build creates two lanes, SetMode registers them as areas 0 and 1,
 * and AddCustomArea adds others under their own ids. Hit and ShowFor set an area's timer, which
 * OnUpdate counts down and turns into the darkness of its image.
 */
using Brightoak.UI;

namespace LevelUi;

/// <summary>Areas of the screen that belong to one player each. An area darkens when somebody else aims into it.</summary>
public sealed class InteractionAreas : LevelUiBase, ITemplate
{
    public enum Mode
    {
        Unknown = 0,
        TwoVerticalLanes = 1,
    }

    private sealed class AreaValues(UiRect rect, UiImage? image)
    {
        public UiRect Rect => rect;
        public UiImage? Image => image;

        /// <summary>Seconds until the area is clear again; negative when it is.</summary>
        public float FadeTimerValue { get; set; } = -1;
    }

    public const float MAX_FADE = 0.15f;
    private const float MaxAlpha = 0.3f;

    private readonly Dictionary<int, AreaValues> _areas = [];
    private readonly List<UiRect> _twoVerticalLanes = [];

    public void Build(UiRect root)
    {
        root.Stretch().SiblingIndex = 0;
        var field = root.Box("Lanes").Stretch(0, 0, 0, BottomLayoutDef.BackdropHeight);
        for (var i = 0; i < 2; i++)
        {
            var lane = field.Wash(Color.Black.WithAlpha(0)).Object.Rect;
            // Lane 0 covers the left half of the field and lane 1 the right half.
            lane.AnchorMin = new Vec2(i * 0.5f, 0);
            lane.AnchorMax = new Vec2((i + 1) * 0.5f, 1);
            _twoVerticalLanes.Add(lane);
        }
    }

    /// <summary>
    /// Clears the areas first, so custom ones have to be added afterwards, and under ids other than
    /// 0 and 1. Any mode but TwoVerticalLanes throws and leaves no areas registered.
    /// </summary>
    public void SetMode(Mode mode)
    {
        _areas.Clear();
        if (mode != Mode.TwoVerticalLanes)
            throw new ArgumentOutOfRangeException(nameof(mode), mode, null);

        for (var i = 0; i < _twoVerticalLanes.Count; i++)
            AddCustomArea(i, _twoVerticalLanes[i]);
    }

    public void AddCustomArea(int customAreaId, UiRect? rect)
    {
        if (customAreaId < 0)
        {
            EngineLog.Write(LogLevel.Error, $"Invalid UI area id {customAreaId}");
            return;
        }

        if (rect is null)
            return;

        var image = rect.Object.Get<UiImage>();
        image?.Color = Color.Black.WithAlpha(0);
        // Throws if the id is already taken. An area without an image still counts in Hit but
        // shows no darkening.
        _areas.Add(customAreaId, new AreaValues(rect, image));
    }

    /// <summary>
    /// An unknown id is ignored. A duration above MAX_FADE holds the area at full darkness until
    /// that much is left.
    /// </summary>
    public void ShowFor(int customAreaId, float duration) => _areas.GetValueOrDefault(customAreaId)?.FadeTimerValue = duration;

    /// <summary>Returns whether the point lies in none of the other areas, and flashes those that it does lie in.</summary>
    public bool Hit(Vec2 screenPos, Camera? worldCamera, int validAreaId)
    {
        var isValid = true;
        foreach (var (id, area) in _areas)
        {
            if (id == validAreaId || !area.Rect.Contains(screenPos, worldCamera))
                continue;

            // The extra 0.1 seconds keep the area fully dark before the fade of 0.15 begins. The
            // loop goes on, so overlapping areas all flash.
            area.FadeTimerValue = MAX_FADE + 0.1f;
            isValid = false;
        }

        return isValid;
    }

    protected override void OnUpdate()
    {
        foreach (var area in _areas.Values)
        {
            // The frame in which the timer drops below zero still gets past this check and writes
            // an alpha of 0, so the area ends up fully clear.
            if (area.FadeTimerValue < 0)
                continue;

            area.FadeTimerValue -= Clock.Delta;
            var fade = Math.Clamp(area.FadeTimerValue / MAX_FADE, 0, 1);
            // Squaring makes the darkness fall quickly at first and then gently: with half the
            // fade left, the alpha is 0.075 instead of 0.15.
            area.Image?.Color = Color.Black.WithAlpha(MaxAlpha * fade * fade);
        }
    }
}
