/*
 * Copies a reward reference between the message's properties and plain public fields.
 * OnBeforeSerialize has to run before the fields are stored, and OnAfterDeserialize after they are
 * loaded, or the two sides differ. A new property needs a proxy and a line in both methods, else
 * its value is lost on the way.
 */
namespace Proto;

/// <summary>The proxies are the form in which a reference is kept among a component's own data. They are no part of the message.</summary>
public sealed partial class RewardResourceRef
{
    public Types.RewardResourceType proxyResourceType;
    public Rarity proxyRarity;
    public ElementalType proxyElement;
    /// <summary>
    /// Holds Token, despite its name.
    /// </summary>
    public TokenType proxyEssenceType;
    public StoneType proxyStoneType;
    public CharacterTypeId proxyCharacterId;
    public SpellTypeId proxySpellId;
    public GearPiece.Types.GearId proxyGearId;
    public HeroSoulId proxyHeroSoulId;
    public SoulQuality proxySoulQuality;
    public int proxyResourceIndex;

    public void OnBeforeSerialize()
    {
        proxyResourceType = Type;
        proxyRarity = Rarity;
        proxyElement = Element;
        proxyEssenceType = Token;
        proxyStoneType = Stone;
        proxyCharacterId = Character;
        proxySpellId = Spell;
        proxyGearId = Gear;
        proxyHeroSoulId = Soul;
        proxySoulQuality = SoulQuality;
        proxyResourceIndex = ResourceIndex;
    }

    /// <summary>
    /// Overwrites the properties even where a proxy was never filled, which then sets them to the
    /// proxy's default.
    /// </summary>
    public void OnAfterDeserialize()
    {
        Type = proxyResourceType;
        Rarity = proxyRarity;
        Element = proxyElement;
        Token = proxyEssenceType;
        Stone = proxyStoneType;
        Character = proxyCharacterId;
        Spell = proxySpellId;
        Gear = proxyGearId;
        Soul = proxyHeroSoulId;
        SoulQuality = proxySoulQuality;
        ResourceIndex = proxyResourceIndex;
    }
}
