/*
 * Loads a template and then copies it, as two steps of one handle. The constructor starts the
 * load, Advance waits for it and instantiates under the parent, and the release callback destroys
 * the copy before it lets go of the template.
 */
namespace Brightoak.Engine;

/// <summary>Loads and instantiates a template. Releasing the handle destroys the instance.</summary>
internal sealed class CopyHandle : Handle<SceneObject>
{
    private readonly LoadHandle<Template> _load;
    private readonly Transform? _parent;

    public CopyHandle(string address, Transform? parent)
    {
        _load = new LoadHandle<Template>(address);
        _parent = parent;
        _load.Start();
        OnRelease(() =>
        {
            Destroy(Result);
            _load.Release();
        });
    }

    protected override bool Advance(bool wait)
    {
        if (wait)
            _load.FinishNow();
        if (!_load.Done)
            return false;
        // The order counts: a failed load leaves nothing to copy. A null parent is allowed, while
        // one that no longer exists is an error.
        if (_load.Status == Status.Failed)
            Finish(_load.Error);
        else if (!Valid)
            Finish(new OperationCanceledException("The copy was released before it was made"));
        else if (_parent is not null && !Exists(_parent))
            Finish(new InvalidOperationException($"The parent of the copy of {_load.Result!.Name} is gone"));
        else
            Finish(Instantiate(_load.Result!, _parent));
        return true;
    }
}
