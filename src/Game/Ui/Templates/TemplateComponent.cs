/// <summary>A placeholder whose instance is the first <typeparamref name="T"/> on or below it. It never creates one.</summary>
public class TemplateComponent<T> : TemplateFrontBase
    where T : Component
{
    public Template? Template;

    private T? _instance;

    public static implicit operator T?(TemplateComponent<T> placeholder) => placeholder.GetComponent();

    public override void EnsureInstance()
    {
        if (Template is not null && !Exists(_instance))
            CaptureInstance();
    }

    public override void CaptureInstance() => _instance = Object.GetInChildren<T>(true);

    public override SceneObject? Get() => _instance?.Object;

    public override Template? GetTemplate() => Template;

    public T? GetComponent() => _instance;
}
