namespace Brightoak.Engine;

/// <summary>Data that can be unloaded or, when it was created at run time, destroyed.</summary>
public abstract class Asset
{
    public string Name { get; set; } = "";

    internal bool IsDestroyed { get; private set; }

    internal void Unload()
    {
        if (IsDestroyed)
            return;
        IsDestroyed = true;
        OnDestroyed();
    }

    /// <summary>Frees what the asset holds outside managed memory.</summary>
    protected virtual void OnDestroyed() { }

    public override string ToString() => $"{Name} ({GetType().Name})";
}
