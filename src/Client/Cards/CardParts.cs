namespace Brightoak.UI;

/// <summary>What a card widget has besides its sprite.</summary>
[Flags]
public enum CardParts
{
    None = 0,
    Name = 1,
    Amount = 2,

    /// <summary>The level line and the boost banner.</summary>
    Level = 4,

    /// <summary>The level bar, which makes the widget higher.</summary>
    Bar = 8,

    /// <summary>A hero's role and element, or a spell's mana cost.</summary>
    Emblems = 16,

    /// <summary>The "New" sign and the notification badge.</summary>
    Notices = 32,

    Reward = Name | Amount,

    /// <summary>A hero or spell in a loadout.</summary>
    Unit = Name | Level | Emblems,

    /// <summary>A hero or spell of the player's collection.</summary>
    Collection = Unit | Bar | Notices,
}
