/*
 * Keeps the power figures and the synergy lines in step with the slots. SetLeader calls
 * OnHeroLoadoutChanged after a hero change, and the spell handlers call UpdateSpellPower; both
 * paths end in ShowTotalPower. SetupElementalIcons fills _elementalEnhancement, which hero power
 * and the colour of hero cards depend on, so it has to run before the panel is populated.
 */
using Brightoak.UI;
using Proto;
using static LocalizationGlobals;

// Power, synergies, and the elements that the battle favours.
public partial class LoadoutV2Modal
{
    /// <summary>
    /// The order matters: the power calculation takes the synergies that the first call has just
    /// found.
    /// </summary>
    private void OnHeroLoadoutChanged()
    {
        SetCurrentSynergies();
        SetSynergiesText();
        UpdateHeroPower();
    }

    private void SetCurrentSynergies() => _synergiesActive = MetaGameTools.GetHeroSynergies(GetHeroIds(), GetLeader());

    private void UpdateHeroPower()
    {
        _heroPower.Set(MetaGameTools.CalcHeroesPower(GetHeroIds(), GetLeader(), _elementalEnhancement, _synergiesActive, false));
        ShowTotalPower();
    }

    /// <summary>
    /// A reading below 0 counts as 0, so -5 and 250 show as 250. A total equal to the
    /// recommendation already gets the good colour.
    /// </summary>
    private void ShowTotalPower()
    {
        var total = Math.Max(0, _heroPower.Value) + Math.Max(0, _spellPower.Value);
        _totalPowerText.Text = total.ToString();
        _totalPowerText.Color = total >= (int)_recommendedPower ? Theme.GoodBright : Theme.BadBright;
    }

    private void SetSynergiesText()
    {
        _noSynergiesText.Object.SetActive(_synergiesActive.Count == 0);
        // The lines are rebuilt from scratch, so those of the previous heroes have to go first.
        _synergyTexts.ClearChildren();
        foreach (var synergy in _synergiesActive)
        {
            var line = _synergyTexts.Row(4, Anchor.Left).Padding(10, 0, 10, 0);
            line.Background("shade");
            line.Image("icon_chain", 32);
            line.Text(TextRole.Number, AppTexts.MetaGame(synergy.Title)).FontSize(Theme.CaptionSize).Tinted(Theme.Gold).Grow();
        }
    }

    private void OnSynergiesClicked()
    {
        if (_synergiesActive.Count > 0)
            SynergiesModal.Open().Setup(_synergiesActive);
    }

    /// <summary>
    /// Adds up only slots whose spell has both a definition and an inventory entry; an empty result
    /// sets the power to 0.
    /// </summary>
    private void UpdateSpellPower()
    {
        var power = 0f;
        foreach (var slot in _spells.Slots)
            if (slot.SpellId.GetSpellAssetDef() is { } def && slot.SpellId.GetInventorySpell() is { } spell)
                power += MetaGameTools.CalcSpellPower(def, spell.Level, spell.AspectLevel);
        _spellPower.Set(power);
        ShowTotalPower();
    }

    private void SetupElementalIcons()
    {
        // Without a config both lists are empty, which hides both strips and leaves the boosts
        // cleared.
        var enhancement = _gameplayConfig?.ElementalEnhancement;
        _elementalEnhancement.Clear();
        ShowElements(enhancement?.StrongPresence ?? [], _elementalStrongLayout, _elementalStrongText);
        ShowElements(enhancement?.SuperiorPresence ?? [], _elementalSuperiorLayout, _elementalSuperiorText);
        _elementalLevelInfoRoot.SetActive(HasElementalModifiers);

        void ShowElements(IList<ElementalType> elements, UiRect layout, LocalizedRichText text)
        {
            // The layout holds only the icons; its parent is the strip with background and text,
            // so hiding that hides the whole.
            layout.Parent!.Object.SetActive(elements.Count > 0);
            // The text names all elements but takes its one boost figure from the first, which is
            // why an empty list must not get here.
            if (elements.Count > 0)
                text.Show(
                    LoadoutTexts.Favored,
                    string.Join(", ", elements.Select(static element => GetLocalizedKey(element).GetLocalizedString())),
                    Player.MetaGame.GetElementalLevelBoost(elements[0], enhancement)
                );
            layout.ClearChildren();
            foreach (var element in elements)
            {
                // The key alone matters to CreateHeroCard, the boost to the hero power.
                _elementalEnhancement[element] = Player.MetaGame.GetElementalLevelBoost(element, enhancement);
                layout.Image(Globals.GetElementSpriteAddressByType(element, TokenType.Essence), 52);
            }
        }
    }
}
