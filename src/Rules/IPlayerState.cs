using Proto.LiveOps;

namespace Brightoak.Rules;

/// <summary>What the rules read of one player. The client's player model and the server's record both implement it.</summary>
public interface IPlayerState
{
    /// <summary>Must stay the same object for as long as a <see cref="PlayerRules"/> is in use.</summary>
    GameConfiguration GameConfiguration { get; }

    Inventory Inventory { get; }
    GameProgress GameProgress { get; }

    /// <summary>The server's current time in Unix seconds.</summary>
    long ServerTimeRaw { get; }

    /// <summary>Seconds by which the player's day is ahead of UTC.</summary>
    long UtcOffset { get; }

    /// <summary>When the account was created, in Unix seconds.</summary>
    long CreateTimeUtc { get; }

    IReadOnlyList<SpecialEvents.Types.Event> CurrentSpecialEvents { get; }
    IReadOnlyList<Modifier> Modifiers { get; }
    ElementalDungeonInfo? ElementalDungeonInfo { get; }

    // Only screens ask the rules about the following, so a server need not supply them.
    IReadOnlyList<MegaBossProgress>? ClanMegaBossProgress => null;
    IReadOnlyList<AdBanner>? AdBanners => null;
    ShopInventoryInfo? ShopInventoryInfo => null;
}
