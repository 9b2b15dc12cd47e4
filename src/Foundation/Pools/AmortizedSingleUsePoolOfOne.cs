/// <summary>A pool whose objects are cloned from a prototype.</summary>
public abstract class AmortizedSingleUsePool<T, TU> : AmortizedSingleUsePool<T, TU, TU>
    where T : notnull;
