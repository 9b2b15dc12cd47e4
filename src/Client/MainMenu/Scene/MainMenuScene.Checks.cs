/*
 * Opens the modals and queues the game actions that the menu starts without a press. OnUpdate
 * calls OnAsyncInitComplete a single time, which outside a tutorial goes through the daily bonus,
 * level-ups, purchases, gifts and shop placements in that order. The key, notification and season
 * checks run from OnUpdate on frames where the initialised menu has UI focus. Pending gifts,
 * placements and notifications are consumed as they are read, so a later pass does not meet them
 * again.
 */
using DebugInput;
using Proto;
using static LocalizationEntries;

// What the menu brings up by itself: once on entry, and whenever nothing else has the player's attention.
public partial class MainMenuScene
{
    private const float PlacementBackdropAlpha = 0.98f;

    private static void Run(GameActionBase action)
    {
        Init.Instance.GameActions.Queue(action);
        Init.Instance.GameActions.Start(false);
    }

    /// <summary>
    /// Drains the pending gifts. For each one the message is queued ahead of its chests, and a gift
    /// without a source message still delivers its chests.
    /// </summary>
    private static void ShowProductGifts(Player player)
    {
        while (player.Pending.ProductGifts.Consume() is { } gift)
        {
            if (gift.SourceGift is { } source)
            {
                var (title, body) = source.MessageBody == "" ? ("", source.MessageTitle) : (source.MessageTitle, source.MessageBody);
                Run(new GameActionCreateModal(() => MessageBoxLargeModal.Open().SetMessage(title, body), true));
            }

            foreach (var chest in gift.ResolvedProductContent)
                Run(new GameActionOpenChest(chest));
        }
    }

    private static void ShowProductPlacements(Player player)
    {
        if (player.ShopInventoryInfo.PlacementConfig is not { } logic)
            return;

        var shown = 0;
        // The limit is tested first, so that reaching it does not consume one more placement.
        while (shown < logic.MaxPopupsToShowAtOnce && player.Pending.PlacementsToShow.Consume() is { } placement)
        {
            // A placement that yields no action is used up but does not count. With a limit of 2
            // and four pending, of which the first yields none, the second and third are shown and
            // the fourth is left over.
            if (ShopUtils.CreateActionFromProductPlacement(player, placement, PlacementBackdropAlpha) is not { } action)
                continue;

            Run(action);
            shown++;
        }

        if (logic.ClearUnseenPlacements)
            player.Pending.PlacementsToShow.Clear();
    }

    /// <summary>
    /// A frame that starts a check shows nothing; messages come up on a later frame, once no new
    /// check is due.
    /// </summary>
    private static void CheckNotifications()
    {
        var player = Init.Instance.Player;
        if (player.ShouldCheckForPendingNotifications())
            player.CheckForPendingNotifications();
        else if (player.HasPendingNotifications())
        {
            foreach (var notification in player.ConsumePendingNotifications())
                MessageBoxSmallModal
                    .Open()
                    .SetMessage(notification.MessageTitle, notification.Message)
                    .SetLocalizedButtonText(UI_CLOSE)
                    .SetShowCloseButton(true);
        }
    }

    private static void CheckSeasonEnd()
    {
        if (Init.Instance.Player.SecondsToNextSeason() != 0)
            return;

        var box = MessageBoxSmallModal
            .Open()
            .SetLocalizedTitle(MSG_NEW_SEASON_TITLE)
            .SetLocalizedMessage(MSG_NEW_SEASON)
            .SetLocalizedButtonText(UI_RESTART);
        // The restart hangs on the closing of the box, so the close button leads to it as well.
        box.SetShowCloseButton(true).OnClosedCallback = static () => Init.RestartGame(true);
    }

    private void OnAsyncInitComplete()
    {
        if (FirstVisitToMainMenu)
            Log.MainMenu.Log("First visit to main menu");
        else
            Init.Vantor.CheckForReinitialization();

        // Read before ShowWhatIsDue queues its actions, so the placements below depend on the
        // billing state from before them.
        var billingReady = Init.Vantor.BillingReady;
        if (!Init.ClientInterface.TutorialInProgress())
        {
            ShowWhatIsDue(Init.Instance.Player);
            if (billingReady && Dizodo.Sunset.Get()?.ShouldDisableIap() is not true)
                ShowProductPlacements(Init.Instance.Player);
        }

        GlobalAudioHandler.Instance?.EnterMenu(false);
    }

    private void ShowWhatIsDue(Player player)
    {
        if (
            FirstVisitToMainMenu
            && player.Inventory.HasUnlockedFeature(FeatureId.DailyBonus)
            && player.MetaGame.IsDailyLoginBonusAvailable()
        )
            DailyLoginBonusModal.Open().Setup();

        if (player.MetaGame.CanLevelUp())
        {
            Run(new GameActionPlayerLevelUpAll());
            Run(
                new GameActionCallback(_ =>
                {
                    // The callback is queued behind the level-up and may run after the scene is
                    // gone.
                    if (Exists(TopBar))
                        TopBar.SyncFromSave(true);
                })
            );
        }

        if (Init.Vantor.HasUnconsumedPurchases())
            Run(new VantorConsumePurchasesGameAction());
        ShowProductGifts(player);
    }

    private void CheckDebugKeys()
    {
        if (GetCurrentPanel().Fullscreen)
            return;

        // SetStateFocusPanel clamps the index, so a step past either end keeps the focus on the
        // last column there.
        if (Init.DebugInput.CheckKeyDown(DebugInputIntents.Intent.NavigatePanelRight, Key.Right))
            SetStateFocusPanel(_focusPanel + 1);
        else if (Init.DebugInput.CheckKeyDown(DebugInputIntents.Intent.NavigatePanelLeft, Key.Left))
            SetStateFocusPanel(_focusPanel - 1);
    }
}
