namespace Brightoak.Art;

internal enum Weapon
{
    None,
    Sword,
    Axe,
    Hammer,
    Mace,
    Club,
    Spear,
    Rapier,
    Scythe,
    Daggers,
    Claws,
    Bow,
    Crossbow,
    Staff,
    HolyStaff,
    Crook,
    Bomb,
    Fan,
    Boomerang,
    Gravestone,
    Lantern,
}
