namespace Morrowen.Utils.Runtime.Services;

/// <summary>The place of a service that needs no other.</summary>
public sealed class ServiceDefinition<T> : ServiceRef<T>
    where T : Service
{
    public void SetService(T service)
    {
        BaseInitService(service);
        service.OnInitService();
        BasePostInitService();
    }
}
