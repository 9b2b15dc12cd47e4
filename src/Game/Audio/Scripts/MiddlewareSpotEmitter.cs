using AudioWrappers.Core;

/// <summary>Posts an event at a position in the scene, or acts on one that plays there.</summary>
public sealed class MiddlewareSpotEmitter : SoundTriggerHandler
{
    /// <summary>The event's name.</summary>
    public string MiddlewareEvent { get; set; } = "";

    /// <summary>Do <see cref="ActionOnEventType"/> to the event instead of sending it.</summary>
    public bool EnableActionOnEvent { get; set; }

    public bool OverrideSceneObject { get; set; }
    public SceneObject? NewTargetSceneObject { get; set; }
    public EventAction ActionOnEventType { get; set; } = EventAction.Stop;

    public override void HandleEvent(SceneObject? source)
    {
        var target = OverrideSceneObject && Exists(NewTargetSceneObject) ? NewTargetSceneObject : Object;
        if (EnableActionOnEvent)
            AudioWrapper.Instance?.PostEvent(MiddlewareEvent, target, ActionOnEventType);
        else
            AudioWrapper.Instance?.PostEvent(MiddlewareEvent, target);
    }
}
