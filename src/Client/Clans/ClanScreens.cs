/*
 * Gives the clan screens, which import it with using static, short names for the player, server
 * calls and clan rules, and helpers for texts, banners, message boxes and list order. Nothing is
 * stored here: the properties go through Init.Instance at each access.
 */
using Brightoak.UI;
using Proto;

/// <summary>What the clan screens share.</summary>
internal static class ClanScreens
{
    /// <summary>
    /// Looked up afresh each time, so code that subscribes to events should keep the instance, as
    /// ClanPanel does.
    /// </summary>
    public static Player LocalPlayer => Init.Instance.Player;
    public static Session.SessionClient Calls => LocalPlayer.SessionClient;
    public static MetaGameTools Permissions => Init.Instance.MetaGame;
    public static ClanRules ClanConfig => LocalPlayer.GameConfiguration.ClanRules;

    /// <summary>
    /// Adds the clan prefix: "save" becomes the key "clans:save".
    /// </summary>
    public static LocalizationGlobals.LocalizedKey ClanText(string name) => AppTexts.General("clans:" + name);

    public static LocalizedRichText ShowRole(this LocalizedRichText label, ClanMemberRole role) =>
        label.Show(AppTexts.General(LocalizationGlobals.GetClanRoleLocalizedKey(role)));

    public static void ShowBanner(this UiImage image, string bannerIcon) =>
        Init.Instance.LoadSpriteFromAddress(image, Globals.GetClanBannerImageAddress(bannerIcon));

    /// <summary>Opens a message box. Text arguments are escaped, since players wrote them.</summary>
    public static MessageBoxSmallModal Notify(string title, string message, params object[] arguments) =>
        MessageBoxSmallModal
            .Open()
            .SetupLocalized(
                title,
                message,
                null,
                [.. arguments.Select(static value => value is string text ? text.EscapeRichText() : value)]
            );

    /// <summary>
    /// Passes no arguments to the message. Returns the box so that a caller can chain more, such as
    /// RequireClick.
    /// </summary>
    public static MessageBoxSmallModal Ask(string title, string message, Action onYes) =>
        Notify(title, message).SetLocalizedButtonText("ui:yes").SetClickHandler(onYes);

    /// <summary>Puts a list's rows on top of their parent in the given order, and numbers them.</summary>
    public static void Rank(this IEnumerable<MenuClanMemberBar> bars)
    {
        // Sibling indices start at 0 but list numbers at 1, so the first bar gets 0 and 1.
        foreach (var (index, bar) in bars.Index())
        {
            bar.Transform.SiblingIndex = index;
            bar.AssignListNumber(index + 1);
        }
    }
}
