/*
 * Keeps the chat's boxes in a column, oldest at the top, and drops the oldest once there are more
 * than MessageCount. AddMessage appends a box below the last one. Late messages, removals and
 * height changes only set flags that ask for RepositionMessages and ResizeMessagesRect, so many
 * changes can share one layout pass.
 */
using Brightoak.UI;

public partial class ClanChatPanel
{
    public const int MessageCount = 50;

    private const float RoomForButtons = 110;

    private readonly List<ChatMessage> _messages = [];
    private UiRect _messagesRoot = null!;
    private bool _resizeMessagesRect;
    private bool _repositionMessages;
    private float _messageBoxNextY;
    private long _latestTimestampReceived;

    public event Action? OnMessageReceivedEvent;

    /// <summary>The boxes that are shown, from the top.</summary>
    public IReadOnlyList<ChatMessage> Messages => _messages;

    private float TopSpacing => _clanDailyMessageBox.Object.ActiveSelf ? 80 : 50;

    private void AddMessage(ChatMessage box)
    {
        _messages.Add(box);
        box.HeightChangedEvent += OnHeightChanged;
        // A box older than the newest one belongs further up, so appending it isn't enough and the
        // column must be sorted.
        _repositionMessages |= box.TimeStamp < _latestTimestampReceived;
        _latestTimestampReceived = Math.Max(_latestTimestampReceived, box.TimeStamp);
        _resizeMessagesRect = true;
        Place(box);
        OnMessageReceivedEvent?.Invoke();
        if (_messages.Count <= MessageCount)
            return;

        // The oldest by time, which may be the box just added if it came late.
        var oldest = _messages.MinBy(static message => message.TimeStamp)!;
        _messages.Remove(oldest);
        Release(oldest);
        _repositionMessages = true;
    }

    private void ClearMessages()
    {
        _messages.ForEach(Release);
        _messages.Clear();
        // Without this, messages sent again after a clear would be dropped as duplicates.
        _receivedMessageIds.Clear();
        ChatLog.Clear();
        _latestTimestampReceived = 0;
        _resizeMessagesRect = true;
        RepositionMessages();
    }

    private void Release(ChatMessage box)
    {
        box.SetShown(false);
        // A reused box is subscribed again in AddMessage, so leaving this out would make it call
        // the handler twice.
        box.HeightChangedEvent -= OnHeightChanged;
    }

    private void OnHeightChanged() => _resizeMessagesRect = _repositionMessages = true;

    private void RepositionMessages()
    {
        _repositionMessages = false;
        _messageBoxNextY = -TopSpacing;
        // The id breaks ties, because List.Sort doesn't keep the order of equal elements.
        _messages.Sort(static (a, b) => (a.TimeStamp, a.MsgId).CompareTo((b.TimeStamp, b.MsgId)));
        _messages.ForEach(Place);
    }

    private void Place(ChatMessage box)
    {
        box.SetPositionY(_messageBoxNextY);
        // Positions go downwards as negative numbers: from -50, a box 70 high with a gap of 30
        // puts the next one at -150.
        _messageBoxNextY -= box.Height + box.SpacingY;
    }

    private void ResizeMessagesRect()
    {
        _resizeMessagesRect = false;
        var total = TopSpacing + _messages.Sum(static box => box.Height + box.SpacingY);
        // Never smaller than the visible area, and otherwise with spare room for the buttons.
        _messagesRoot.SetSizeKeepingAnchors(1, MathF.Max(_scrollRect.Viewport.Size.y, total + RoomForButtons));
    }
}
