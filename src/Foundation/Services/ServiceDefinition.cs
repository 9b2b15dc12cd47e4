namespace Morrowen.Utils.Runtime.Services;

/// <summary>The slot of a service without dependencies.</summary>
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
