/// <summary>A pool whose objects are made from one of their own kind.</summary>
public abstract class AmortizedSingleUsePool<T, TU> : AmortizedSingleUsePool<T, TU, TU>
    where T : notnull;
