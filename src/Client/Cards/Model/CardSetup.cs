using Proto;
using Proto.Player;
using static LocalizationGlobals;

/// <summary>What one card shows. Screens create these with the static factories and hand them to a <see cref="CardBasic"/>.</summary>
public partial class CardSetup
{
    public enum PrefixType
    {
        Empty = 0,
        Plus = 1,
        Cross = 2,
        SmallCross = 3,
    }

    /// <summary>As an amount: nothing was added. As the end of a range: there is no range.</summary>
    public const int NoAmount = int.MinValue;

    private static readonly string[] _prefixTable = ["", "+", "x", "<size=85%>x</size>"];

    public CardType CardType;

    /// <summary>Shown when there is no <see cref="LocalizedName"/>.</summary>
    public string? Name;
    public LocalizedKey? LocalizedName;
    public Rarity Rarity;

    /// <summary>The amount, or the start of a range; -1 shows none.</summary>
    public int Amount = NoAmount;
    public int AmountRangeMax = NoAmount;
    public string? ToastText;
    public LocalizedKey? ToastLocalizedText;
    public Sprite? Sprite;
    public string? SpriteAddress;
    public bool SpriteReleaseAfterLoad = true;
    public CardConfig? Config;
    public string AmountPrefix = "";
    public LocalizedKey? LevelText;
    public LocalizedKey? LevelBoostText;

    /// <summary>-1 if not counted.</summary>
    public int CardsOwned = -1;

    /// <summary>The cards that the next level needs; -1 if there is none.</summary>
    public int CardsRequired = -1;
    public TokenType EssenceType;
    public bool IsItNewCard;
    public bool IsCardInNewItems;
    public HeroRoleType RoleType;
    public AttackRangeType AttackRangeType;
    public Sprite? RoleSprite;
    public int ManaCost = -1;
    public ElementalType ElementalType;
    public bool ShowElementalColor;

    /// <summary>The sprite is a portrait without a frame, so the widget has to add one.</summary>
    internal bool NeedsFrame;

    protected static MetaGameTools Rules => Init.Instance.MetaGame;

    /// <summary>While rewards are revealed, this is the copy that they are added to one by one.</summary>
    private static Inventory? Owned => RewardLocalInventory.Inventory;

    public virtual bool CanLevelUpCard() => false;

    public virtual bool IsMaxLevel() => false;

    public virtual string GetSortParameter() => "";

    /// <summary>Returns null for a kind of card that has no inspector.</summary>
    public virtual Modal? OpenInspectModalInExamineMode() => null;

    protected static string Word(Rarity rarity) => GetLocalizedKey(rarity).GetLocalizedString();

    private static bool CanAccessSingletons() => Init.Instance?.Player?.IsLoggedIn == true;

    private static CardSetup Create(
        CardType type,
        LocalizedKey? name,
        int amount = -1,
        PrefixType prefix = PrefixType.Empty,
        int amountRangeMax = NoAmount
    ) =>
        new()
        {
            CardType = type,
            LocalizedName = name,
            ToastLocalizedText = name,
            Amount = amount,
            AmountRangeMax = amountRangeMax,
            AmountPrefix = _prefixTable[(int)prefix],
        };
}
