namespace Brightoak.Engine;

/// <summary>Sets the size of its own object, or as an <see cref="ILayoutGroup"/> the positions of its children.</summary>
public interface ILayoutController
{
    void LayOutHorizontally();
    void LayOutVertically();
}
