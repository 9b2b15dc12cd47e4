using Brightoak.UI;

/// <summary>Names the session server in use, and lets a developer choose another one. The choice counts from the next login on.</summary>
public sealed class DevServerButton : ScalingButton, ITemplate
{
    public static void ShowSelectServerModal()
    {
        var list = DevListViewModal.Open();
        list.Title = "Select server";
        foreach (var (address, name) in Init.ServerMap)
            list.AddEntry(name, () => Init.Instance.DevSetServerAddress(address, restart: false));
    }

    public void Build(UiRect root)
    {
        this.Styled(ButtonRole.Neutral, null).Height(80).Wide();
        OnClick.Add(ShowSelectServerModal);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        this.SetCaption($"Server: {Init.GetCurrentServerName()} ({Player.EffectiveServerUrl})");
    }
}
