/// <summary>Shows one of several sprites. It switches its drawer on and off with itself.</summary>
public sealed class SpriteRendererSelector : Component
{
    public SpriteDrawer SpriteRenderer { get; set; } = null!;
    public IReadOnlyList<Sprite> Sprites { get; set; } = [];

    /// <summary>An index without a sprite changes nothing.</summary>
    public void SetSpriteByIndex(int idx)
    {
        if (idx >= 0 && idx < Sprites.Count)
            SpriteRenderer.Sprite = Sprites[idx];
    }

    protected override void OnEnabled() => SpriteRenderer.Enabled = true;

    protected override void OnDisabled() => SpriteRenderer.Enabled = false;
}
