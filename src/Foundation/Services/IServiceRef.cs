namespace Morrowen.Utils.Runtime.Services;

/// <summary>A place for a service, whatever its type: what services know of the ones they depend on.</summary>
public interface IServiceRef
{
    /// <summary>The type of service that the place holds.</summary>
    Type ServiceType { get; }

    /// <summary>The services that this one needs, each with its readiness as last seen.</summary>
    (IServiceRef? Definition, bool Ready)[]? Dependencies { get; }

    bool IsRefValid();
    bool IsReady();
    ServiceBase? GetService();
    void AddUpstreamDep(IServiceRef service);
    void SignalReady();
    void OnDependencyReady(IServiceRef serviceRef);
}
