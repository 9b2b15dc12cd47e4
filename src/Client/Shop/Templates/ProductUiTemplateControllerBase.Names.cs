/*
 * Turns hero and spell ids into localized names and stores them in _smartTextArgs, under tags that
 * texts can use. SetContent writes the tags through AddCommonSmartTagsFromContent, and
 * MatchTemplate later runs SetAutoText for the labels in _autoTexts, which read the hero list.
 * Content must therefore be set before the template is matched.
 */
using CharacterAssets;
using Proto;
using LocalizedKey = LocalizationGlobals.LocalizedKey;

// The names of heroes and spells that a template's texts can refer to.
public abstract partial class ProductUiTemplateControllerBase
{
    /// <summary>A label whose text is made from the product's content.</summary>
    protected sealed record ProductPackAutoTextFront(ProductPackAutoText.Types.Method Method, LocalizedRichText TextField);

    protected readonly List<ProductPackAutoTextFront> _autoTexts = [];

    /// <summary>Makes one hero the {HERO_NAME}, whatever the content holds.</summary>
    public void AddSmartTag(CharacterTypeId heroId)
    {
        if (NameOf(heroId) is { } name)
            SetNameTag("HERO_NAME", [name]);
    }

    private static LocalizedKey? NameOf(CharacterTypeId id) =>
        id == 0 ? null : NewCharacterAssets.Instance?.GetCharacterAsset(id, false)?.LocalizedName;

    private static LocalizedKey? NameOf(SpellTypeId id) => NewCharacterAssets.Instance?.GetSpellAsset(id)?.LocalizedName;

    private void AddCommonSmartTagsFromContent(PossibleChestContents? offerSelection, Chest.Types.ChestContents? chestContents)
    {
        // A selection made for the player takes precedence over the chest's contents. Spell names
        // come only from a selection.
        IEnumerable<CharacterTypeId> heroes = offerSelection is null
            ? RewardTools.BuildIncludedHeroIds(chestContents)
            : offerSelection.Heroes;
        // Sorting by descending id fixes which name comes first: ids 3, 8 and 5 make hero 8 the
        // HERO_NAME and list 8, 5, 3.
        SetNameTags("HERO_NAME", heroes.OrderDescending().Select(NameOf));
        SetNameTags("SPELL_NAME", offerSelection?.Spells.OrderDescending().Select(NameOf) ?? []);
    }

    private void SetNameTags(string tag, IEnumerable<LocalizedKey?> candidates)
    {
        // Ids without a name are dropped. If none is left, no tag is written.
        if (candidates.OfType<LocalizedKey>().ToList() is not [var first, ..] names)
            return;
        SetNameTag(tag, [first]);
        SetNameTag(tag + "_LIST", names);
    }

    /// <summary>
    /// Writes each tag in two forms, so two heroes fill HERO_NAME, HERO_NAME_LIST and the _UPPER
    /// twin of both.
    /// </summary>
    private void SetNameTag(string tag, List<LocalizedKey> names)
    {
        _smartTextArgs[tag] = string.Join(", ", names.Select(static name => name.GetLocalizedString()));
        _smartTextArgs[tag + "_UPPER"] = string.Join(", ", names.Select(static name => name.GetLocalizedStringUpper()));
    }

    private void SetAutoText(ProductPackAutoTextFront autoText)
    {
        // Only the hero list has a text here; labels with another method are hidden.
        if (autoText.Method != ProductPackAutoText.Types.Method.HeroNameList)
            autoText.TextField.Object.SetActive(false);
        else if (_content?.ChestContent is not null)
            autoText.TextField.SetNonLocalizedText((string)_smartTextArgs.GetValueOrDefault("HERO_NAME_LIST", ""));
    }
}
