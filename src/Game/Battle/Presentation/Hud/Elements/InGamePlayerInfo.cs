/*
 * Lays the bar out at its full size and scales the whole by half, so Size is the space it takes up
 * on the screen, and HudParts reserves its anchors by it.
 */
using Brightoak.UI;

/// <summary>A small, read-only copy of another player's bottom bar.</summary>
public sealed class InGamePlayerInfo : Component, ITemplate
{
    private const float Scale = 0.5f;
    public static readonly Vec2 Size = new Vec2(Theme.ScreenWidth, BottomLayoutDef.Height) * Scale;

    private BottomLayoutDef _bottomLayout = null!;

    public void Build(UiRect root)
    {
        root.Sized(Size.x / Scale, Size.y / Scale).LocalScale = Vec3.One * Scale;
        // Lets pointer input pass through to what lies behind the copy.
        root.Group().BlocksPointer = false;
        root.Object.Add<ClipRect>();
        _bottomLayout = root.Widget<BottomLayoutDef>(static (bar, rect) => bar.BuildReadOnly(rect));
    }

    public void AssignPlayer(PlayerGo playerGo) => _bottomLayout.AssignPlayer(playerGo);

    protected override void OnUpdate() => _bottomLayout.UpdateUi(null, false, true);
}
