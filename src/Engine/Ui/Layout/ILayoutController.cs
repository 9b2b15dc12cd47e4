namespace Brightoak.Engine;

/// <summary>Sets the size of its own object, or as an <see cref="ILayoutGroup"/> the place of its parts.</summary>
public interface ILayoutController
{
    void LayOutHorizontally();
    void LayOutVertically();
}
