/*
 * Fills one row for a finished match: two sides with icon, name and trophy, the game mode, and
 * buttons to watch and share. Build must run first, since it creates the sides that the setup
 * methods index. Setup shows the match from one player's view, with the outcome and its age, while
 * SetupChatMessage hides the outcome and names who shared it. Both start with SetupShared and then
 * overwrite what differs, and the caller attaches the buttons' actions separately.
 */
using Brightoak.UI;
using Proto;

/// <summary>A past match: in the arena's history, or shared in the clan's chat.</summary>
public class ArenaHistoryMatchBar : Component, ITemplate
{
    private sealed record Side(UiRect Root, PlayerIcon Icon, Label Name, UiImage Trophy);

    /// <summary>
    /// Filled by Build, one on either side of the buttons. A side's position is also the index of
    /// the player that SetupShared puts there.
    /// </summary>
    private readonly List<Side> _sides = [];
    private LocalizedRichText _timeSinceText = null!;
    private LocalizedRichText _gameModeText = null!;
    private UiRect _victoryTopBar = null!;
    private UiRect _defeatTopBar = null!;
    private LocalizedRichText _playbackShareText = null!;

    public ScalingButton ViewPlaybackButton { get; private set; } = null!;
    public ScalingButton ShareButton { get; private set; } = null!;

    public void Build(UiRect root)
    {
        root.AsColumn(Theme.GapSmall).Backed(PanelStyle.Paper);
        _playbackShareText = root.Caption();
        var header = root.Row();
        header.Tag(LocalizationEntries.UI_VICTORY, out _victoryTopBar, Tone.Green);
        header.Tag(LocalizationEntries.UI_LOSS, out _defeatTopBar);
        _gameModeText = header.Heading().FontSize(28).Left().Grow();
        _timeSinceText = header.Caption().Right().Fitted().Sized(190, 34);

        var row = root.Row();
        AddSide(row);
        var middle = row.Column(4, Anchor.Center).Width(150);
        middle.Image("icon_swords", 52);
        var buttons = middle.Row(Theme.GapSmall);
        ViewPlaybackButton = buttons.IconButton("icon_play", ButtonRole.Confirm, 66);
        ShareButton = buttons.IconButton("icon_share", size: 66);
        AddSide(row);
    }

    public void SetupShared(MatchViewResult matchResult)
    {
        _gameModeText.Show(LocalizationGlobals.GetLocalizedKey(matchResult.GameMode));
        for (var side = 0; side < _sides.Count; side++)
            ShowPlayer(_sides[side], matchResult, side);
    }

    public void Setup(MatchViewResult matchResult, string ownerPlayerId)
    {
        SetupShared(matchResult);
        // The index is -1 if the owner did not play; the sides then keep players 0 and 1, and
        // DidWin counts it as a defeat. With four players and the owner at index 3, side 3 % 2 = 1
        // shows the owner in place of player 1.
        var owner = matchResult.Players.ToList().FindIndex(player => player.PlayerId == ownerPlayerId);
        // Each side has room for one player, and the sides take turns in the list.
        if (owner >= 0)
            ShowPlayer(_sides[owner % _sides.Count], matchResult, owner);
        var didWin = DidWin(matchResult, owner);
        _victoryTopBar.SetShown(didWin);
        _defeatTopBar.SetShown(!didWin);
        _playbackShareText.SetShown(false);
        SetTimeSince(matchResult.Timestamp);
    }

    /// <summary>Gives nothing away about who won.</summary>
    public void SetupChatMessage(MatchViewResult matchResult, string sharingPlayerName)
    {
        SetupShared(matchResult);
        // Has to follow SetupShared, which has just switched on the winner's trophy.
        foreach (var side in _sides)
            side.Trophy.Enabled = false;
        _victoryTopBar.SetShown(false);
        _defeatTopBar.SetShown(false);
        // The name is the player's own text, so it is escaped to keep rich text markup in it from
        // taking effect.
        _playbackShareText.Show(ModeScreens.Text("shared_by"), sharingPlayerName.EscapeRichText()).SetShown(true);
        ShareButton.SetShown(false);
        _timeSinceText.SetShown(false);
    }

    public void SetTimeSince(long timeStamp)
    {
        // Both times are in seconds. An elapsed time of 59, or a negative one, reads as less than
        // a minute, while 60 already goes to AppTexts.Duration.
        var elapsed = Init.Instance.Player.ServerTimeRaw - timeStamp;
        _timeSinceText.Show(
            LocalizationEntries.UI_ARENA_TIME_SINCE,
            elapsed < 60 ? LocalizationEntries.TIME_LT_MINUTE.GetLocalizedString() : AppTexts.Duration(elapsed)
        );
    }

    public void SetOnViewClicked(Action action) => ViewPlaybackButton.SetOnClick(action);

    public void SetOnShareClicked(Action action) => ShareButton.SetOnClick(action);

    /// <summary>
    /// Without a player at the index the side is hidden and its old icon, name and trophy stay as
    /// they were, so a later call must fill it again before it shows.
    /// </summary>
    private static void ShowPlayer(Side side, MatchViewResult match, int index)
    {
        side.Root.SetShown(index < match.Players.Count);
        if (match.Players.ElementAtOrDefault(index) is not { } player)
            return;
        side.Icon.Setup(player.PlayerIcon, player.PlayerIconFrame);
        side.Name.Text = player.DisplayName;
        side.Trophy.Enabled = DidWin(match, index);
    }

    /// <summary>
    /// An index outside the results, -1 included, counts as not won.
    /// </summary>
    private static bool DidWin(MatchViewResult match, int index) => match.PlayResults.ElementAtOrDefault(index)?.DidWin == true;

    private void AddSide(UiRect row)
    {
        var column = row.Column(2).Grow();
        var icon = column.Widget<PlayerIcon>().Sized(92, 92);
        var trophy = icon.Object.Rect.Image("icon_trophy", 56).At(Anchor.TopRight, 34, 8);
        _sides.Add(new Side(column, icon, column.PlayerText().Fitted().Height(36), trophy));
    }
}
