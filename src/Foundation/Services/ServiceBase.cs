namespace Morrowen.Utils.Runtime.Services;

/// <summary>What all services share. Services derive from one of the forms of <see cref="Service"/>.</summary>
public abstract class ServiceBase
{
    private IServiceRef? _self;

    public void SetSelfRef(IServiceRef? self) => _self = self;

    /// <summary>Called by the service when it is ready. Ignored once it has ended.</summary>
    public void SignalReady() => _self?.SignalReady();

    protected internal abstract void OnDestroyService();
    protected internal abstract void SetDependencyInternal(IServiceRef serviceRef, bool oldReady, bool newReady);
}
