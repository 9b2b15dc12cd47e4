/// <summary>Shows a button for as long as a plain ad, one without a reward, is ready.</summary>
public class AdButton : Component
{
    private string _placement = "";
    private ScalingButton _button = null!;

    /// <summary>
    /// Has to run before the first update, which already uses the button.
    /// </summary>
    public void Setup(string placement, ScalingButton button)
    {
        _placement = placement;
        _button = button;
        _button.OnClick.Add(OnButtonClick);
    }

    /// <summary>
    /// Just an explicit false in the configuration blocks the placement. With no configuration, or
    /// no entry for it, the ad service decides.
    /// </summary>
    public bool IsAdReady()
    {
        if (Init.Instance.Player.AppConfiguration?.Client?.AdPlacementEnabled.GetValueOrDefault(_placement, true) is not false)
            return Init.Vantor.IsAdReady(_placement);
        Log.Ad.Log($"Ad placement {_placement} disabled through app config");
        return false;
    }

    protected override void OnUpdate() => _button.ScaledRoot?.SetActive(IsAdReady());

    private void OnButtonClick()
    {
        // Asked again because the ad may have gone since the last update.
        if (IsAdReady())
            Init.Vantor.ShowAd(_placement);
    }
}
