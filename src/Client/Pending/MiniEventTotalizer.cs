// TODO: the progress of a mini event. It stands in the lower right corner of the banner and has 400 x 90 at most.
public partial class MiniEventTotalizer : Component, Brightoak.UI.ITemplate
{
    public void Build(UiRect root) { }

    public void Setup(Proto.LiveOps.MiniEvents.Types.MiniEvent miniEvent) { }

    public void SetCurrentQuest() { }

    public bool ShowNotification() => false;
}
