/*
 * Installs a service in a fixed order: the slot is filled and checked for cycles, OnInitService
 * runs, then dependencies already ready are reported.
 */
namespace Morrowen.Utils.Runtime.Services;

/// <summary>The slot of a service with two dependencies.</summary>
public sealed class ServiceDefinition<T, TD1, TD2> : ServiceRef<T>
    where T : Service<TD1, TD2>
    where TD1 : ServiceBase
    where TD2 : ServiceBase
{
    public void SetService(T service, ServiceRef<TD1> a, ServiceRef<TD2> b)
    {
        BaseInitService(service, a, b);
        service.OnInitService(a, b);
        BasePostInitService();
    }
}
