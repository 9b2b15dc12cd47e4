using Brightoak.UI;

/// <summary>A developer's scene inside the running game: a background, and a column for its controls.</summary>
public abstract class DevSceneRoot : SceneRoot, ITemplate
{
    public void Build(UiRect root)
    {
        root.MakeCanvas();
        root.Background("bg_menu");
        Build(root, root.Column().Padding(48));
    }

    protected abstract void Build(UiRect root, UiRect column);
}
