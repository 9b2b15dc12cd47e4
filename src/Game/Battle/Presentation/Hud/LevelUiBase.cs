namespace LevelUi;

/// <summary>A HUD element whose visibility the <see cref="LevelUiMaster"/> decides.</summary>
public abstract class LevelUiBase : Component
{
    public virtual void PropagateVisibilityFromMaster(bool visible) => Object.SetActive(visible);
}
