/*
 * Shows a loadout that a member shared, under a title with the member's name. Setup hands the
 * loadout to a LoadoutView and makes its cards open the hero or spell modal, with the details
 * taken from the tapped card.
 */
using Brightoak.UI;
using static LocalizationEntries;

/// <summary>A shared loadout, whose cards can be inspected.</summary>
public class ChatLoadoutMessage : ChatMessage, ITemplate
{
    private LoadoutView _loadoutView = null!;

    public void Build(UiRect root) =>
        _loadoutView = root.AsColumn().Padding(0, 0, 0, 20).Width(BoxWidth).At(Anchor.Top).Widget<LoadoutView>();

    public ChatLoadoutMessage Setup(Proto.Plinx.ChatLoadoutMessage message)
    {
        Describe(new ChatPlayerInfo(message.SharingPlayerId, message.SharingPlayerName));
        _loadoutView.Setup(message.SharedLoadout);
        _loadoutView.EnableHeroCardButtons(true, InspectHero);
        _loadoutView.EnableSpellCardButtons(true, InspectSpell);
        ShowTitle(message.SharingPlayerName);
        // The new loadout may change the box's size, so its height is measured again on the next
        // update.
        _pendingResize = true;
        return this;
    }

    protected override void OnPlayerChanged(ChatPlayerInfo newInfo) => ShowTitle(newInfo.displayName);

    private static void InspectHero(LoadoutBrowserCard card)
    {
        if (card.CardSetup is not HeroCardSetup setup)
            return;
        var hero = InspectModalTools.CreateHero(setup.HeroId, setup.Level);
        // Overwrites each gear slot of the created hero. Slots that the card has no override for
        // become empty: with 4 slots and 2 overrides, slots 2 and 3 get a new, blank entry.
        for (var slot = 0; slot < hero.Gear.Count; slot++)
            hero.Gear[slot] = card.gearOverrides?.ElementAtOrDefault(slot) ?? new();
        // Cleared first, so that the hero ends up with exactly the card's passives.
        hero.PassivesOwned.Clear();
        hero.PassivesOwned.AddRange(card.passivesOwned);
        hero.ActivatedSoul = card.heroSoul;
        InspectHeroModal.OpenRespectingStickyFlags().SetHero(hero, Modal.InspectModalViewMode.Examine);
    }

    private static void InspectSpell(LoadoutBrowserCard card)
    {
        if (card.CardSetup is SpellCardSetup setup)
            InspectSpellModal
                .Open()
                .SetSpell(InspectModalTools.CreateSpell(setup.SpellId, setup.Level), Modal.InspectModalViewMode.Examine);
    }

    private void ShowTitle(string sharingPlayerName) =>
        _loadoutView.SetLocalizedTitle(CHAT_SHARE_LOADOUT_TITLE, sharingPlayerName.EscapeRichText());
}
