using Proto;

/// <summary>Says which of a chest's resources the card widget on the same object shows, and how it is arranged.</summary>
public class CardInstanceFront : Component
{
    public RewardResourceRef cardProxy = new();
    public bool enableArrangement = true;
    public CardArrangement? cardArrangement;

    public RewardResourceRef CardProxy => cardProxy;

    public CardArrangement? Arrangement => enableArrangement ? cardArrangement : null;

    public CardBasic GetCardInstance() => Get<CardBasic>()!;
}
