/// <summary>A resource box that only shows a count.</summary>
public class WarPointsBox(TopBarBoxHook hook) : TopBarBoxInstance(hook);
