/// <summary>One entry of the chat's column. Boxes are reused, so each setup sets all that the box shows.</summary>
public abstract class ChatMessage : Component
{
    /// <summary>
    /// The numeric order matters, because SetAlignment computes the anchor from it.
    /// </summary>
    public enum ChatMessageAlignment
    {
        Left,
        Middle,
        Right,
    }

    protected const float BoxWidth = 620;

    /// <summary>
    /// Asks for the height to be measured on the next update. Subclasses set it in Setup when their
    /// content may have changed size.
    /// </summary>
    protected bool _pendingResize;

    /// <summary>
    /// The players this box shows, by id, as last drawn. PatchPlayer ignores anybody else.
    /// </summary>
    private readonly Dictionary<string, ChatPlayerInfo> _describedPlayers = [];

    public event Action? HeightChangedEvent;

    public UiRect RectTransform => Object.Rect;
    public float Height { get; protected set; }
    public long TimeStamp { get; private set; }
    public long MsgId { get; private set; }

    /// <summary>The gap below the box.</summary>
    public virtual float SpacingY => 0;

    public void SetPositionY(float y) => RectTransform.AnchoredPosition = new Vec2(0, y);

    public void SetAlignment(ChatMessageAlignment alignment)
    {
        // Rejects undefined values, which would put the box outside its parent: 3 would give an
        // anchor of 1.5.
        if (!Enum.IsDefined(alignment))
            throw new ArgumentOutOfRangeException(nameof(alignment));
        // Left 0, Middle 1 and Right 2 become 0, 0.5 and 1 across; the 1 for y keeps the box
        // hanging from the top, as SetPositionY expects.
        RectTransform.AnchorMin = RectTransform.AnchorMax = RectTransform.Pivot = new Vec2((int)alignment / 2f, 1);
    }

    public ChatMessage SetTimestamp(long timeStamp)
    {
        TimeStamp = timeStamp;
        return this;
    }

    public ChatMessage SetMsgId(long msgId)
    {
        MsgId = msgId;
        return this;
    }

    /// <summary>Shows a player's new name or icon, if the box shows that player.</summary>
    public void PatchPlayer(ChatPlayerInfo newInfo)
    {
        // A player that isn't described gives null, which also counts as "not true" and returns
        // here.
        if (_describedPlayers.GetValueOrDefault(newInfo.id)?.AnythingChanged(newInfo) != true)
            return;
        _describedPlayers[newInfo.id] = newInfo;
        OnPlayerChanged(newInfo);
    }

    public virtual void OnMessageDeleted() { }

    protected virtual void OnPlayerChanged(ChatPlayerInfo newInfo) { }

    protected virtual void Resize() => Height = RectTransform.Size.y;

    /// <summary>Makes the box as high as its text and the margins around that.</summary>
    protected void FitTo(Label text, float margins)
    {
        // The text is measured at its current width, so that wrapped lines count. Empty text adds
        // nothing and leaves just the margins; text 40 high with margins of 70 makes a box of 110.
        var textHeight = text.Text == "" ? 0 : text.PreferredSize(text.Object.Rect.Size.x).y;
        Height = margins + (textHeight > 0 ? textHeight : 0);
        RectTransform.SetSizeKeepingAnchors(1, Height);
    }

    /// <summary>
    /// Replaces the players of the box's previous use. If an id occurs twice, the later entry wins.
    /// </summary>
    protected void Describe(params IEnumerable<ChatPlayerInfo> players)
    {
        _describedPlayers.Clear();
        foreach (var player in players)
            _describedPlayers[player.id] = player;
    }

    protected override void OnWake() => Height = RectTransform.Size.y;

    protected override void OnRectChanged() => _pendingResize = true;

    protected override void OnUpdate()
    {
        if (!_pendingResize)
            return;
        var before = Height;
        Resize();
        // Cleared after Resize, because setting the size can raise OnRectChanged, which would
        // otherwise ask for another resize on every update.
        _pendingResize = false;
        if (Height != before)
            HeightChangedEvent?.Invoke();
    }
}
