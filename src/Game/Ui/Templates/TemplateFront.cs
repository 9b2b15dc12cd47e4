/// <summary>A placeholder whose instance is its first child. It creates one from its template on request.</summary>
public class TemplateFront : TemplateFrontBase
{
    public Template? Template;

    private SceneObject? _instance;

    public override void EnsureInstance()
    {
        if (Template is null || Exists(_instance))
            return;
        CaptureInstance();
        _instance ??= Instantiate(Template, Transform);
    }

    public override void CaptureInstance() => _instance = Transform.ChildCount > 0 ? Transform.Child(0).Object : null;

    // Parents wake first, and may ask before this placeholder has woken.
    public override SceneObject? Get()
    {
        if (_instance is null)
            CaptureInstance();
        return _instance;
    }

    public override Template? GetTemplate() => Template;

    /// <summary>The instance's component, not the placeholder's.</summary>
    public new T? Get<T>()
        where T : class => Get()?.Get<T>();

    public T? GetDeep<T>()
        where T : class => Get()?.GetInChildren<T>(true);
}
