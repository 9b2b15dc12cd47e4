/// <summary>A size forwarder that also passes on the layout steps.</summary>
public class LayoutControllerFwd : LayoutElementFwd, ILayoutController
{
    public ILayoutController? _realControllerTarget;

    public void LayOutHorizontally() => _realControllerTarget?.LayOutHorizontally();

    public void LayOutVertically() => _realControllerTarget?.LayOutVertically();
}
