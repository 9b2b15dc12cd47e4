/*
 * Offers the next level with its price and sends the level-up to the server. SetupLevelUpText sets
 * the offer on each refill. A click enters OnClickUpgrade, which checks the rules again and, if
 * the new level would end the hero's boost, asks first; both routes end in PerformUpgradeAction.
 */
using AudioWrappers.Core;
using Brightoak.UI;
using Proto.Api.Session;
using Hero = Proto.Player.Inventory.Types.Hero;

public partial class InspectHeroModal
{
    private void SetupLevelUpText(Hero hero, bool canLevelUp)
    {
        if (IsOwned && !Rules.IsMaxHeroLevel(hero.Level))
            _upgrade.Offer(
                Rules.GetGoldRequiredForLevelingUpCard(hero.Level, hero.Id),
                Rules.CanAffordHeroLevelUp(hero),
                Rules.CalcXpFromHeroLevelUp(hero.Level),
                canLevelUp
            );
        else
            _upgrade.OfferNothing();
    }

    private void OnClickUpgrade()
    {
        // Copies the id so that the product lookup in the dialog stays with the clicked hero even
        // if _stats is replaced meanwhile.
        if (_stats is not { Id: var id } || !Rules.CanHeroLevelUp(_stats))
            return;

        if (WillLoseBoostIfHeroLevelUp(_stats))
        {
            UnlockBoostLine.ConfirmLoss(
                LocalizationEntries.MSG_LOSE_BOOST_INFO,
                PerformUpgradeAction,
                () => ProductFinder.GetUnlockBoostProductInfo(id)
            );
            return;
        }

        UpgradeArea.PlayPurchaseSounds();
        PerformUpgradeAction();
    }

    /// <summary>
    /// Compares the level after the upgrade: if boosts end at level 10, only a hero at level 9
    /// triggers the warning. Without a boost setup the comparison with null is false. A boost that
    /// is merely on offer counts as a loss too.
    /// </summary>
    private static bool WillLoseBoostIfHeroLevelUp(Hero hero) =>
        hero.Level + 1 == Player.MetaGameSetup.UnlockHeroBoost?.DisabledAtHeroLevel
        && (
            Player.Inventory.UnlockHeroBoosts.Any(boost => boost.HeroId == hero.Id)
            || ProductFinder.GetUnlockBoostProductInfo(hero.Id).Product is not null
        );

    private void PerformUpgradeAction()
    {
        // Both values are read before sending, because a refresh after the reply replaces _stats,
        // and its level would then give the card cost of the following level.
        var id = _stats!.Id;
        var cardsUsed = Rules.GetCardsRequiredForLevelingUpCard(_stats.Level);
        AudioWrapper.Instance?.PostEvent("play_ui_progress_char_levelup");
        _upgrade.Send(
            Player.SessionClient.HandleHeroLevelUp(new HeroLevelUpRequest { HeroId = id }),
            reply => Player.UpdateInventoryByServer(reply.NewInventory, "Hero level up"),
            () => CardSetup.CreateHeroCardFromInventory(id, -cardsUsed, CardSetup.PrefixType.Cross)
        );
    }
}
