/*
 * Keeps a name, an icon and an info anchor for both players, in the order in which Build adds
 * them: index 0 is the left plate and 1 the right. Build has to run before the accessors, which
 * index the list directly.
 */
using Brightoak.UI;

namespace LevelUi;

/// <summary>The two players of a race.</summary>
public sealed class RaceModeUi : LevelUiBase, ITemplate
{
    private sealed record Info(Label PlayerName, PlayerIcon PlayerIcon, UiRect InfoAnchor);

    private readonly List<Info> _infos = [];

    public void Build(UiRect root)
    {
        root.Stretch();
        for (var i = 0; i < 2; i++)
        {
            root.PlayerPlate(i, out var icon, out var name, out var anchor);
            _infos.Add(new Info(name, icon, anchor));
        }
    }

    public UiRect GetPlayerInfoAnchor(int idx) => _infos[idx].InfoAnchor;

    public void SetPlayerInfo(
        int idx,
        string playerName,
        int level,
        Proto.PlayerIconId playerIconId,
        Proto.PlayerIconFrameId playerIconFrameId
    )
    {
        _infos[idx].PlayerName.Text = playerName;
        _infos[idx].PlayerIcon.Setup(playerIconId, playerIconFrameId);
    }

    /// <summary>
    /// Starts hidden; whoever uses the race display has to activate it.
    /// </summary>
    protected override void OnWake() => Object.SetActive(false);
}
