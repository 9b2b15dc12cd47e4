using Brightoak.UI;

/// <summary>Offers items as icon buttons, and reports the one that is picked.</summary>
public class MultiButtonSelectionModal : Modal, ITemplate
{
    private MultiButtonSelectItem _templateButton = null!;
    private LocalizedRichText _titleText = null!;
    private UiRect _contentRoot = null!;

    public static MultiButtonSelectionModal Open() => OpenModal<MultiButtonSelectionModal>();

    public void Build(UiRect root)
    {
        Frame(null, out _titleText, width: 600, tone: Tone.Blue).ScrollGrid(out _contentRoot, 150, 150, 3).FitContent(900);
        _templateButton = _contentRoot.Widget<MultiButtonSelectItem>();
    }

    /// <param name="spriteAction">Gives each item's button its icon.</param>
    public void Setup<T>(
        IEnumerable<T> content,
        Action<T, UiImage>? spriteAction,
        Action<T> onClick,
        LocalizationGlobals.LocalizedKey title
    )
    {
        _titleText.SetLocalizationReference(title);
        foreach (var item in content)
        {
            var choice = Instantiate(_templateButton, _contentRoot);
            spriteAction?.Invoke(item, choice.Icon);
            choice.Button.OnClick.Add(() =>
            {
                onClick(item);
                Close();
            });
        }
        _templateButton.Object.SetActive(false);
    }
}
