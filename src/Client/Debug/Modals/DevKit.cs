/*
 * Wraps the general widgets for developer tools: captions bypass localization as plain text, and
 * buttons come small, wide and neutral unless another role is given.
 */
using Brightoak.UI;

/// <summary>Widgets of developer tools, whose captions are never translated.</summary>
internal static class DevKit
{
    public static ScalingButton DevButton(
        this UiRect parent,
        string caption,
        Action? onClick = null,
        ButtonRole role = ButtonRole.Neutral
    ) => parent.Button(role, DevText.Of(caption), onClick, ButtonSize.Small).Wide();

    public static void SetCaption(this ScalingButton button, string caption) => button.CaptionLabel().SetNonLocalizedText(caption);
}
