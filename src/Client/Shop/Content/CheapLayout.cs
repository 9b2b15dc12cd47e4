/// <summary>A layout that runs only when it is asked to.</summary>
public abstract class CheapLayout : Component
{
    public abstract void PerformLayout();
}
