/// <summary>Shows a chest's contents on cards that its template has already placed, one for each <see cref="CardInstanceFront"/>.</summary>
public class InstantiatedCardCollection : CardCollection
{
    private List<CardInstanceFront>? _children;

    public bool ClickableCards { get; set; } = true;

    /// <summary>Collected once, because a fill hides the placeholders that get no card.</summary>
    private List<CardInstanceFront> Children => _children ??= [.. ActivePlaceholders(Transform)];

    /// <summary>Shows sample cards, to preview a template without a chest.</summary>
    public void DevUpdateCardsForEditor()
    {
        foreach (var placeholder in ActivePlaceholders(Transform))
            if (CardUtils.CreatePlaceholderCard(placeholder.CardProxy, _cardSettings) is { } card)
                CardUtils.ConfigureCardTemplates(card, CardSettings, placeholder.GetCardInstance(), placeholder.Arrangement);
    }

    protected override int CreateCards(Proto.Chest.Types.ChestContents chestContents, CardUtils.CardTemplateSettings settings)
    {
        foreach (var placeholder in Children)
        {
            var card = CardUtils.CreateCard(placeholder.CardProxy, _cardSettings, chestContents);
            placeholder.Object.SetActive(card is not null);
            if (card is null)
                continue;

            var widget = placeholder.GetCardInstance();
            CardUtils.ConfigureCardTemplates(card, settings, widget, placeholder.Arrangement);
            _cardObjects.Add(widget);
        }
        return _cardObjects.Count;
    }

    /// <summary>The widgets belong to the template, so they are hidden for the next fill instead of destroyed.</summary>
    protected override void ClearCardObjects()
    {
        foreach (var card in _cardObjects)
        {
            card.ResetLayoutOptions();
            card.SetOnClickCallback(null);
            card.Object.SetActive(false);
        }
        _cardObjects = [];
    }

    private static IEnumerable<CardInstanceFront> ActivePlaceholders(Transform root)
    {
        if (root.Object.Get<CardInstanceFront>() is { } own)
            yield return own;
        for (var i = 0; i < root.ChildCount; i++)
            if (root.Child(i).Object.ActiveSelf)
                foreach (var placeholder in ActivePlaceholders(root.Child(i)))
                    yield return placeholder;
    }
}
