/*
 * Lets the player open a panel, pick an emote and see it in a bubble. A pick goes to Select, which
 * raises EmoteSelected, closes the panel and shows the emote in the bottom bubble. Emotes known
 * only by id come in through ShowTopEmote and ShowBottomEmote, which look them up in the same
 * EmoteIcons table. The close button and the panel are switched together by SetOpen.
 */
using Brightoak.UI;
using Proto;

/// <summary>The panel from which the player picks an emote, and the bubbles for their own (bottom) and the opponent's (top).</summary>
public sealed class EmoteSelector : Component, ITemplate
{
    private readonly EmoteIcons _emoteIcons = new();
    private InvisibleButton _closeButton = null!;
    private UiRect _layout = null!;
    private UiRect _iconLayout = null!;
    private UiRect _textLayout = null!;
    private EmoteBubble _topBubble = null!;
    private EmoteBubble _bottomBubble = null!;

    public event Action<EmoteId>? EmoteSelected;

    public ScalingButton ShowHideButton { get; private set; } = null!;

    public void Build(UiRect root)
    {
        root.Stretch();
        _topBubble = root.Widget<EmoteBubble>("Top bubble").At(Anchor.TopRight, -16, -184).Hidden();
        _bottomBubble = root.Widget<EmoteBubble>("Bottom bubble").At(Anchor.BottomLeft, 24, BottomLayoutDef.Height + 16).Hidden();
        // Active only while the panel is open, so the toggle it calls then closes the panel.
        _closeButton = root.Blocker().Hidden().Object.Add<InvisibleButton>();
        _closeButton.OnClick.Add(ToggleEmoteSelector);
        ShowHideButton = root.IconButton("icon_chat", size: 80, onClick: ToggleEmoteSelector).At(Anchor.BottomRight, -28, 216);

        _layout = root.Panel(PanelStyle.Dark).Width(620).At(Anchor.Bottom, 0, BottomLayoutDef.Height + 8).Hidden();
        _iconLayout = _layout.Grid(120, 104, 4);
        _textLayout = _layout.Grid(184, 68, 3, Theme.GapSmall);
        // Needs both grids, so it comes after they are made.
        Rebuild();
    }

    public void Rebuild()
    {
        // Clearing first lets Rebuild be called again without doubling the buttons.
        _iconLayout.ClearChildren();
        _textLayout.ClearChildren();
        foreach (var emote in _emoteIcons.Emotes)
        {
            if (emote.Icon is not null)
                _iconLayout.Tappable(() => Select(emote), emote.Id.ToString()).Face().Image(null, 100).Tinted(Color.White).Sprite =
                    emote.Icon;
            else if (emote.LocalizedText is not null)
                _textLayout.Button(ButtonRole.Neutral, emote.LocalizedText, () => Select(emote), ButtonSize.Small);
        }
    }

    public void ShowTopEmote(EmoteId id) => Show(_topBubble, id);

    public void ShowBottomEmote(EmoteId id) => Show(_bottomBubble, id);

    public void ShowEmoteSelector() => SetOpen(true);

    public void HideEmoteSelector() => SetOpen(false);

    /// <summary>
    /// The panel's own active flag is the open state; there is no second flag to keep in step.
    /// </summary>
    public void ToggleEmoteSelector() => SetOpen(!_layout.Object.ActiveSelf);

    private void Select(EmoteIcons.Emote emote)
    {
        EmoteSelected?.Invoke(emote.Id);
        HideEmoteSelector();
        // The player's own emote is shown right here, without waiting for an answer to the event.
        _bottomBubble.SetEmote(emote);
    }

    private void Show(EmoteBubble bubble, EmoteId id)
    {
        // An unknown id leaves the bubble as it was.
        if (_emoteIcons.TryGet(id, out var emote))
            bubble.SetEmote(emote);
    }

    private void SetOpen(bool open)
    {
        _closeButton.Object.SetActive(open);
        _layout.Object.SetActive(open);
    }
}
