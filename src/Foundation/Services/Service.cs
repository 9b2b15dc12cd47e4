namespace Morrowen.Utils.Runtime.Services;

/// <summary>A service that needs no other.</summary>
public abstract class Service : ServiceBase
{
    protected internal abstract void OnInitService();

    protected internal override void SetDependencyInternal(IServiceRef serviceRef, bool oldReady, bool newReady) { }
}
