// TODO: the bar that replaces the page buttons while gear is picked for salvage. The menu builds it on its canvas; it places itself.
public partial class MultiSalvageBottomPanel : Component, Brightoak.UI.ITemplate
{
    public void Build(UiRect root) { }
}
