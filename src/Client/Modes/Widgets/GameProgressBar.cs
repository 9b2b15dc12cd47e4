/*
 * Draws a progress track with a gold fill, an optional blue fill, evenly spaced division lines and
 * a goal icon at the right end. Both Setup overloads lead to SetupInternal, which updates the
 * goal, the fills, the shadow at the gold fill's edge and the lines. SetupGoal can also be called
 * alone to change only the icon. Progress values are fractions of the track, and the second is a
 * total measured from the same start, not an amount added to the first.
 */
using Brightoak.UI;

/// <summary>A bar with one or two fill levels, gradations, and a chest or a trophy milestone at its end.</summary>
public class GameProgressBar : Component, ITemplate
{
    public sealed class GoalParams
    {
        public enum Type
        {
            None = 0,
            Chest = 1,
            TrophyMilestone = 2,
        }

        public Type GoalType { get; set; }

        /// <summary>The goal has been reached.</summary>
        public bool ShowChecked { get; set; }
        public string ChestId { get; set; } = "";
        public Proto.Config.TrophyProgress.Types.Item? TrophyMilestone { get; set; }
    }

    /// <summary>
    /// The shadow is hidden near both ends of the track and when blue reaches less than 0.02 past
    /// gold.
    /// </summary>
    private const float BAR_1_MIN_FOR_SHADOW = 0.02f,
        BAR_1_MAX_FOR_SHADOW = 0.93f,
        BAR_DIFF_MIN_FOR_SHADOW = 0.02f;

    private readonly List<UiImage> _gradationLines = [];
    private UiImage _barTop1 = null!;
    private UiImage _barTop2 = null!;
    private UiImage _barShadow = null!;
    private UiImage _gradationLineTemplate = null!;
    private UiImage _checkmark = null!;
    private UiImage _chestImage = null!;
    private TrophyMilestone _trophyMilestone = null!;

    public void Build(UiRect root)
    {
        root.Sized(400, 60).Wide();
        var track = root.Background("bar_frame").Stretch(0, 12, 40, 12).Object.Rect.Box("Track").Stretch(4);
        _barTop2 = track.Background("bar_blue");
        _barTop1 = track.Background("bar_gold");
        _barShadow = Line(track, 6, 0.35f);
        _gradationLineTemplate = Line(track, 3, 0.6f);
        var goal = root.Box("Goal").Sized(76, 76).At(Anchor.Right, 0, 4);
        _chestImage = goal.Image(null, 84);
        _trophyMilestone = goal.Widget<TrophyMilestone>();
        _checkmark = goal.Image("icon_check", 52).Tinted(Theme.GoodBright).At(Anchor.BottomRight, 8, -8);

        static UiImage Line(UiRect parent, float width, float alpha) =>
            parent.Widget<UiImage>(
                (line, rect) =>
                {
                    rect.Stretch().SizeDelta = new Vec2(width, 0);
                    line.Tinted(Theme.Ink.WithAlpha(alpha)).CatchesPointer = false;
                },
                $"Line {width}"
            );
    }

    /// <summary>
    /// Passing 0 as the second progress disables the blue bar and the shadow too, since blue then
    /// never reaches past gold.
    /// </summary>
    public void Setup(float progress, int numGradations, GoalParams goal) => SetupInternal(progress, 0, numGradations, goal);

    public void Setup(float progress1, float progress2, int numGradations, GoalParams goal) =>
        SetupInternal(progress1, progress2, numGradations, goal);

    public void SetupGoal(GoalParams goal)
    {
        // A milestone goal without its item counts as no goal, so neither the badge nor the
        // checkmark appears.
        var milestone = goal.GoalType == GoalParams.Type.TrophyMilestone ? goal.TrophyMilestone : null;
        var isChest = goal.GoalType == GoalParams.Type.Chest;
        _checkmark.SetShown(goal.ShowChecked && (isChest || milestone is not null));
        _chestImage.SetShown(isChest);
        _trophyMilestone.SetShown(milestone is not null);
        if (isChest)
            Init.Instance.LoadSpriteFromAddress(_chestImage, Globals.GetChestSpriteAddressById(goal.ChestId));
        if (milestone is not null)
            _trophyMilestone.Setup((int)milestone.RequiredTrophies, milestone.RequirementIcon, (int)milestone.RequirementLevel);
    }

    private void SetupInternal(float progress1, float progress2, int numGradations, GoalParams goal)
    {
        SetupGoal(goal);
        Fill(_barTop1, progress1);
        Fill(_barTop2, progress2);
        // With 0.5 and 0.6 the shadow shows at 0.5; with 0.95 and 1 it stays hidden, because 0.95
        // is above 0.93.
        _barShadow.Enabled =
            progress1 is >= BAR_1_MIN_FOR_SHADOW and <= BAR_1_MAX_FOR_SHADOW && progress2 - progress1 >= BAR_DIFF_MIN_FOR_SHADOW;
        PlaceLine(_barShadow, progress1);
        // Four gradations give three inner lines, at 0.25, 0.5 and 0.75. One or none gives no
        // line, and Math.Max keeps the count from going negative, which Enumerable.Range would
        // reject by throwing.
        _gradationLines.ShowRows(
            _gradationLineTemplate,
            Enumerable.Range(1, Math.Max(0, numGradations - 1)),
            (line, k) => PlaceLine(line, (float)k / numGradations)
        );
    }

    private static void Fill(UiImage bar, float progress)
    {
        // Below the smallest width the rounded ends would overlap.
        bar.Enabled = progress > 0;
        bar.Object.Rect.AnchorMax = new Vec2(Math.Clamp(progress, 0.06f, 1), 1);
    }

    /// <summary>
    /// Equal left and right anchors leave the line's width to the SizeDelta set in Line.
    /// </summary>
    private static void PlaceLine(UiImage line, float x)
    {
        line.Object.Rect.AnchorMin = new Vec2(x, 0);
        line.Object.Rect.AnchorMax = new Vec2(x, 1);
    }
}
