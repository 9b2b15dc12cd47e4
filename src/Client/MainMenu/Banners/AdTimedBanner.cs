/*
 * Turns an AdBanner message into the ModeParams of the timed slide and carries out its click.
 * Setup stores the banner first, because IsCurrent, the product fetch and OnClick read it, and
 * then hands over to SetupInternal of the base class. A click opens a product modal or a web
 * address, depending on the action type, as long as the server time lies in the banner's window.
 */
using Proto;
using Proto.LiveOps;
using ActionType = Proto.LiveOps.AdBanner.Types.ActionType;

/// <summary>Advertises a set of offers or a web page.</summary>
public class AdTimedBanner : BaseTimedBanner
{
    private const long Year3000 = 32503680000;

    private AdBanner? _shownBanner;

    /// <summary>
    /// A banner without a time window counts as current at any time. Needs Setup to have stored the
    /// banner.
    /// </summary>
    private bool IsCurrent => _shownBanner!.TimeValidity?.IsInRange(ServerTime) ?? true;

    public void Setup(AdBanner banner)
    {
        _shownBanner = banner;
        var presentation = banner.Banner ?? new();
        var modeParams = new ModeParams
        {
            StartTime = banner.TimeValidity?.From.Seconds ?? 0,
            EndTime = banner.TimeValidity?.To.Seconds ?? Year3000,
            // A countdown of a thousand years would tell the player nothing.
            UsesTimer = banner.TimeValidity is not null,
            Interactable = banner.ActionType != ActionType.None,
            EndsInTimerText = IsCurrent ? LocalizationEntries.UI_ENDS_IN : LocalizationEntries.UI_STARTING_IN,
            Stickers = presentation.Stickers,
            FloatingTexts = presentation.FloatingTexts,
        };
        modeParams.SetBannerPresentation(presentation);
        // Replaces the title just set by SetBannerPresentation, which puts a placeholder for an
        // empty one. Here an empty title becomes null, and SetupInternal shows that as a blank
        // text.
        modeParams.Title = TitleKey(presentation.Title);
        SetupInternal(modeParams);
    }

    public IList<ShopProductV2>? AdBannerProductFetch() => Init.Instance.MetaGame.GetAdBannerProgressById(_shownBanner!.Id)?.Products;

    protected override void OnClick()
    {
        if (_shownBanner is not { } banner)
            return;

        // The window is checked again at the click, since it may have closed after Setup. The
        // button then stops reacting and nothing opens.
        if (!IsCurrent)
            _button.Interactable = false;
        else if (banner.ActionType == ActionType.Shop)
            GenericProductScrollModal
                .Open()
                ?.SetupBanner(banner.ShopInfo.Title, banner.ShopInfo.Description, AdBannerProductFetch, "", CurrentModeParams.EndTime);
        else if (banner.ActionType == ActionType.UrlLink)
            App.OpenUrl(banner.ActionValue);
    }
}
