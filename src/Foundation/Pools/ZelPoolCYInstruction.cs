namespace Brightoak.ZelPooling;

public static class ZelPoolCYInstruction
{
    /// <summary>Keeps a routine waiting while requested pools are not ready.</summary>
    public sealed class WaitForPreloadCompletion : WaitObject
    {
        public override bool KeepWaiting => ZQPoolManager.Instance is { IsPreloadingDone: false };
    }
}
