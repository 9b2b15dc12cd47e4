using Brightoak.UI;

/// <summary>Offers items as icon buttons, and reports the one that is picked.</summary>
public class MultiButtonSelectionModal : Modal, ITemplate
{
    private static readonly Vec2 s_portraitSize = new(185, 222);

    private MultiButtonSelectItem _templateButton = null!;
    private LocalizedRichText _titleText = null!;
    private UiRect _contentRoot = null!;

    public static MultiButtonSelectionModal Open() => OpenModal<MultiButtonSelectionModal>();

    public void Build(UiRect root)
    {
        Frame(null, out _titleText, tone: Tone.Blue).ScrollGrid(out _contentRoot, 150, 150, 3).FitContent(1000);
        _templateButton = _contentRoot.Widget<MultiButtonSelectItem>();
    }

    /// <param name="spriteAction">Gives each item's button its icon.</param>
    /// <param name="portraitName">Names the items if their icons are portraits, which are then shown large.</param>
    public void Setup<T>(
        IEnumerable<T> content,
        Action<T, UiImage>? spriteAction,
        Action<T> onClick,
        LocalizationGlobals.LocalizedKey title,
        Func<T, LocalizationGlobals.LocalizedKey>? portraitName = null
    )
    {
        _titleText.SetLocalizationReference(title);
        if (portraitName is not null)
            _contentRoot.Object.Get<GridLayout>()!.CellSize = s_portraitSize;
        foreach (var item in content)
        {
            var choice = Instantiate(_templateButton, _contentRoot);
            spriteAction?.Invoke(item, choice.Icon);
            if (portraitName is not null)
                choice.ShowPortrait(portraitName(item));
            choice.Button.OnClick.Add(() =>
            {
                onClick(item);
                Close();
            });
        }
        _templateButton.Object.SetActive(false);
    }
}
