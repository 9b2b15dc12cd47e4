using Brightoak.Rules;
using Brightoak.UI;
using Google.Protobuf.Collections;
using Proto;
using Proto.Api.Session;
using NewItems = Proto.Player.Inventory.Types.NewItems;

/// <summary>
/// The rules that the session server shares, plus what only a client has: power scores, toasts and events. Rebuilt at each login.
/// </summary>
public sealed partial class MetaGameTools : PlayerRules
{
    public delegate void PoiUnlockedDelegate();

    private readonly Player _player;

    public MetaGameTools(Player player)
        : base(player, new GameCatalogue(), static message => EngineLog.Write(LogLevel.Error, message)) => _player = player;

    private MetaGameTools(Campaign campaign)
        : base(campaign) => _player = null!;

    public event Player.InventoryChangedDelegate InventoryChangedEvent
    {
        add => _player.InventoryChangedEvent += value;
        remove => _player.InventoryChangedEvent -= value;
    }

    public event PoiUnlockedDelegate? PoiUnlockedEvent;

    /// <summary>Creates rules without a player for tools. They can only look up and navigate the campaign.</summary>
    public static MetaGameTools CreateForBuildProcess(Campaign campaign) => new(campaign);

    public void InvokePoiUnlocked() => PoiUnlockedEvent?.Invoke();

    /// <summary>Also reports each owned hero that the character catalogue lacks.</summary>
    public override void GetCollectedHeroIds(out List<CharacterTypeId> heroes, Rarity rarity = Rarity.Invalid)
    {
        foreach (var hero in Inventory.Heroes)
            hero.Id.GetHeroCharacterAsset();
        base.GetCollectedHeroIds(out heroes, rarity);
    }

    /// <summary>Tells the player with a toast if the area is closed.</summary>
    public override bool IsEventAreaLive(string eventId, uint areaId)
    {
        if (base.IsEventAreaLive(eventId, areaId))
            return true;
        ZQFloatingTextManager.ShowToastText("event_locked", LocalizationEntries.MSG_EVENT_CLOSED);
        return false;
    }

    /// <summary>Clears new-item marks at once, so that badges drop without waiting, and then on the server.</summary>
    public void ConsumeNewItems(NewItems items)
    {
        var marks = Inventory.NewItems ??= new NewItems();
        if (
            items.Features != 0
            && (items.Features & marks.Features) == 0
            && items.PendingNotifications.Count == 0
            && items.NewSpecialEvents.Count == 0
        )
            return;

        // Callers may pass the inventory's own marks, which are about to be cleared.
        items = items.Clone();
        var call = _player.SessionClient.NewItemsConsume(new ConsumeNewItemsRequest { ItemsToConsume = items });
        _player.AnticipateChange(call, inventory => ClearMarks(inventory.NewItems ??= new NewItems(), items));
        call.OnSuccess = reply =>
        {
            if (reply.NewInventory is not null)
                _player.UpdateInventoryByServer(reply.NewInventory, "New items Consume resp.");
        };
    }

    private static void ClearMarks(NewItems marks, NewItems items)
    {
        marks.Features &= ~items.Features;
        RemoveEach(marks.Heroes, items.Heroes);
        RemoveEach(marks.HeroPowerUpgrades, items.HeroPowerUpgrades);
        RemoveEach(marks.Spells, items.Spells);
        RemoveEach(marks.GearUids, items.GearUids);
        RemoveEach(marks.PendingNotifications, items.PendingNotifications);
        RemoveEach(marks.NewSpecialEvents, items.NewSpecialEvents);
        RemoveEach(marks.HeroSouls, items.HeroSouls);
    }

    private static void RemoveEach<T>(RepeatedField<T> marks, RepeatedField<T> seen)
    {
        foreach (var item in seen)
            marks.Remove(item);
    }
}
