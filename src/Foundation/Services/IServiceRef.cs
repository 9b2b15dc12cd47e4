namespace Morrowen.Utils.Runtime.Services;

/// <summary>An untyped service slot, through which services see their dependencies.</summary>
public interface IServiceRef
{
    /// <summary>The type of service that the slot holds.</summary>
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
