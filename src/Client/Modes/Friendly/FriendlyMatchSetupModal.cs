using Brightoak.UI;
using Proto;
using MatchType = Proto.Api.Session.StartMatchmakingRequest.Types.MatchType;

/// <summary>Lets the player pick the mode of a new friendly match.</summary>
public class FriendlyMatchSetupModal : Modal, ITemplate
{
    private sealed record Slot(ScalingButton Button, LocalizedRichText Title, LocalizedRichText Subtitle, AsyncImageLoader Image);

    private Slot _arenaMode1 = null!;
    private Slot _arenaMode2 = null!;

    public static FriendlyMatchSetupModal Open() => OpenModal<FriendlyMatchSetupModal>();

    public void Build(UiRect root)
    {
        var body = Frame(LocalizationEntries.UI_FRIENDLY_BATTLE_TITLE, tone: Tone.Blue);
        body.Body(LocalizationEntries.UI_FRIENDLY_SUBTITLE);
        _arenaMode1 = BuildSlot(body);
        _arenaMode2 = BuildSlot(body);
    }

    public void Setup(MatchType matchType)
    {
        var player = Init.Instance.Player;
        PvpModes.DropEnded(player.ActivePvpModes, player.ServerTimeRaw);
        var (first, second) = PvpModes.AssignSlots(player.ActivePvpModes);
        ConfigureButton(_arenaMode1, first, matchType);
        ConfigureButton(_arenaMode2, second, matchType);
    }

    public override void OnBackPressed() => Close();

    private static Slot BuildSlot(UiRect body)
    {
        var button = body.Tappable().Sized(620, 128);
        var face = button.Face().AsColumn(0, Anchor.Left).Backed(PanelStyle.Dark).Padding(28, 8, 160, 8);
        var image = face.AsyncImage(0).Stretch(7);
        image.Image.PreserveAspect = false;
        return new Slot(button, face.Title().Left(), face.Caption().Outlined().Left(), image);
    }

    private void ConfigureButton(Slot slot, ActivePvpMode? mode, MatchType matchType)
    {
        slot.Button.SetShown(mode is not null);
        if (mode is null)
            return;

        var shownMode = mode.Presentation is { Icon: not 0 } ? PvpModes.GetGameModeFromPvPMode(mode) : mode.GameMode;
        slot.Image.LoadSpriteByAddress(FriendlyMatchBar.ImageAddress(shownMode));
        slot.Title.Show(LocalizationGlobals.GetLocalizedKey(shownMode));
        slot.Subtitle.Show(AppTexts.MetaGame(mode.Presentation?.SubTitle ?? ""));
        slot.Button.SetOnClick(() =>
        {
            PvpModes.StartFlow(mode, matchType);
            Close();
        });
    }
}
