/*
 * Passes readiness changes from the untyped slot to a typed callback. OnInitService may receive a
 * dependency that isn't ready yet, so work needing it belongs in OnDependencyReady.
 */
namespace Morrowen.Utils.Runtime.Services;

/// <summary>A service with one dependency.</summary>
public abstract class Service<T1> : ServiceBase
    where T1 : ServiceBase
{
    protected abstract void OnDependencyReady(ServiceRef<T1> t1, bool oldReady, bool newReady);
    protected internal abstract void OnInitService(ServiceRef<T1> t1);

    protected internal override void SetDependencyInternal(IServiceRef serviceRef, bool oldReady, bool newReady)
    {
        if (serviceRef is ServiceRef<T1> t1)
            OnDependencyReady(t1, oldReady, newReady);
    }
}
