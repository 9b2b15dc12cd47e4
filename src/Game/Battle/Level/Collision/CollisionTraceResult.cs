public enum CollisionTraceResult
{
    ReachedEnd = 0,
    StoppedEarly = 1,
}
