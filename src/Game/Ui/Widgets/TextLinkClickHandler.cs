/// <summary>Runs actions for clicks on the links in a label's text.</summary>
public class TextLinkClickHandler : Component, IPointerClick
{
    private readonly Dictionary<string, Action> _actions = [];
    private Label? _textRef;

    public event Action<string>? OnLinkClicked;

    public Label? TextRef => _textRef ??= Get<Label>();

    /// <summary>
    /// A second action for the same link replaces the first, whereas the event below takes any
    /// number of listeners.
    /// </summary>
    public void SetOnClick(string linkId, Action action) => _actions[linkId] = action;

    public void OnPointerClick(PointerEvent e)
    {
        if (e.Camera is not { } camera || TextRef?.LinkAt(e.Position, camera) is not { } linkId)
            return;
        // A link with no action of its own still reaches the event's listeners.
        _actions.GetValueOrDefault(linkId)?.Invoke();
        OnLinkClicked?.Invoke(linkId);
    }
}
