using Proto;

namespace Brightoak.UI;

/// <summary>The tickets that the player has for an event mode, and the countdown to the next one.</summary>
public sealed class TicketCounter : Component, ITemplate
{
    private UiAmount _owned = null!;
    private ClockTimer _timer = null!;
    private TimedCurrency _cost = new();
    private TimedCurrency? _tickets;
    private int _amount = -1;
    private long _nextRefill;

    public void Build(UiRect root)
    {
        root.AsRow(Theme.GapLarge).Height(72).Wide();
        _owned = root.Amount(null, 72, true);
        _timer = root.Timer(LocalizationEntries.UI_MORE_TICKETS_IN, width: 280);
    }

    /// <param name="price">The price tag of the play button.</param>
    public void Setup(TimedCurrency? cost, UiAmount price)
    {
        _cost = cost ?? new();
        _tickets = Init.Instance.Player.GetTimedCurrency(_cost.Type);
        var icon = Globals.GetTimedCurrencyImageAddress(_cost.Type);
        Init.Instance.LoadSpriteFromAddress(_owned.Icon, icon);
        Init.Instance.LoadSpriteFromAddress(price.Set(_cost.Amount).Icon, icon);
        OnUpdate();
    }

    /// <summary>If the tickets don't suffice, a toast says when there will be more.</summary>
    public bool CheckCanPay()
    {
        if (_amount >= _cost.Amount)
            return true;
        ZQFloatingTextManager.ShowToastText("out_of_ticket", LocalizationEntries.MSG_MORE_TICKETS_IN, ModeScreens.Duration(_nextRefill));
        return false;
    }

    protected override void OnUpdate()
    {
        var amount = _tickets?.Amount ?? 0;
        _nextRefill = _tickets?.GetTimeToNextRefill() ?? 0;
        if (_tickets is not null && _nextRefill < 1)
        {
            amount = _tickets.PredictCurrentAmount();
            _nextRefill = amount < _tickets.GetRules()?.MaxCanOwn ? _tickets.PredictTimeToNextRefill() : 0;
        }

        _timer.SetShown(_nextRefill > 0);
        _timer.UpdateTimer(_nextRefill);
        if (amount == _amount)
            return;
        _amount = amount;
        _owned.Label.Text = $"x{amount}";
    }
}
