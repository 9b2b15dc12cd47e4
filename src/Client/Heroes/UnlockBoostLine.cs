using static LocalizationEntries;

namespace Brightoak.UI;

/// <summary>Shows the levels that an unlock boost lends a hero or spell, until it expires.</summary>
internal sealed class UnlockBoostLine : Component, ITemplate
{
    public LocalizedRichText UnlockBoostText = null!;
    public ClockTimer UnlockBoostTimer = null!;

    private long _expireAt;

    private long SecondsLeft => _expireAt - Init.Instance.Player.ServerTimeRaw;

    /// <summary>Asks before a level-up that ends a boost which the player has or could still buy. Declining leads to the boost's offer, if there is one.</summary>
    public static void ConfirmLoss(LocalizationGlobals.LocalizedKey message, Action levelUp, Func<ProductFinder.ProductInfo> findOffer)
    {
        var box = MessageBoxSmallModal
            .Open()
            .SetLocalizedTitle(MSG_LOSE_BOOST_TITLE)
            .SetLocalizedMessage(message)
            .SetLocalizedButtonText(BTN_LOSE_BOOST_YES)
            .SetClickHandler(levelUp)
            .RequireClick();
        box.SetLocalizedButton2Text(BTN_LOSE_BOOST_NO)
            .SetClickButton2Handler(() =>
            {
                if (findOffer() is { Product: not null } offer)
                    offer.RedirectToProductAction();
                box.Close();
            });
    }

    public void Build(UiRect root)
    {
        root.AsRow().Backed(PanelStyle.Violet).Padding(20, 0, 20, 0).Height(70);
        root.Image("arrow_up_green", 48);
        UnlockBoostText = root.Text(TextRole.Number).Show(UI_LEVEL_BOOST_NUMBER, 0).Left().Grow();
        UnlockBoostTimer = root.Timer(UI_EXPIRE_IN);
    }

    /// <summary>Hides the line for a boost that has expired; pass 0 for none.</summary>
    public void Show(int levels, long expireAt)
    {
        _expireAt = expireAt;
        UnlockBoostText.SetArguments(levels);
        Object.SetActive(SecondsLeft > 0);
    }

    protected override void OnUpdate()
    {
        if (SecondsLeft < 0)
            Object.SetActive(false);
        else
            UnlockBoostTimer.UpdateTimer(SecondsLeft);
    }
}
