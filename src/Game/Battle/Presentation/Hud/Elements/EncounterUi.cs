/*
 * Draws the level's progress as a vertical row of dots with a pulsing ring around the current one.
 * SetupEncounterDots creates the dots from the encounters and marks the current one, and
 * AdvanceToNextEncounterDot colors those left behind and moves the mark or hides everything after
 * the last. The dots and the encounters share their indices, and _currentEncounterDot points into
 * both. OnUpdate uses it to place and animate the ring.
 */
using Brightoak.UI;
using LevelData;

namespace LevelUi;

/// <summary>A column of dots, one for each encounter of the level, that the player climbs from the bottom.</summary>
public sealed class EncounterUi : LevelUiBase, ITemplate
{
    private const string BossIcon = "boss_icon";
    private const float CurrentEncounterPulseTime = 0.8f;
    private const float DotPitch = 41;
    private const float DotSize = 28;
    private const float BossDotSize = 52;
    private const float RestingScale = 0.75f;
    private static readonly Color s_completedEncounterDotColor = Color.FromHex("ACFF5A");

    private readonly List<UiImage> _levelEncounterDots = [];
    private IReadOnlyList<EncounterInfo> _encounters = [];
    private UiRect _panel = null!;
    private UiImage _currentEncounterRing = null!;
    private int _currentEncounterDot;
    private float _pulseTimer;

    public void Build(UiRect root)
    {
        root.Stretch();
        _panel = root.Box("Panel").Sized(40, DotPitch).At(Anchor.TopLeft, 16, -LevelUiMaster.TopPanelHeight - 116).Hidden();
        _panel.Background("shade").Stretch(0, -4, 0, -4);
        // The ring is a child of the root, not of the panel, so it has to be shown, hidden and
        // moved separately from the dots.
        _currentEncounterRing = root.Image(null, DotSize).Hidden();
    }

    public void SetupEncounterDots(IReadOnlyList<EncounterInfo> encounters)
    {
        // A copy, so that later changes to the caller's list can't shift the indices shared with
        // the dots.
        _encounters = [.. encounters];
        _panel.Height(encounters.Count * DotPitch);
        foreach (var encounter in encounters)
        {
            var dot = _panel.Image(null);
            var size = encounter.icon == BossIcon ? BossDotSize : DotSize;
            // The count before the dot is added serves as its index: the centers lie 20.5, 61.5
            // and 102.5 units above the panel's bottom, half a pitch in from either end.
            dot.Object.Rect.Place(new Vec2(0.5f, 0), new Vec2(0, (_levelEncounterDots.Count + 0.5f) * DotPitch), new Vec2(size, size));
            dot.Transform.LocalScale = Vec3.One * RestingScale;
            LoadSprite(dot, encounter.icon);
            _levelEncounterDots.Add(dot);
        }

        ShowEncounterDots(true);
        // Needs at least one encounter, because the current index is used on both lists.
        SetCurrentEncounterDot(_currentEncounterDot);
    }

    /// <summary>
    /// Valid after SetupEncounterDots, for an index within the list. It restores full size and
    /// white but leaves the previous dot as it is; AdvanceToNextEncounterDot has restyled that one
    /// before calling.
    /// </summary>
    public void SetCurrentEncounterDot(int newEncounterDot)
    {
        _currentEncounterDot = newEncounterDot;
        _levelEncounterDots[newEncounterDot].Color = Color.White;
        _levelEncounterDots[newEncounterDot].Transform.LocalScale = Vec3.One;
        LoadSprite(_currentEncounterRing, _encounters[newEncounterDot].icon + "_outline");
    }

    /// <summary>Returns false before the dots are set up, so that the caller tries again.</summary>
    public bool AdvanceToNextEncounterDot(int newCurrentIndex)
    {
        if (_levelEncounterDots.Count == 0)
            return false;

        // An index past the end counts as "all done". With 4 dots and the current one at 1, a new
        // index of 3 completes dots 1 and 2 and marks 3, while 4 or more completes 1 to 3 and
        // hides the column.
        var index = Math.Min(newCurrentIndex, _levelEncounterDots.Count);
        for (var i = _currentEncounterDot; i < index; i++)
        {
            _levelEncounterDots[i].Color = s_completedEncounterDotColor;
            _levelEncounterDots[i].Transform.LocalScale = Vec3.One * RestingScale;
        }

        _pulseTimer = 0;
        if (index < _levelEncounterDots.Count)
            SetCurrentEncounterDot(index);
        else
            ShowEncounterDots(false);
        return true;
    }

    public void ShowEncounterDots(bool show)
    {
        _currentEncounterRing.Object.SetActive(show);
        _panel.Object.SetActive(show);
    }

    protected override void OnUpdate()
    {
        if (_levelEncounterDots.Count == 0)
            return;

        // The remainder wraps the timer into 0 to 0.8 seconds. Halfway, at 0.4, the ring is at
        // scale 1.4 and half transparent; for a boss the scale is 1.96.
        _pulseTimer = (_pulseTimer + Clock.Delta) % CurrentEncounterPulseTime;
        var pulse = _pulseTimer / CurrentEncounterPulseTime;
        var size = _encounters[_currentEncounterDot].icon == BossIcon ? 1.4f : 1;
        _currentEncounterRing.Transform.Position = _levelEncounterDots[_currentEncounterDot].Transform.Position;
        _currentEncounterRing.Transform.LocalScale = Vec3.One * (size * float.Lerp(1, 1.8f, pulse));
        _currentEncounterRing.RenderAlpha = 1 - pulse;
    }

    private static void LoadSprite(UiImage image, string name) =>
        Init.Instance.LoadSpriteFromAddress(image, $"{Globals.INGAME_ENCOUNTER_ADDRESS}/{name}.png", null, true);
}
