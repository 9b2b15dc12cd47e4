using Brightoak.UI;

/// <summary>A button as wide as its list, for lists that are filled by copying one.</summary>
public sealed class DevRowButton : ScalingButton, ITemplate
{
    public void Build(UiRect root)
    {
        this.Styled(ButtonRole.Neutral, null).Height(80).Wide();
    }
}
