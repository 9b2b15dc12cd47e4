/// <summary>Says where an event comes from.</summary>
public class AudioEventArgs(SceneObject? sourceSceneObject) : EventArgs
{
    public SceneObject? SourceSceneObject { get; } = sourceSceneObject;
    public string MappedEventName { get; set; } = "";
}
