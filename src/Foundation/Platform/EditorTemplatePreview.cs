/// <summary>Names the template that an authoring editor shows in the object's place.</summary>
public sealed class EditorTemplatePreview : Component
{
    public Template? Template { get; set; }
}
