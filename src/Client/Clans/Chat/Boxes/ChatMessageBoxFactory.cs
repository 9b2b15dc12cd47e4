using Brightoak.UI;

/// <summary>Builds the chat's boxes as its own children, and hands out again those that have been hidden.</summary>
public class ChatMessageBoxFactory : Component
{
    private readonly List<ChatMessage> _messageBoxes = [];

    public T GetMessageBox<T>()
        where T : ChatMessage, ITemplate, new()
    {
        if (_messageBoxes.OfType<T>().FirstOrDefault(static box => !box.Object.ActiveSelf) is { } unused)
        {
            unused.SetShown(true);
            return unused;
        }
        var created = Object.Rect.Widget<T>();
        _messageBoxes.Add(created);
        return created;
    }
}
