/*
 * Builds the objects of a timed slide and fills the fields that the state machine in the other
 * half of the class switches on and off. The texts, clock and ended block share one info
 * container, while the sticker, info button and badge sit on the face itself. The states are
 * created at the end, when all they touch exists.
 */
using Brightoak.UI;
using static LocalizationGlobals;

public abstract partial class BaseTimedBanner : ITemplate
{
    private const float InfoWidth = 390;

    /// <summary>
    /// An override has to call this first, or the fields stay null and there are no states to
    /// enter.
    /// </summary>
    public virtual void Build(UiRect root)
    {
        _button = root.AsSlide(OnClick, out _imageLoader);
        var face = _button.Face();

        // The server's offsets are positions in this block, so it has no layout.
        var info = _infoContainer = face.Box("Info").Sized(InfoWidth, 180).At(Anchor.Left, 28);
        modeNameText = info.Title().Left().FontSize(42).Sized(InfoWidth, 52).At(Anchor.TopLeft);
        // Starts 52 below the top, just under the title, which is 52 high.
        _descriptionText = info.Body().Aligned(TextAlign.TopLeft).FontSize(25).Fitted().Sized(InfoWidth, 60).At(Anchor.TopLeft, 0, -52);
        _clockTimer = info.Timer(LocalizationEntries.UI_ENDS_IN, width: 236).At(Anchor.BottomLeft, 0, -2);
        _comingSoonText = info.Heading(LocalizationEntries.MSG_COMING_SOON)
            .Left()
            .Tinted(Theme.Gold)
            .Sized(InfoWidth, 50)
            .At(Anchor.BottomLeft, 0, 8);
        _onEndedElements = info.Box("Ended").Sized(InfoWidth, 100).At(Anchor.BottomLeft, 0, 16);
        _onEndedElements.Heading(AppTexts.General("ui:banner_ended")).Left().Tinted(Theme.Gold).Sized(InfoWidth, 50).At(Anchor.TopLeft);
        _newEventSoonText = _onEndedElements
            .Body(AppTexts.General("ui:banner_new_event_soon"))
            .Left()
            .Fitted()
            .Sized(InfoWidth, 44)
            .At(Anchor.BottomLeft);

        face.Tag(AppTexts.General("ui:banner_live"), out var sticker);
        _liveSticker = sticker.At(Anchor.BottomRight, -22, 20).Pulsing().Object;
        _infoButton = face.IconButton("icon_info", ButtonRole.Neutral, 56, OnInfoButtonClick).At(Anchor.TopRight, -16, -16);
        _notificationBadge = face.Badge(false);
        // Has to follow the badge, because CreateStates adds a getter to it.
        CreateStates();
    }
}
