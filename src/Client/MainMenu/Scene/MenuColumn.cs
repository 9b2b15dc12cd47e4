namespace Brightoak;

/// <summary>The columns of the main menu, from left to right.</summary>
public enum MenuColumn
{
    Shop,
    Heroes,
    Home,
    Clan,
    Inventory,
}
