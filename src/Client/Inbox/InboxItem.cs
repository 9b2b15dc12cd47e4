/*
 * Draws one mail item with its texts, icon, expiry timer and button. The recycling list of
 * InboxModal calls Set whenever it puts an item into a row, so Set has to overwrite what the
 * former item left behind; OnUpdate then swaps the button for the expired note as server time
 * passes. A tap goes to InboxModal.Accept, and once the reward has been applied,
 * OnRewardApplyFinished lets the modal drop what was taken. The modal also keeps a hidden row as
 * its template and measures row heights with it.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Brightoak.UI;
using static LocalizationEntries;
using Icon = Proto.InboxItem.Types.Icon;
using ItemType = Proto.InboxItem.Types.Type;
using LocalizedKey = LocalizationGlobals.LocalizedKey;
using RewardCase = Proto.InboxItem.RewardOneofCase;

/// <summary>One row of the inbox. It is used again for another item once it is out of view.</summary>
public partial class InboxItem : Component, ITemplate, IApplyRewardHandler
{
    private LocalizedRichText _titleText = null!;
    private LocalizedRichText _bodyText = null!;
    private Label _expiredText = null!;
    private ClockTimer _expireTimer = null!;
    private UiImage _rewardIcon = null!;
    private RewardVisual _rewardVisual = null!;

    /// <summary>
    /// Starts as an empty item rather than null, so OnUpdate can run before Set: its ExpireAt of 0
    /// means that it does not expire.
    /// </summary>
    public Proto.InboxItem Item { get; private set; } = new();
    public ScalingButton OpenButton { get; private set; } = null!;
    public Vec3 RewardWorldPoint => _rewardIcon.Transform.Position;

    /// <summary>
    /// Looked up through the parents on each use; null when no inbox lies above the row, in which
    /// case taps and finished rewards do nothing.
    /// </summary>
    private InboxModal? Inbox => Object.GetInParents<InboxModal>();

    public void Build(UiRect root)
    {
        root.AsRow(Theme.Gap, Anchor.TopLeft).Backed(PanelStyle.Paper);
        var art = root.Box("Art").Sized(120, 130);
        _rewardIcon = art.Image(null, 112);
        _rewardVisual = art.Widget<RewardVisual>();

        var texts = root.Column(4).Grow();
        _titleText = texts.Heading().Left().FontSize(30);
        _bodyText = texts.Body().Left().FontSize(25);
        var footer = texts.Row(Theme.GapSmall).MinHeight(70);
        _expireTimer = footer.Timer(UI_EXPIRE_IN, width: 200);
        footer.Spacer();
        _expiredText = footer.Heading(UI_EXPIRED).Tinted(Theme.Bad);
        OpenButton = footer.Button(ButtonRole.Confirm, UI_ACCEPT, () => Inbox?.Accept(this), ButtonSize.Small);
    }

    public void Set(Proto.InboxItem item)
    {
        Item = item;
        ShowTexts(item);
        OpenButton.CaptionLabel().Show(ButtonCaption(item));
        ShowIcon(item);
        _expireTimer.AutoHideAfterFinnish = true;
        if (item.ExpireAt == 0)
            _expireTimer.Hide(false);
        else
            _expireTimer.Show(false, UI_EXPIRE_IN);
        // Brings the button, expired note and timer in line at once, so a reused row does not show
        // the former item's state until the next update.
        OnUpdate();
    }

    public void OnRewardApplyFinished() => Inbox?.RemoveTaken();

    /// <summary>Returns how high a row is that shows the item.</summary>
    internal float Measure(Proto.InboxItem item)
    {
        // Overwrites the texts of this row without touching Item, so call it on the template and
        // not on a row in view.
        ShowTexts(item);
        Layout.RebuildNow(Object.Rect);
        return Layout.Preferred(Object.Rect, 1);
    }

    protected override void OnUpdate()
    {
        var left = Item.ExpireAt - Init.Instance.Player.ServerTimeClientAhead;
        // An ExpireAt of 0 means no expiry. Otherwise the item expires in the very second it
        // names: with ExpireAt 1000 and server time 999 one second is left and the button shows,
        // at 1000 it gives way to the note.
        var hasExpired = Item.ExpireAt != 0 && left <= 0;
        _expiredText.SetShown(hasExpired);
        OpenButton.SetShown(!hasExpired);
        if (Item.ExpireAt != 0)
            _expireTimer.UpdateTimer(left);
    }

    private void ShowTexts(Proto.InboxItem item)
    {
        // A title with "inbox:" marks the message as a text key too, even if the message has no
        // prefix of its own. "msg:" is checked separately for title and message; text without a
        // key is shown literally.
        var hasInboxKeys = item.Title.Contains("inbox:");
        if (hasInboxKeys || item.Title.Contains("msg:"))
            _titleText.Show(AppTexts.General(item.Title));
        else
            _titleText.SetNonLocalizedText(item.Title);

        if (hasInboxKeys || item.Message.Contains("msg:"))
            _bodyText.Show(AppTexts.General(item.Message), [.. item.MessageArgs.Select(ParseArgument)]);
        else
            _bodyText.SetNonLocalizedText(item.Message);
    }

    // Only known tables count, because a player or a clan may be called "[A/B]".
    [GeneratedRegex(@"\[((?:General|MetaGame|Tutorial|Story|Almanac|Bestiary|Dialogue)Texts)/(.*)\]")]
    private static partial Regex LocalizedId();

    private static object ParseArgument(string argument)
    {
        // "12" becomes the number 12. A value beyond the int range, such as "3000000000", fails to
        // parse and goes on as text.
        if (int.TryParse(argument, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number))
            return number;

        // "[GeneralTexts/abc]" is split into table "GeneralTexts" and entry "abc" and replaced by
        // its translation. Other text is escaped, so that markup in a player's name is not
        // rendered.
        return LocalizedId().Match(argument) is { Success: true } match
            ? new LocalizedKey(match.Groups[1].Value, match.Groups[2].Value).GetLocalizedString()
            : argument.EscapeRichText();
    }

    /// <summary>
    /// The order of the cases counts: a gift says "collect" whatever it holds. A prize without
    /// chests counts as nothing to open, while an item with a chest id has no Prize, fails that
    /// pattern and falls through to "open".
    /// </summary>
    private static LocalizedKey ButtonCaption(Proto.InboxItem item) =>
        item switch
        {
            { Type: ItemType.Gift or ItemType.ProductBonusPayout } => UI_COLLECT,
            { Type: ItemType.SystemInfo or ItemType.ClanSystem } => UI_OK,
            { RewardCase: RewardCase.None } or { Prize.ChestPrizes.Count: 0 } => UI_ACCEPT,
            _ => UI_OPEN,
        };

    private static Icon IconOf(ItemType type) =>
        type switch
        {
            ItemType.Gift or ItemType.ProductBonusPayout => Icon.WrappedGift,
            ItemType.Quest => Icon.Quests,
            ItemType.EventCurrencyConversion => Icon.EventCurrency,
            ItemType.LeaderboardReward => Icon.Leaderboard,
            ItemType.ShopPlanReward => Icon.MonthlyCard,
            ItemType.ClanSystem => Icon.ClanShield,
            _ => Icon.Envelope,
        };

    private void ShowIcon(Proto.InboxItem item)
    {
        var showsPrize = item is { Icon: Icon.Auto, Prize: not null };
        _rewardVisual.SetShown(showsPrize);
        if (showsPrize)
            _rewardVisual.Setup(item.Prize!);

        // The first match wins: the prize visual, an icon set by the server, the chest's sprite,
        // then an icon by mail type. A null address hides the image, so it never overlaps the
        // prize visual.
        var address =
            showsPrize ? null
            : item.Icon != Icon.Auto ? Globals.GetInboxItemIconAddress(item.Icon)
            : item.RewardCase == RewardCase.ChestId ? Globals.GetChestSpriteAddressById(item.ChestId)
            : Globals.GetInboxItemIconAddress(IconOf(item.Type));
        _rewardIcon.SetShown(address is not null);
        if (address is not null)
            Init.Instance.LoadSpriteFromAddress(_rewardIcon, address, releaseAfterLoad: true);
    }
}
