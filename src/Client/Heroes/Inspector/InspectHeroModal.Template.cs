/*
 * Builds the compact modal and provides the section builders that the tabbed look calls from its
 * own Build. The builders create the widgets and store them in the fields that SetHero later
 * writes to, so a Build must run every section before a hero is set. BuildFrame comes first, since
 * it returns the body that the others fill. Description is the one text that each look creates for
 * itself.
 */
using Brightoak.UI;
using static LocalizationEntries;
using static Proto.UIElementId;

// The compact look, and the sections that both looks are made of.
public partial class InspectHeroModal : ITemplate
{
    /// <summary>
    /// SetupPassives fills only buttons that exist, so a game rule above four would still show four
    /// passives.
    /// </summary>
    private const int MaxPassives = 4;

    public virtual void Build(UiRect root)
    {
        var body = BuildFrame();
        var header = BuildHeader(body, 160);
        // Takes the free place at the right of the header row, where the tabbed look puts its
        // portrait.
        Description = header.Body().FontSize(24).Fitted().Left().Sized(210, 220);
        BuildBoost(body);

        body.ScrollList(out var page, Theme.GapSmall);
        page.Padding(0);
        BuildStats(page.Grid(312, 40, 2, 0).Backed(PanelStyle.Inset).Padding(6), 21);
        var abilities = page.Row(Theme.GapSmall);
        BuildSpecialAbility(abilities);
        BuildSkin(abilities);
        // The name is hidden instead of left out, because SetHero writes to it on every refill.
        _skinNameText.Object.SetActive(false);
        BuildEquipment(page, 78);
        BuildFoot(body);
    }

    protected UiRect BuildFrame()
    {
        _tapOutsideToClose = true;
        var body = Frame(null, out Name, height: 1240, width: 716).Spacing(10).Padding(40, 76, 40, 32);
        CloseButton!.Marker(ElementModalGenericClose);
        UncollectedOverlay = body.UncollectedOverlay();
        body.IconButton("icon_swap", size: 64, onClick: OnToggleModalClicked).At(Anchor.TopLeft, -8, 14);
        return body;
    }

    /// <summary>Returns the row, which has room for one more thing on the right.</summary>
    protected UiRect BuildHeader(UiRect body, float cardWidth)
    {
        var header = body.Row(Theme.Gap).Padding(14, 6, 0, 0);
        PortraitCard = header.Widget<CardsPanelCard>().Sized(cardWidth, CardBasic.HeightFor(cardWidth, CardParts.Collection));
        var facts = header.Column(Theme.GapSmall, Anchor.Center).Grow();
        // The icons for rarity and power never change, so their images are discarded. Those for
        // role and element are kept, because SetupHeroDetails replaces them for each hero.
        Rarity = facts.Fact("icon_crystal", out _).Outlined();
        HeroType = facts.Fact("icon_shield", out _roleIconImage);
        ElementalType = facts.Fact("icon_flame", out _elementalTypeImage);
        Power = facts.Fact("icon_fist", out _).Show(UI_POWER_NUMBER, 0);
        return header;
    }

    protected void BuildBoost(UiRect body) => _unlockBoostParent = body.Widget<UnlockBoostLine>();

    protected void BuildStats(UiRect table, float fontSize) => _statTable = new HeroStatTable(table, fontSize);

    protected void BuildSpecialAbility(UiRect parent) => SpecialAbilityButton = parent.Widget<SpecialAbilityButton>();

    protected void BuildSkin(UiRect row)
    {
        _skinNameText = row.Heading().Show(InspectorTexts.SkinName, "").FontSize(30).Left().Grow();
        SkinButton = row.Button(ButtonRole.Neutral, UI_SKIN_CHANGE, () => SelectHeroSkinModal.Open().Setup(_stats!), ButtonSize.Small)
            .Width(210);
    }

    protected void BuildEquipment(UiRect page, float rowHeight)
    {
        var passives = page.Grid(304, rowHeight, 2, Theme.GapSmall).Marker(ElementInspectheroPassives);
        // The order of creation is the order of the hero's passives, as SetupPassives matches them
        // by index.
        for (var i = 0; i < MaxPassives; i++)
            PassivesButtons.Add(passives.Widget<HeroPassiveAbilityButton>($"Passive {i}"));
        // Starts empty; SetupGear adds the slots once the game rules are read.
        GearSlotParent = page.Row(Theme.Gap).Padding(0, 0, 0, 26).Marker(ElementInspectheroGearslots);

        var row = page.Row(Theme.GapSmall);
        _heroSoulButton = row.Tappable(OnHeroSoulClicked, "Soul").Sized(380, rowHeight);
        var soul = _heroSoulButton.Face().AsRow(Theme.GapSmall).Backed(PanelStyle.Violet).Padding(10, 0, 14, 0);
        // The dimmed flame marks an empty socket, and the soul's picture is added after it and
        // shown only with a soul. At a row height of 78 the slot is 64, the flame about 43 and the
        // soul 70, large enough to cover the flame.
        var socket = soul.Image("slot", rowHeight - 14).Object.Rect;
        socket.Image("icon_flame", rowHeight * 0.55f).Tinted(Theme.Ink.WithAlpha(0.45f));
        _heroSoulEquippedImage = socket.AsyncImage(rowHeight - 8);
        soul.Text(TextRole.Number, UI_HERO_SOUL).FontSize(28).Fitted().Grow();
        _heroSoulTimer = soul.Timer(width: 170);
        AutoEquipButton = row.Button(ButtonRole.Neutral, UI_AUTO_EQUIP, OnAutoEquipClicked, ButtonSize.Small).Sized(228, 76);
    }

    /// <summary>
    /// The arrows read _heroSetupNode when clicked, so they need no new handlers after paging. Past
    /// either end they pass null, which SetHero ignores.
    /// </summary>
    protected void BuildFoot(UiRect body)
    {
        _upgrade = UpgradeArea.Add(body, this, UI_LEVEL_UP, OnClickUpgrade);
        _upgrade.Button.Marker(ElementInspectheroLevelUp);
        (PreviousHeroButton, NextHeroButton) = body.PageArrows(
            180,
            () => SetHero(_heroSetupNode?.Previous),
            () => SetHero(_heroSetupNode?.Next)
        );
    }
}
