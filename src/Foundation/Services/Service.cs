/*
 * The slot calls OnInitService after its cycle check; with no dependencies, there are no readiness
 * changes to handle.
 */
namespace Morrowen.Utils.Runtime.Services;

/// <summary>A service without dependencies.</summary>
public abstract class Service : ServiceBase
{
    protected internal abstract void OnInitService();

    protected internal override void SetDependencyInternal(IServiceRef serviceRef, bool oldReady, bool newReady) { }
}
