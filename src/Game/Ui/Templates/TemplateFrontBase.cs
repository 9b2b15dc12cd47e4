/// <summary>A placeholder for one instance of another template.</summary>
public abstract class TemplateFrontBase : Component
{
    public abstract void EnsureInstance();
    public abstract void CaptureInstance();
    public abstract SceneObject? Get();
    public abstract Template? GetTemplate();

    protected override void OnWake() => CaptureInstance();
}
