// TODO: runs the menu tutorials.
public partial class TutorialRunner
{
    public static TutorialRunner Instance { get; } = new();

    public bool CanOnClickHold(Proto.UIElementId elementId) => true;
}
