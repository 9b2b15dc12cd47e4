/*
 * Plays one emote, as a picture or as text, in a bubble that pops up, stays and fades. SetSprite
 * and SetText both go through Show, which activates the object and restarts two clocks. OnUpdate
 * derives scale and opacity from those clocks alone, then deactivates the object once it is fully
 * transparent.
 */
using Brightoak.UI;

/// <summary>Shows one emote for a while and fades out. A new emote replaces it and starts the time again.</summary>
public sealed class EmoteBubble : Component, ITemplate
{
    private const float ImageWidth = 150;
    private const float ExtraTextWidth = 50;
    private const float FadeTime = 0.2f;
    private const float PopTime = 0.25f;
    private static readonly Curve s_pop = Curve.Smooth((0, 0.5f), (0.6f, 1.12f), (1, 1));

    private UiImage _emoteImage = null!;
    private LocalizedRichText _emoteText = null!;
    private UiGroup _canvasGroup = null!;
    private float _shownAt;
    private float _startFadeAt;

    public void Build(UiRect root)
    {
        root.Backed(PanelStyle.Bubble).Sized(ImageWidth, 100);
        _canvasGroup = root.Group();
        _emoteImage = root.Image(null, 80).Tinted(Color.White);
        _emoteText = root.Heading();
    }

    public void SetEmote(EmoteIcons.Emote emote)
    {
        if (emote.Icon is not null)
            SetSprite(emote.Icon);
        else if (emote.LocalizedText is not null)
            SetText(emote.LocalizedText);
    }

    public void SetSprite(Sprite sprite)
    {
        Show(true);
        _emoteImage.Sprite = sprite;
        Object.Rect.Width(ImageWidth);
    }

    public void SetText(LocalizationGlobals.LocalizedKey text)
    {
        Show(false);
        _emoteText.Show(text);
        // The width is measured after the text is set, since it depends on the new phrase.
        Object.Rect.Width(_emoteText.PreferredSize().x + ExtraTextWidth);
    }

    protected override void OnUpdate()
    {
        Transform.LocalScale = Vec3.One * s_pop.At(MathF.Min((Clock.Time - _shownAt) / PopTime, 1));
        // Before the fade starts the value is above 1 and is clamped to 1. Then it falls: 0.1 s
        // into the 0.2 s fade it is 0.5, and at 0.2 s it reaches 0.
        _canvasGroup.Alpha = Math.Clamp(1 - (Clock.Time - _startFadeAt) / FadeTime, 0, 1);
        if (_canvasGroup.Alpha == 0)
            Object.SetActive(false);
    }

    private void Show(bool isImage)
    {
        Object.SetActive(true);
        _emoteImage.Object.SetActive(isImage);
        _emoteText.Object.SetActive(!isImage);
        _canvasGroup.Alpha = 1;
        _shownAt = Clock.Time;
        // Without ClientFeatures the duration is 0, so the fade starts at once.
        _startFadeAt = Clock.Time + (Init.Instance.Player.MetaGameSetup.ClientFeatures?.MultiplayerEmoteVisibleDuration ?? 0);
    }
}
