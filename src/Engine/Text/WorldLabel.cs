namespace Brightoak.Engine;

/// <summary>Text in the world, sorted together with sprites.</summary>
public class WorldLabel : Drawer
{
    private readonly TextBody _body = new() { Align = TextAlign.Center };

    public Color Color { get; set; } = Color.White;

    /// <summary>The box around the object's position that the text is aligned in and wrapped to.</summary>
    public Vec2 Size { get; set; } = new(200, 50);

    public string Text
    {
        get => _body.Text;
        set => _body.Text = value;
    }
    public Font Font
    {
        get => _body.Font;
        set => _body.Font = value;
    }
    public float FontSize
    {
        get => _body.FontSize;
        set => _body.FontSize = value;
    }
    public bool AutoSize
    {
        get => _body.AutoSize;
        set => _body.AutoSize = value;
    }
    public float MinSize
    {
        get => _body.MinSize;
        set => _body.MinSize = value;
    }
    public float MaxSize
    {
        get => _body.MaxSize;
        set => _body.MaxSize = value;
    }
    public TextAlign Align
    {
        get => _body.Align;
        set => _body.Align = value;
    }

    /// <summary>The size of the lines that are shown now.</summary>
    public Vec2 RenderedSize => _body.RenderedSize(Size);

    /// <summary>Replaces the text without allocating when it is plain.</summary>
    public void SetText(ReadOnlySpan<char> text) => _body.SetText(text);

    protected override void Paint(Painter painter)
    {
        if (Color.a > 0)
            _body.Paint(painter, new Rect(Size * -0.5f, Size), Color, Material);
    }

    protected internal override void TakeStateFrom(Component source)
    {
        base.TakeStateFrom(source);
        if (source is not WorldLabel other)
            return;
        Color = other.Color;
        Size = other.Size;
        _body.CopyFrom(other._body);
    }
}
