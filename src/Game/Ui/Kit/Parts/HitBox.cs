namespace Brightoak.UI;

/// <summary>Catches the pointer and draws nothing.</summary>
public sealed class HitBox : UiGraphic
{
    protected override void Paint(Painter painter, Color tint) { }
}
