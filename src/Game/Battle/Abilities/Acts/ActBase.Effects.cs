public abstract partial class ActBase
{
    /// <summary>On a client: starts the effects on the act's character and ends them with the act.</summary>
    public abstract void TriggerAndTrackVfx(VfxSetupDef[]? vfxSetups, Vec2 dir);
}
