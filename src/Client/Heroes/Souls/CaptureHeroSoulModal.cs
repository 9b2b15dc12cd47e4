/*
 * Offers three capture lengths for a soul with complete fragments, and a button to release it
 * instead. Setup checks the soul, rebuilds the choices and hooks them all to CaptureSoul, which
 * asks for confirmation before CaptureRequest sends the choice. The reply updates tier progress
 * and inventory, and a risen tier opens the tier modal. The two badges beside the heading show the
 * active boosts to capture time and affinity.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static LocalizationEntries;
using static LocalizationGlobals;
using HeroSoul = Proto.Player.Inventory.Types.HeroSoul;

/// <summary>Captures a soul whose fragments are complete, for one of three lengths of time, or releases it.</summary>
public class CaptureHeroSoulModal : Modal, ITemplate
{
    private LocalizedRichText _titleText = null!;
    private SoulSummary _summary = null!;
    private UiRect _captureItemRoot = null!;
    private ScalingButton _releaseSoulButton = null!;
    private LocalizedRichText _releaseAffinityGainedText = null!;
    private BoostBadge _captureTimeBoostBadge = null!;
    private BoostBadge _affinityBoostBadge = null!;

    private static Player Player => Init.Instance.Player;

    /// <summary>
    /// A player without tier progress counts as tier 0, so reaching tier 1 is seen as a rise.
    /// </summary>
    private static int CurrentTier => Player.GameProgress.SoulTier?.CurrentTier ?? 0;

    public static CaptureHeroSoulModal Open() => OpenModal<CaptureHeroSoulModal>();

    public void Build(UiRect root)
    {
        var body = Frame(null, out _titleText, tone: Tone.Purple).Spacing(Theme.Gap);
        _summary = body.Widget<SoulSummary>();
        var heading = body.Row();
        _captureTimeBoostBadge = heading.Widget<BoostBadge>("Time boost");
        heading.Heading(UI_SOUL_SELECT_CAPTURE).Grow();
        _affinityBoostBadge = heading.Widget<BoostBadge>("Affinity boost");
        _captureItemRoot = body.Column(Theme.GapSmall);
        _releaseSoulButton = body.Button(ButtonRole.Neutral, UI_SOUL_RELEASE);
        _releaseAffinityGainedText = body.Caption().Show(InspectorTexts.Affinity, 0).Tinted(Theme.Good);

        var topBar = root.Widget<TopBar>();
        topBar.ShownBoxesOnStart = TopBar.Boxes.Currency | TopBar.Boxes.Gems;
        // Following a redirect from the top bar closes this modal.
        topBar.SetOnRedirectAction(Close);
    }

    public void Setup(HeroSoul heroSoul)
    {
        var rules = Player.MetaGame;
        // Closes at once when the soul has no definition or too few fragments: with 10 needed, a
        // count of 9 closes and 10 goes on.
        if (rules.GetHeroSoulDef(heroSoul.Id) is not { } def || heroSoul.CollectionCount < def.FragmentsNeeded)
        {
            Close();
            return;
        }

        _titleText.Show(HeroSoulName(heroSoul.Id));
        _summary.Show(heroSoul);
        // Old rows are removed, so a repeated Setup neither doubles them nor leaves handlers for
        // an earlier soul.
        _captureItemRoot.ClearChildren();
        foreach (var type in (SoulCaptureType[])[SoulCaptureType.Small, SoulCaptureType.Medium, SoulCaptureType.Large])
            _captureItemRoot.Widget<HeroSoulCaptureItem>().Setup(heroSoul, type, CaptureSoul);
        // The release button outlives a Setup call, unlike the rows, so its old handler is cleared
        // or one click would run several.
        _releaseSoulButton.OnClick.Clear();
        _releaseSoulButton.OnClick.Add(() => CaptureSoul(heroSoul, SoulCaptureType.Release));
        _releaseAffinityGainedText.SetArguments(rules.GetCaptureInfo(SoulCaptureType.Release)?.AffinityGained ?? 0);
        ShowBoost(_captureTimeBoostBadge, ModifierType.SoulCaptureTime);
        ShowBoost(_affinityBoostBadge, ModifierType.SoulAffinity);
    }

    public override void OnBackPressed() => OnClosePressed();

    /// <summary>
    /// Looks up only modifiers that apply to soul capture transactions, and hands the result to the
    /// badge before showing it.
    /// </summary>
    private static void ShowBoost(BoostBadge badge, ModifierType type)
    {
        badge.Setup(Player.MetaGame.GetActiveModifierByType(type, [InventoryTransactionType.SoulCapture]));
        badge.Show(true, true);
    }

    /// <summary>
    /// Opens a confirmation box and sends nothing itself; the request goes out only from the box's
    /// click handler.
    /// </summary>
    private void CaptureSoul(HeroSoul heroSoul, SoulCaptureType captureType)
    {
        var name = HeroSoulName(heroSoul.Id).GetLocalizedString();
        var box = MessageBoxSmallModal.Open().RequireClick();
        // Release has its own wording and takes no hours. The other branch needs rules for the
        // capture type, because it reads HoursCaptured without a fallback.
        if (captureType == SoulCaptureType.Release)
            box.SetLocalizedTitle(UI_RELEASE_SOUL_TITLE).SetLocalizedMessage(UI_RELEASE_SOUL_BODY, name);
        else
            box.SetLocalizedTitle(UI_CAPTURE_CONFIRM_TITLE)
                .SetLocalizedMessage(UI_CAPTURE_CONFIRM_BODY, name, Player.MetaGame.GetCaptureInfo(captureType)!.HoursCaptured);
        box.SetClickHandler(() => CaptureRequest(heroSoul, captureType))
            .SetLocalizedButton2Text(UI_CANCEL)
            .SetClickButton2Handler(box.Close);
    }

    private void CaptureRequest(HeroSoul heroSoul, SoulCaptureType captureType)
    {
        const string Reason = "Hero Soul captured";
        // Remembered before the request, since apply overwrites the progress that CurrentTier
        // reads.
        var tierBefore = CurrentTier;
        this.Send(
            Player.SessionClient.CaptureHeroSoul(new CaptureHeroSoulRequest { SoulUid = heroSoul.Uid, CaptureType = captureType }),
            apply: reply =>
            {
                // Must come before the comparison below, which reads the updated progress through
                // CurrentTier.
                Player.UpdateSoulTierProgressByServer(reply.SoulTierProgress, Reason);
                Player.UpdateInventoryByServer(reply.NewInventory, Reason);
                // Going from tier 1 to 2 opens the tier modal with 2 and 3; an unchanged tier
                // opens nothing.
                if (CurrentTier > tierBefore)
                    SoulTierInfoModal.OpenModal().Setup(CurrentTier, CurrentTier + 1, true);
            },
            show: _ => Close()
        );
    }
}
