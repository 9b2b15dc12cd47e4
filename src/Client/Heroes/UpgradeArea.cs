/*
 * Builds the bottom strip of an inspector and runs the upgrade request behind it. Add creates the
 * area and wires its buttons; the inspector then calls Offer or OfferNothing whenever its state
 * changes, which swaps the upgrade button for the close button. Send carries an upgrade through
 * the modal, applies the reply and then queues the follow-up game actions.
 */
using AudioWrappers.Core;
using Google.Protobuf;
using Session;
using static LocalizationEntries;
using static LocalizationGlobals;

namespace Brightoak.UI;

/// <summary>The foot of an inspector: an upgrade button with its cost and XP or, where nothing is on offer, a close button.</summary>
internal sealed class UpgradeArea : Component
{
    private static readonly Color s_tooDear = new(0.8f, 0.3408f, 0.24f, 1);

    public Label UpgradeCostText = null!;
    public LocalizedRichText GainedXpText = null!;
    public ScalingButton UncollectedCloseButton = null!;

    private Modal _modal = null!;

    public ScalingButton Button { get; private set; } = null!;

    public static UpgradeArea Add(UiRect parent, Modal modal, LocalizedKey caption, Action onUpgrade)
    {
        var root = parent.Box("Upgrade").Height(110);
        var area = root.Object.Add<UpgradeArea>();
        area._modal = modal;
        area.Button = root.PriceButton(caption, "icon_coin", out var price, onUpgrade);
        area.UpgradeCostText = price.Label;
        area.GainedXpText = root.Heading().Show(UI_PLUS_XP, 0).FontSize(30).Sized(160, 50).At(Anchor.Right, 0, 4);
        area.UncollectedCloseButton = root.Button(ButtonRole.Neutral, UI_CLOSE, modal.OnClosePressed);
        return area;
    }

    public static void PlayPurchaseSounds()
    {
        AudioWrapper.Instance?.PostEvent("play_ui_resource_shop_purchase");
        AudioWrapper.Instance?.PostEvent("play_ui_resource_shop_purchase_coin");
    }

    /// <param name="xp">Null hides the line.</param>
    public void Offer(int cost, bool affordable, int? xp, bool possible)
    {
        // Has to come first: it also shows the XP line, which is hidden again below when xp is
        // null.
        SetOffered(true);
        // Only possible decides whether the button reacts; affordable merely colours the price. A
        // cost of 500 that is possible but not affordable shows "500" in the warning colour on a
        // live button.
        Button.Interactable = possible;
        UpgradeCostText.Text = cost.ToString();
        UpgradeCostText.Color = affordable ? Color.White : s_tooDear;
        GainedXpText.Object.SetActive(xp is not null);
        GainedXpText.SetArguments(xp ?? 0);
    }

    public void OfferNothing() => SetOffered(false);

    /// <summary>Sends an upgrade, during which the inspector takes no input. The reveal follows it, then any player level that its XP brought.</summary>
    public void Send<TRequest, TResponse>(ApiCall<TRequest, TResponse> call, Action<TResponse> apply, Func<CardSetup?>? revealedCard = null)
        where TRequest : IMessage
        where TResponse : class, IMessage, new()
    {
        // Blocks a second upgrade while this one is under way; the done callback gives input back.
        _modal.InputEnabled = false;
        _modal.Send(
            call,
            done: () => _modal.InputEnabled = true,
            apply: reply =>
            {
                // Runs before revealedCard is invoked, so the card is built from the state after
                // the upgrade. If it returns null, no reveal is queued and the level-up action
                // comes first.
                apply(reply);
                var actions = Init.Instance.GameActions;
                if (revealedCard?.Invoke() is { } card)
                    actions.Queue(new GameActionCreateModal(() => CardLevelUpModal.Open().Setup(card), true));
                actions.Queue(new GameActionPlayerLevelUpAll());
                actions.Start(false);
            }
        );
    }

    private void SetOffered(bool offered)
    {
        Button.Object.SetActive(offered);
        GainedXpText.Object.SetActive(offered);
        UncollectedCloseButton.Object.SetActive(!offered);
    }
}
