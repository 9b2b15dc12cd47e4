/// <summary>Asks for the size of another object, plus a fixed extra.</summary>
public class LayoutElementFwd : Component, ILayoutElement
{
    public SceneObject? _target;
    public float _extraWidth;
    public float _extraHeight;

    private ILayoutElement? _realTarget;

    public float MinWidth => Extend(_realTarget?.MinWidth, _extraWidth);
    public float PreferredWidth => Extend(_realTarget?.PreferredWidth, _extraWidth);
    public float FlexibleWidth => _realTarget?.FlexibleWidth ?? 0;
    public float MinHeight => Extend(_realTarget?.MinHeight, _extraHeight);
    public float PreferredHeight => Extend(_realTarget?.PreferredHeight, _extraHeight);
    public float FlexibleHeight => _realTarget?.FlexibleHeight ?? 0;
    public int LayoutPriority => _realTarget?.LayoutPriority ?? 0;

    public void MeasureWidth() => _realTarget?.MeasureWidth();

    public void MeasureHeight() => _realTarget?.MeasureHeight();

    protected override void OnWake() => _realTarget = _target?.Get<ILayoutElement>();

    // A negative size means that the target has no opinion.
    private static float Extend(float? size, float extra) => MathF.Max(size ?? 0, 0) + extra;
}
