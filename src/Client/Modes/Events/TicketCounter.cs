/*
 * Shows how many tickets the player has and when the next one comes. Setup picks the currency from
 * the mode's cost and also puts icon and amount on the play button's price tag. OnUpdate keeps the
 * number and the countdown current, and CheckCanPay judges by these displayed values. Setup
 * therefore has to come first; it runs OnUpdate itself, so that CheckCanPay can be used right
 * after it.
 */
using Proto;

namespace Brightoak.UI;

/// <summary>The tickets that the player has for an event mode, and the countdown to the next one.</summary>
public sealed class TicketCounter : Component, ITemplate
{
    private UiAmount _ticketsOwnedText = null!;
    private ClockTimer _ticketTimer = null!;
    private TimedCurrency _cost = new();
    private TimedCurrency? _timedCurrencyOfType;
    /// <summary>
    /// No amount is -1, so the first update writes the text even for 0 tickets.
    /// </summary>
    private int _displayedNumTickets = -1;
    private long _displayedNextRefill;

    public string AmountFormat { get; set; } = "x{0}";

    public void Build(UiRect root)
    {
        root.AsRow(Theme.GapLarge).Height(72).Wide();
        _ticketsOwnedText = root.Amount(null, 72, true);
        _ticketTimer = root.Timer(LocalizationEntries.UI_MORE_TICKETS_IN, width: 280);
    }

    /// <param name="price">The price tag of the play button.</param>
    public void Setup(TimedCurrency? cost, UiAmount price)
    {
        // Without a cost the amount is 0, which CheckCanPay accepts even if the player has no
        // tickets.
        _cost = cost ?? new();
        _timedCurrencyOfType = Init.Instance.Player.GetTimedCurrency(_cost.Type);
        var icon = Globals.GetTimedCurrencyImageAddress(_cost.Type);
        Init.Instance.LoadSpriteFromAddress(_ticketsOwnedText.Icon, icon);
        Init.Instance.LoadSpriteFromAddress(price.Set(_cost.Amount).Icon, icon);
        OnUpdate();
    }

    /// <summary>If the tickets don't suffice, a toast says when there will be more.</summary>
    public bool CheckCanPay()
    {
        if (_displayedNumTickets >= _cost.Amount)
            return true;
        ZQFloatingTextManager.ShowToastText(
            "out_of_ticket",
            LocalizationEntries.MSG_MORE_TICKETS_IN,
            AppTexts.Duration(_displayedNextRefill)
        );
        return false;
    }

    protected override void OnUpdate()
    {
        var amount = _timedCurrencyOfType?.Amount ?? 0;
        _displayedNextRefill = _timedCurrencyOfType?.GetTimeToNextRefill() ?? 0;
        // Once the stored countdown has run out, amount and countdown are predicted. With a
        // maximum of 5, a predicted 3 starts the next countdown, while a predicted 5 gives 0,
        // which hides the timer.
        if (_timedCurrencyOfType is not null && _displayedNextRefill < 1)
        {
            amount = _timedCurrencyOfType.PredictCurrentAmount();
            _displayedNextRefill = amount < _timedCurrencyOfType.GetRules()?.MaxCanOwn ? _timedCurrencyOfType.PredictTimeToNextRefill() : 0;
        }

        _ticketTimer.SetShown(_displayedNextRefill > 0);
        _ticketTimer.UpdateTimer(_displayedNextRefill);
        // Saves formatting the text in each frame. A new AmountFormat therefore shows up with the
        // next change of the number.
        if (amount == _displayedNumTickets)
            return;
        _displayedNumTickets = amount;
        _ticketsOwnedText.Label.Text = string.Format(AmountFormat, amount);
    }
}
