namespace Brightoak.Art;

/// <summary>Everything that describes a character; the same values always give the same image.</summary>
internal sealed record CharacterDesign(string Name, Body Body, Role Role, Element Element, Rarity Rarity = Rarity.Common)
{
    /// <summary>Height as a multiple of the body's usual one.</summary>
    public float Size { get; init; } = 1;
    public Weapon Weapon { get; init; }
    public bool Shield { get; init; }
    public Headgear Headgear { get; init; }
    public Hair Hair { get; init; }
    public Beard Beard { get; init; }
    public bool Cape { get; init; }
    public bool Wings { get; init; }
    public bool Drum { get; init; }

    /// <summary>What carries the character, if anything.</summary>
    public Body? Mount { get; init; }

    /// <summary>Colours that replace those of the element, the body or the hair.</summary>
    public Palette? Colors { get; init; }
    public uint? Skin { get; init; }
    public uint? HairColor { get; init; }

    /// <summary>What armour is made of.</summary>
    public uint Metal { get; init; } = Palette.Steel;

    /// <summary>Eyes shine in this colour when it is set.</summary>
    public uint? Eyes { get; init; }

    public Palette Palette => Colors ?? Palette.Of(Element);
    public bool HasTwoLegs => Body <= Body.Zombie;
    public bool IsRobed => Role is Role.Mage or Role.Healer && Body is Body.Human or Body.Zombie;

    public Stance Stance =>
        Weapon switch
        {
            Weapon.Hammer or Weapon.Scythe => Stance.Heavy,
            Weapon.Axe when !Shield => Stance.Heavy,
            Weapon.Spear when Role == Role.Archer => Stance.Throw,
            Weapon.Spear or Weapon.Rapier => Stance.Thrust,
            Weapon.Bow => Stance.Bow,
            Weapon.Crossbow => Stance.Aim,
            Weapon.Staff or Weapon.HolyStaff or Weapon.Crook => Stance.Staff,
            Weapon.Daggers => Stance.Twin,
            Weapon.Bomb or Weapon.Fan or Weapon.Boomerang => Stance.Throw,
            Weapon.None or Weapon.Claws => Stance.Claw,
            _ => Stance.Swing,
        };
}
