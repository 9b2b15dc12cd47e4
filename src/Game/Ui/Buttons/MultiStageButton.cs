/// <summary>A button that shows the next of its sprites on each click.</summary>
public class MultiStageButton : ScalingButton
{
    public UiImage? _stageImage;
    public List<Sprite?> _stageSprites = [];

    public int CurrentStageIndex { get; private set; }

    /// <summary>Returns false for an index that is out of range or already current.</summary>
    public bool SetWithoutInvoke(int value)
    {
        if (value < 0 || value >= _stageSprites.Count || value == CurrentStageIndex)
            return false;
        ShowStage(value);
        return true;
    }

    public override void OnPointerClick(PointerEvent e)
    {
        if (!Interactable)
            return;
        ShowStage(_stageSprites.Count == 0 ? -1 : (CurrentStageIndex + 1) % _stageSprites.Count);
        base.OnPointerClick(e);
    }

    protected override void OnStart()
    {
        base.OnStart();
        ShowStage(CurrentStageIndex);
    }

    private void ShowStage(int index)
    {
        CurrentStageIndex = index;
        _stageImage?.Sprite = _stageSprites.ElementAtOrDefault(index);
    }
}
