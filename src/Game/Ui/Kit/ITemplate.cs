namespace Brightoak.UI;

/// <summary>A component that builds its own parts. Its non-nullable fields of UI types must be set when <see cref="Build"/> returns.</summary>
public interface ITemplate
{
    /// <summary>Runs before anything wakes, and again for every copy. It must not read the player or open anything.</summary>
    void Build(UiRect root);
}
