using AudioWrappers.Core;

/// <summary>What all buttons share: click and hold events, their sounds, and a tween that draws attention while the button can be used.</summary>
public abstract class ButtonBase : Component, IPointerDown, IPointerUp, IPointerEnter, IPointerExit, IPointerClick
{
    public enum Sfx
    {
        None = 0,
        Select = 1,
        Back = 2,
        Tab = 3,
        StartBattle = 4,
        RewardCollect = 5,
        UseEnergyStone = 6,
    }

    protected const float TimeInvokeHold = 0.7f;

    public TweenAsset? _interactableTween;

    protected bool _interactable = true;
    protected bool _onClickEnabled = true;
    protected bool _onHoldEnabled = true;
    private Sfx _clickSfx = Sfx.Select;
    private Sfx _holdSfx;
    private Sequence? _interactableSequence;

    public Signal OnClick { get; } = new();
    public Signal OnHold { get; } = new();

    public virtual bool Interactable
    {
        get => _interactable;
        set
        {
            if (_interactableSequence is { } sequence && (value != _interactable || value != sequence.IsPlaying))
            {
                if (value)
                    sequence.Restart();
                else
                    sequence.Rewind();
            }
            _interactable = value;
        }
    }

    public static void PlaySfx(Sfx sfx)
    {
        var name = sfx switch
        {
            Sfx.Select => "play_ui_gen_button_select",
            Sfx.Back => "play_ui_gen_button_back",
            Sfx.Tab => "play_ui_gen_button_tab",
            Sfx.StartBattle => "play_ui_gen_button_startbattle",
            Sfx.RewardCollect => "play_ui_reward_collect",
            Sfx.UseEnergyStone => "play_ui_resource_energystone_use",
            _ => null,
        };
        if (name is not null)
            AudioWrapper.Instance?.PostEvent(name);
    }

    public void SetClickSfx(Sfx sfx) => _clickSfx = sfx;

    public void SetHoldSfx(Sfx sfx) => _holdSfx = sfx;

    public void ToggleClickAllowed(bool allowed) => _onClickEnabled = allowed;

    public void ToggleOnHoldAllowed(bool allowed) => _onHoldEnabled = allowed;

    public void PlayClickSfx() => PlaySfx(_clickSfx);

    public void PlayHoldSfx() => PlaySfx(_holdSfx);

    public abstract void OnPointerDown(PointerEvent e);
    public abstract void OnPointerUp(PointerEvent e);
    public abstract void OnPointerEnter(PointerEvent e);
    public abstract void OnPointerExit(PointerEvent e);
    public abstract void OnPointerClick(PointerEvent e);

    protected override void OnWake() => _interactableSequence = _interactableTween?.CreateSequence(Transform);

    protected override void OnDestroyed()
    {
        OnClick.Clear();
        OnHold.Clear();
        _interactableSequence?.Kill();
        _interactableSequence = null;
        _interactableTween = null;
    }
}
