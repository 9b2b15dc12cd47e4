namespace Morrowen.Utils.Runtime.Services;

/// <summary>The place of a service that needs one other.</summary>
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
