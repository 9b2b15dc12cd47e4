/*
 * Fills the bar from a gear piece and its definition. SetGear sets each part anew, as one bar can
 * show one piece after another, and leaves stats, area note and set to SetStatText,
 * ShowWhetherAreasGrow and ShowSet. DisplayedGear keeps the piece for the added salvage and
 * level-up buttons, which read it when pressed. SetEmpty hides the contents, and
 * ToggleGearSetInfoPopup flips the popup with the set's cards.
 */
using Brightoak.UI;
using Proto;
using static LocalizationEntries;
using GearPieceData = Proto.Player.Inventory.Types.GearPieceData;
using Hero = Proto.Player.Inventory.Types.Hero;

/// <summary>Shows one piece in full: its stats, its wearer and its set.</summary>
public partial class GearInfoBar : Component
{
    private const string TriggerLink = "RandomTriggerPowerLink";

    public Label GearNameText = null!;
    public LocalizedRichText RarityText = null!;
    public LocalizedRichText GearLevelText = null!;
    public Label PrimaryStatText = null!;
    public Label SecondaryStatText = null!;
    public Label TertiaryStatText = null!;
    public LocalizedRichText NoAreaText = null!;
    public UiImage GearIconImage = null!;
    public UiImage ElementalTypeImage = null!;
    public ScalingButton ElementalIconButton = null!;
    public UiImage NoOwnerImage = null!;
    public UiImage HeroOwnerImage = null!;

    /// <summary>Not interactable unless the bar's owner makes it so after <see cref="SetGear"/>.</summary>
    public ScalingButton HeroOwnerButton = null!;

    public SceneObject AllComponentsParent = null!;
    public SceneObject SetInfoParent = null!;
    public SceneObject SetInfoPopupParent = null!;
    public LocalizedRichText SetNameText = null!;
    public LocalizedRichText SetPopupNameText = null!;
    public UiRect SetGearList = null!;
    public UiRect ButtonParent = null!;

    private readonly List<CardBasic> _gearSetPieces = [];
    private CardBasic _setGearPieceTemplate = null!;
    private UiImage _tile = null!;
    private UiImage _rarityCard = null!;

    private (LocalizedRichText SetBonusRequirementText, Label SetBonusText)[] _setBonusLines = [];

    /// <summary>The piece shown last, also after <see cref="SetEmpty"/>.</summary>
    public GearPieceData? DisplayedGear { get; private set; }

    /// <param name="heroOwner">Null when nobody wears the piece.</param>
    /// <param name="candidate">Who may get the piece, if that isn't its owner.</param>
    public void SetGear(GearPieceData gear, Hero? heroOwner, CharacterTypeId candidate = CharacterTypeId.None)
    {
        // Def throws for a piece without a definition, before DisplayedGear or a widget has
        // changed.
        var def = gear.Def();
        DisplayedGear = gear;
        AllComponentsParent.SetActive(true);
        // A popup left open would still have been opened for the piece shown before.
        SetInfoPopupParent.SetActive(false);
        _tile.SetArt(Globals.GetGearCompactButtonSpriteAddress(def.Type));
        GearIconImage.Load(Globals.GetGearSpriteAddress(def));
        GearNameText.Text = GearTools.GetGearName(def, gear.Level, false);
        RarityText.ShowRarity(def.Rarity);
        _rarityCard.ShowRarity("card", def.Rarity);
        GearLevelText.SetArguments(gear.Level, gear.MaxLevel());
        ElementalTypeImage.ShowElement(def.ElementalType);
        ElementalIconButton.Interactable = def.ElementalType != ElementalType.Neutral;
        HeroOwnerButton.Interactable = false;
        HeroOwnerButton.Object.SetActive(heroOwner is not null);
        NoOwnerImage.SetShown(heroOwner is null);
        HeroOwnerImage.ShowOwner(heroOwner?.Id ?? CharacterTypeId.None);
        SetStatText(PrimaryStatText, def.Bonuses, gear.Level);
        SetStatText(SecondaryStatText, def.SecondaryBonuses, gear.Level);
        SetStatText(TertiaryStatText, def.TertiaryBonuses, gear.Level);
        // The candidate wins over the wearer: the gear editor passes its hero as candidate and no
        // owner, so the note is about that hero. With neither, the note stays hidden.
        ShowWhetherAreasGrow(def, candidate == CharacterTypeId.None ? heroOwner?.Id ?? CharacterTypeId.None : candidate);

        var set = World.GetGearSet(gear.Id);
        SetInfoParent.SetActive(set is not null);
        // Intersect yields distinct ids, so duplicates count once: for members A, B and C and a
        // hero wearing A, A and B the count is 2. Without a wearer it is 0.
        if (set is not null)
            ShowSet(set, set.Members.Intersect(heroOwner?.Gear.Select(piece => piece.Id) ?? []).Count());
    }

    public void SetEmpty()
    {
        AllComponentsParent.SetActive(false);
        SetInfoPopupParent.SetActive(false);
    }

    public void ToggleGearSetInfoPopup() => SetInfoPopupParent.SetActive(!SetInfoPopupParent.ActiveSelf);

    /// <summary>
    /// The button row starts hidden and appears with the first button. Each call adds another one,
    /// so call this once per button, not per piece.
    /// </summary>
    public void AddButton(Action action, LocalizationGlobals.LocalizedKey text)
    {
        ButtonParent.Object.SetActive(true);
        ButtonParent.Button(ButtonRole.Neutral, text, action, ButtonSize.Small);
    }

    /// <summary>
    /// The piece is read when the button is pressed, so one button serves whichever piece the bar
    /// shows then. SetGear must have run by that time.
    /// </summary>
    public void AddSalvageButton(Action? onClosedCallback) =>
        AddButton(() => SalvageGearModal.Open().Setup(DisplayedGear!).OnClosedCallback = onClosedCallback, UI_SALVAGE);

    public void AddLevelUpButton(Action? onClosedCallback) =>
        AddButton(() => LevelUpGearModal.Open().Setup(DisplayedGear!).OnClosedCallback = onClosedCallback, UI_LEVEL_UP);

    private static void ExplainElement() =>
        MessageBoxSmallModal.Open().SetLocalizedTitle(MSG_GEAR_ELEMENT_TITLE).SetLocalizedMessage(MSG_GEAR_ELEMENT_BODY);

    private static void SetStatText(Label valueText, StatBonusDef bonusDef, int level)
    {
        valueText.Text = GearDisplay.StatText(bonusDef, level);
        // StatText is empty for a bonus without stats; its label is then switched off.
        valueText.Object.SetActive(valueText.Text != "");
        // The pattern needs at least one trigger. Labels are reused, so this also turns the
        // pointer off again for a piece without triggers. The link opens the first trigger only.
        valueText.CatchesPointer = bonusDef.RandomPowerTriggers is [_, ..];
        if (valueText.CatchesPointer)
            valueText
                .GetOrAddTextLinkClickHandler()
                .SetOnClick(TriggerLink, () => InspectRandomPowerTriggerModal.Open().Setup(bonusDef.RandomPowerTriggers[0]));
    }

    private void ShowWhetherAreasGrow(GearDef gear, CharacterTypeId hero)
    {
        var isIdle = hero != CharacterTypeId.None && gear.WidensNothingFor(hero);
        NoAreaText.Object.SetActive(isIdle);
        if (isIdle)
            NoAreaText.Show(AppTexts.General("ui:gear_no_area").CopyWithArguments(hero.GetHeroCharacterAsset()!.LocalizedName));
    }

    private void ShowSet(GearSet set, int wornCount)
    {
        SetNameText.Show(set.LocalizedName);
        SetPopupNameText.Show(set.LocalizedName);
        foreach (var (index, member) in set.Members.Index())
            _gearSetPieces.Reuse(index, _setGearPieceTemplate, SetGearList).Setup(CardSetup.CreateGearCard(member, 1));
        // Deals with cards left from a larger set: after five members and then three, the cards at
        // index 3 and 4 are hidden.
        _gearSetPieces.HideFrom(set.Members.Length);

        foreach (var (index, (requirement, text)) in _setBonusLines.Index())
        {
            var bonus = set.Bonuses.ElementAtOrDefault(index);
            text.Transform.Parent!.Object.SetActive(bonus is not null);
            if (bonus is null)
                continue;
            requirement.SetArguments(bonus.UnlockRequirement);
            // StatText puts each stat on its own line; here they are joined by commas to fit one
            // row. No level is passed, so set bonuses are shown for level 1.
            text.Text = GearDisplay.StatText(bonus.StatBonus).Replace("\n", ", ");
            // Greyed until enough members are worn: with a requirement of 4, three worn give grey
            // and four give white.
            var color = wornCount < bonus.UnlockRequirement ? new Color(0.62f, 0.6f, 0.7f, 1) : Color.White;
            requirement.Color = color;
            text.Color = color;
        }
    }
}
