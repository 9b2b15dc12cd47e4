using Brightoak.UI;

/// <summary>A button that steps through a ring of states, each with its own sprite and text. Click listeners see the new state.</summary>
public abstract class StateButton<T> : ScalingButton
    where T : struct
{
    public sealed class ButtonState(T index, int spriteIndex, LocalizationGlobals.LocalizedKey? text = null)
    {
        public T Index => index;
        public int SpriteIndex => spriteIndex;
        public LocalizationGlobals.LocalizedKey? Text => text;
        public ButtonState? Next { get; private set; }

        public void SetNextButton(ButtonState next) => Next = next;
    }

    private readonly Dictionary<T, ButtonState> _states = [];
    private UiImage _stateImage = null!;
    private Sprite?[] _stateSprites = [];
    private LocalizedRichText _text = null!;
    private T _currentStateIndex;

    public T CurrentStateIndex => _states[_currentStateIndex].Index;

    /// <summary>Builds the look: one plate for each sprite index, with the state's text on it.</summary>
    public void BuildPlates(params string[] plates)
    {
        _stateSprites = Array.ConvertAll(plates, UiArt.Get);
        _stateImage = this.Face().Background(plates[0]);
        DimmedOverlay = this.Face().Background("button_grey").Hidden().Object;
        _text = this.Face().Text(TextRole.Number).FontSize(28).Stretch(10, 4, 10, 12);
    }

    public void SetStates(params ButtonState[] states)
    {
        _states.Clear();
        for (var i = 0; i < states.Length; i++)
        {
            _states.Add(states[i].Index, states[i]);
            states[i].SetNextButton(states[(i + 1) % states.Length]);
        }

        if (states.Length > 0)
            _currentStateIndex = states[0].Index;
    }

    /// <summary>Returns false for the current state and for an unknown one.</summary>
    public bool SetWithoutInvoke(T value)
    {
        if (EqualityComparer<T>.Default.Equals(value, _currentStateIndex) || !_states.ContainsKey(value))
            return false;

        _currentStateIndex = value;
        UpdateState();
        return true;
    }

    public void Cycle()
    {
        if (_states.GetValueOrDefault(_currentStateIndex)?.Next is { } next)
            SetWithoutInvoke(next.Index);
    }

    public override void OnPointerClick(PointerEvent e)
    {
        if (!Interactable)
            return;

        Cycle();
        base.OnPointerClick(e);
    }

    protected override void OnStart()
    {
        base.OnStart();

        // A long press would cycle the state without telling the listeners.
        ToggleOnHoldAllowed(false);
        UpdateState();
    }

    private void UpdateState()
    {
        var state = _states.GetValueOrDefault(_currentStateIndex);
        _stateImage.Sprite = state is null ? null : _stateSprites[state.SpriteIndex];
        _text.Show(state?.Text ?? LocalizationEntries.EMPTY);
    }
}
