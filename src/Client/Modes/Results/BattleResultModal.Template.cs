/*
 * Lays out the battle result modal and holds the helpers that add to its tables. Build creates the
 * widgets for all modes at once and hides those that only some modes need; Setup and its Show
 * methods then fill and reveal what the result calls for. The fields are null until Build has run,
 * so Setup depends on it.
 */
using Brightoak.UI;
using static LocalizationEntries;

public partial class BattleResultModal : ITemplate
{
    public const string BattleBanner = "Images/middle_battle_banner.png",
        WavesBanner = "Images/kill_skeletons_banner.png";

    private LocalizedRichText _titleText = null!;
    private AsyncImageLoader _headerImage = null!;
    private AsyncImageLoader _bossImage = null!;
    private LocalizedRichText _resultText = null!;
    /// <summary>
    /// The scrolling frame, which is shown or hidden as a whole; the rows themselves go into
    /// _pointsTableRoot inside it.
    /// </summary>
    private RoutingScrollRect _summaryTableRoot = null!;
    private UiRect _pointsTableRoot = null!;
    private UiRect _totalPointsRoot = null!;
    private UiAmount _totalPointsText = null!;
    private LocalizedRichText _totalPointInfoText = null!;
    private UiRect _winnings = null!;
    private CardBasic _genericRewardCard = null!;
    private UiRect _waveChallengeButtonsRoot = null!;
    private UiAmount _nextButtonEnergyCostText = null!;

    public ScalingButton CollectButton { get; private set; } = null!;
    public ScalingButton NextButton { get; private set; } = null!;

    public void Build(UiRect root)
    {
        var body = Frame(null, out _titleText, tone: Tone.Gold);
        // Leaves the buttons at the bottom, and the back key, as the ways out.
        CloseButton!.Hidden();
        _headerImage = body.AsyncImage(620, 226);
        _bossImage = body.AsyncImage(620, 400).Hidden();
        _resultText = body.Title().FontSize(64);
        _summaryTableRoot = body.ScrollList(out _pointsTableRoot, Theme.GapSmall, PanelStyle.Inset).FitContent(420).Hidden();
        _totalPointsRoot = body.PanelRow(PanelStyle.Highlight).Hidden();
        _totalPointsRoot.Heading(UI_TOTAL).Left().Grow();
        _totalPointsText = _totalPointsRoot.Amount("icon_key", 56);
        _totalPointInfoText = body.Body().Hidden();
        _winnings = body.Row(Theme.GapLarge).Hidden();
        _genericRewardCard = body.Card(170).Hidden();
        // Close is attached here for all modes; ShowMegaBoss adds a second click handler rather
        // than replacing this one.
        CollectButton = body.Button(ButtonRole.Confirm, UI_COLLECT, Close, ButtonSize.Large);
        // Takes the place of CollectButton after a wave challenge; ShowWaves swaps the two.
        _waveChallengeButtonsRoot = body.Row(Theme.GapLarge).Hidden();
        _waveChallengeButtonsRoot.Button(ButtonRole.Neutral, UI_BACK, OnBackToWaveModal);
        NextButton = _waveChallengeButtonsRoot.PriceButton(
            UI_NEXT,
            "icon_bolt",
            out _nextButtonEnergyCostText,
            OnPlayWaveChallenge,
            ButtonRole.Primary
        );
    }

    /// <summary>Returns the row, for its amounts.</summary>
    private UiRect AddRow(LocalizationGlobals.LocalizedKey title)
    {
        // Revealed with the first row, so a result without rows shows no empty table.
        _summaryTableRoot.SetShown(true);
        var row = _pointsTableRoot.Row().MinHeight(48).Padding(8, 0, 8, 0);
        row.Body(title).Left().Grow();
        return row;
    }

    private void AddWinnings(string icon, int amount)
    {
        _winnings.SetShown(true);
        // Only gains get a plus sign: 8 reads "+8", 0 reads "0" and a loss of 8 trophies reads
        // "-8".
        _winnings.Amount(icon, 76, true).Label.Text = amount > 0 ? $"+{amount}" : $"{amount}";
    }
}
