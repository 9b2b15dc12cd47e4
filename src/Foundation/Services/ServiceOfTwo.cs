/*
 * The slot's type selects the overload, with T1 tested first. Each call reports one dependency, so
 * a service that needs both has to keep track of the other.
 */
namespace Morrowen.Utils.Runtime.Services;

/// <summary>A service with two dependencies.</summary>
public abstract class Service<T1, T2> : ServiceBase
    where T1 : ServiceBase
    where T2 : ServiceBase
{
    protected abstract void OnDependencyReady(ServiceRef<T1> t1, bool oldReady, bool newReady);
    protected abstract void OnDependencyReady(ServiceRef<T2> t2, bool oldReady, bool newReady);
    protected internal abstract void OnInitService(ServiceRef<T1> t1, ServiceRef<T2> t2);

    /// <summary>
    /// Rely on newReady here: DestroyService sends this notice before it clears the slot, whose
    /// IsReady can still be true.
    /// </summary>
    protected internal override void SetDependencyInternal(IServiceRef serviceRef, bool oldReady, bool newReady)
    {
        if (serviceRef is ServiceRef<T1> t1)
            OnDependencyReady(t1, oldReady, newReady);
        else if (serviceRef is ServiceRef<T2> t2)
            OnDependencyReady(t2, oldReady, newReady);
    }
}
