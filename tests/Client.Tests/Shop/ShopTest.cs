/*
 * Gives the shop's tests a started game with a known wallet, ways to reach a tab or tile, and ways
 * to click by text and close what comes up. StartWithGems or another launch has to come first,
 * since the other helpers read the client's logged-in player or its screens. The balances are the
 * client's view, which may differ from the server's until a reply arrives.
 */
using Brightoak;
using Brightoak.Server;
using Proto;
using static ShopPanel;

/// <summary>The steps that the shop's tests share.</summary>
public abstract class ShopTest : AppTest
{
    protected static int Gems => Player.Inventory.Wallet.Gems;
    protected static int Gold => Player.Inventory.Wallet.Gold;

    /// <summary>The calls that buy something.</summary>
    protected List<string> Purchases => [.. Calls.Where(static path => path == "purchase_product" || path.StartsWith("iap/"))];

    protected void StartWithGems(int gems, SampleAccount account = SampleAccount.MidGame, int? gold = null)
    {
        StartServer(account);
        // The wallet is edited before the launch, so the login brings the new amounts. Without a
        // value for gold, the sample account keeps its own.
        Server.Edit(player =>
        {
            player.Inventory.Wallet.Gems = gems;
            player.Inventory.Wallet.Gold = gold ?? player.Inventory.Wallet.Gold;
        });
        Launch();
        WaitForMenu();
        WaitUntilIdle();
    }

    protected T ShowTab<T>(ShopPanelTabs tab)
        where T : class
    {
        var shop = MenuPanels.Show<ShopPanel>();
        Frames(25);
        // The tab is clicked only if it is not open yet, because the shop may come up on any of
        // them.
        if (shop.Tabs.CurrentTab != tab)
            Click(shop.Tabs.GetTabButton(tab)!.Button);
        Frames(5);
        return shop.Object.GetInChildren<T>()!;
    }

    protected MenuShopItem ShowTile(string id)
    {
        var panel = ShowTab<PlainShopPanel>(ShopPanelTabs.StandardShop);
        // Scrolls the tile into view, since a click goes to a place on the screen.
        panel.CenterShopItem(panel.Tiles[id], onlyIfNotScrolled: false);
        Frames(2);
        return panel.Tiles[id];
    }

    protected static ShopProductV2 Product(string id) => Player.ShopInventoryInfo.ProductsV2.Single(product => product.ProductId == id);

    protected static List<string> TextsOf(Component root) =>
        [.. PartsOf<Label>(root).Where(static label => label.Enabled).Select(static label => label.Text)];

    /// <summary>Clicks the innermost button that shows the text.</summary>
    protected void ClickText(Component root, string text)
    {
        // Takes the last match in the hierarchy, which is the deepest or latest one, and walks up
        // to its button. Without any match this throws.
        Click(PartsOf<Label>(root).Last(label => label.Text.Contains(text)).Object.GetInParents<ScalingButton>()!);
        Frames(2);
    }

    protected void AnswerStore(string choice)
    {
        Until(() => SystemSheet.IsShowing);
        Frames(3);
        Assert.Equal("Nothing is charged: this shop takes no money.", SystemSheet.Current!.Message);
        ClickText(SystemSheet.Current, choice);
    }

    /// <summary>Closes every modal that comes up until nothing is left to show, and returns their types.</summary>
    protected static List<string> Dismiss()
    {
        List<string> seen = [];
        Until(() =>
        {
            var top = Root.GetTopModal(true);
            // A modal is closed only when it has finished opening and no calls are queued, as a
            // pending reply may still change it or bring another.
            if (top is { Root: not null, IsClosing: false, InputEnabled: true } && Player.SessionClient.GetQueueSize() == 0)
            {
                seen.Add(top.GetType().Name);
                top.Close();
            }
            // The top modal was read before it was closed, so at least one more pass follows and
            // finds whatever comes next.
            return top is null && !Root.GameActions.IsRunning;
        });
        Frames(30);
        return seen;
    }

    protected static void Restart()
    {
        // The old root is remembered because the login state alone could still be that of the game
        // being left.
        var before = Root;
        Init.RestartGame(false);
        Until(() => Init.IsItSasfe && Root != before && Player.IsLoggedIn);
        WaitForMenu();
        Frames(10);
    }
}
