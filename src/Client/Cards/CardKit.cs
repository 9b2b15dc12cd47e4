namespace Brightoak.UI;

public static class CardKit
{
    /// <summary>A card that can also be copied with <c>Instantiate</c>. It scales to any size, such as a grid's cell.</summary>
    public static CardBasic Card(this UiRect parent, float width = 128, CardParts parts = CardParts.Reward) =>
        parent.Card<CardBasic>(width, parts);

    /// <summary>The same for a derived card that adds no parts of its own.</summary>
    public static T Card<T>(this UiRect parent, float width = 128, CardParts parts = CardParts.Reward)
        where T : CardBasic, new() => parent.Widget<T>((card, root) => card.BuildCard(root, parts, width), $"Card {parent.ChildCount}");
}
