namespace Morrowen.Utils.Runtime.Services;

/// <summary>The slot of a service with one dependency.</summary>
public sealed class ServiceDefinition<T, TD1> : ServiceRef<T>
    where T : Service<TD1>
    where TD1 : ServiceBase
{
    public void SetService(T service, ServiceRef<TD1> a)
    {
        BaseInitService(service, a);
        service.OnInitService(a);
        BasePostInitService();
    }
}
