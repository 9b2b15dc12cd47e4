namespace Brightoak.Engine;

/// <summary>Places the children of its object.</summary>
public interface ILayoutGroup : ILayoutController;
