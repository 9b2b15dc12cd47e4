/// <summary>Shows that the player has to wait, as long as anybody asks for it.</summary>
public abstract partial class BusySpinner : Component
{
    public abstract void Show(string requestId, bool immediately, bool allowCobweb);
    public abstract void Hide(string requestId);
}
