/*
 * Builds a text column with a hidden button, which its owner then places, sizes and fills.
 * ShowButton(true) has to come before SetButtonText and SetButtonAction, because RequireButton
 * turns down a hidden button. While the box is up, OnUpdate lets the Enter key press the button
 * unless a modal takes precedence.
 */
using Brightoak.UI;
using static LocalizationGlobals;

namespace TutorialUI;

/// <summary>A box with a text and perhaps a button, as high as its content unless it is given a height. Lengths are screen pixels.</summary>
public class MessageBox : Component, ITemplate
{
    protected const float Margin = 26;

    private ScalingButton _button = null!;

    public LocalizedRichText Text { get; private set; } = null!;

    public virtual void Build(UiRect root)
    {
        root.AsColumn(Theme.Gap, Anchor.Center).Backed(PanelStyle.Bubble).Padding(Margin).At(Anchor.Center);
        root.Object.Get<SizeFitter>()!.Horizontal = FitMode.Keep;
        Text = root.Body().FontSize(31);
        _button = root.Button(ButtonRole.Confirm, null, size: ButtonSize.Small).Sized(220, 76).Hidden();
    }

    /// <param name="height">Negative to fit the text.</param>
    public void SetPosition(Vec2 pos, Vec2 pivot, float width, float height, float textHeightPadding)
    {
        Object.Rect.Pivot = pivot;
        // The position is converted into the parent's space and is where the pivot lands: pivot
        // (0, 1) puts the top left corner there.
        Transform.LocalPosition = Transform.Parent!.PointFromScreen(pos);
        SetSize(width, height, textHeightPadding);
    }

    /// <param name="textHeightPadding">In canvas units.</param>
    public void SetSize(float width, float height, float textHeightPadding)
    {
        Object.Rect.SizeDelta = Transform.Parent!.SizeFromScreen(new Vec2(width, MathF.Max(height, 0)));
        // A negative height counts as 0 above and leaves the real height to the fitter; from 0 up
        // the given height is kept.
        Get<SizeFitter>()!.Vertical = height >= 0 ? FitMode.Keep : FitMode.Preferred;
        // The extra padding is split between top and bottom: 20 gives 26 + 10 = 36 on each.
        // Padding set earlier is overwritten.
        Object.Rect.Padding(Margin, Margin + textHeightPadding / 2, Margin, Margin + textHeightPadding / 2);
    }

    /// <param name="horAlign">Negative for left, 0 for centred, positive for right.</param>
    public void SetTutorialText(string text, int horAlign) => SetText(LOC_TUTORIAL_TEXTS, text, horAlign);

    public void SetDialogueText(string text, int horAlign) => SetText(LocalizationEntries.LOC_DIALOGUE_TEXTS, text, horAlign);

    public void ShowButton(bool show) => _button.Object.SetActive(show);

    public void SetButtonText(string text) => RequireButton()?.CaptionLabel().SetLocalizationReference(LOC_TUTORIAL_TEXTS, text);

    public void SetButtonAction(Action clickAction) => RequireButton()?.OnClick.Add(clickAction);

    protected override void OnUpdate()
    {
        // Some lessons stand above modals and others below. An error always comes first.
        var modal = Init.Instance.GetTopModal(true);
        // A system modal takes Enter whatever its order. Another modal does so if it sorts higher:
        // order 600 beats a box on a canvas at 490, but not one at 800. With no modal, or no
        // canvas to compare, the result is false.
        var comesLater = modal is { IsSystemModal: true } || modal?.Canvas.SortingOrder > Object.GetInParents<UiCanvas>()?.SortingOrder;
        if (_button.ActiveAndEnabled && !comesLater)
            _button.PressByEnterKey();
    }

    private void SetText(string table, string entry, int horAlign)
    {
        Text.SetLocalizationReference(table, entry);
        Text.Align = horAlign switch
        {
            < 0 => TextAlign.Left,
            0 => TextAlign.Center,
            _ => TextAlign.Right,
        };
    }

    private ScalingButton? RequireButton()
    {
        // Looks at the button's own switch and not its parents', so a box can be set up while a
        // parent is inactive. On null the callers skip their change.
        if (_button.Object.ActiveSelf)
            return _button;

        EngineLog.Write(LogLevel.Error, "TutorialBox does not have a button");
        return null;
    }
}
