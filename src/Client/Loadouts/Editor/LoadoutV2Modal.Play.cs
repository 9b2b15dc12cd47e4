/*
 * Takes the player from the edited slots to a stored loadout or a started battle. The one large
 * button leads to OnPlayLevel, which closes and stores when a list is open and otherwise runs the
 * checks of CheckAndStartLevel. ScrapeAndStartLevel then copies the slots into
 * _currentLevelLoadout, asks for energy if needed, and hands the loadout to _onStartBattle. The
 * button texts follow _state, so UpdateButtons has to run after each change of it.
 */
using AudioWrappers.Core;
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static LocalizationEntries;
using PanelState = Proto.LoadoutModalState.Types.State;

// Storing the loadout and starting the battle.
public partial class LoadoutV2Modal
{
    private void OnPlayLevel()
    {
        // A stone's energy can arrive after the player has left.
        if (!Exists(this) || IsClosing)
            return;
        if (_state is PanelState.ShowingHeroes or PanelState.ShowingSpells)
        {
            // During the closing slide _state is Animating, so a second tap on the button falls
            // through both branches and does nothing.
            CloseList();
            StoreLoadout();
        }
        else if (_state == PanelState.Normal && _gameplayConfig?.IsGameModeContextValid() != false)
            CheckAndStartLevel();
    }

    /// <summary>
    /// Empty slots stop the start, while low power only asks: the warning gets ScrapeAndStartLevel
    /// as its way on. With 1000 recommended it appears at a total of 500 or less; a recommendation
    /// of 0 never triggers it.
    /// </summary>
    private void CheckAndStartLevel()
    {
        if (!_heroes.IsFull)
            ZQFloatingTextManager.ShowToastText("need_assign", MSG_MUST_SELECT_HEROES, MaxHeroCount());
        else if (!_spells.IsFull)
            ZQFloatingTextManager.ShowToastText("need_assign", MSG_MUST_SELECT_SPELLS, MaxSpellCount());
        else if (_recommendedPower > 0 && _recommendedPower * 0.5f >= _heroPower.Value + _spellPower.Value)
            LowPowerWarningModal.Open().Setup(ScrapeAndStartLevel);
        else
            ScrapeAndStartLevel();
    }

    private void ScrapeAndStartLevel()
    {
        // Better a pause here than in the battle's first seconds.
        GC.Collect();
        ScrapeLoadout();
        if (_gameplayConfig?.CanAffordLevel() == false)
        {
            // The editor stays open behind this modal. OnPlayLevel as the callback runs all the
            // checks again, with the energy as it is by then.
            OutOfEnergyModal.Open(OnPlayLevel, true, OnClosePressed)?.EnableAd(_freePlayPlacementId, StartWithAdReward);
            return;
        }

        if (_areaDef is not null && Player.MetaGame.ShowStoryOnEntry(_areaDef))
            StorySequencePlayerModal.Open().Setup(_areaDef.OpeningStoryId, StartBattle);
        else
            StartBattle();
        Close();
    }

    /// <summary>After a story this runs when the editor is long gone, so it must not touch any scene object.</summary>
    private void StartBattle()
    {
        // Both values are plain data held by this object, so they can still be read after its
        // scene objects are gone. The null means that no ad reward is involved.
        _onStartBattle?.Invoke(_changed, _currentLevelLoadout, null);
        AudioWrapper.Instance?.PostEvent("play_ui_gen_button_startbattle");
    }

    /// <summary>
    /// Relies on ScrapeAndStartLevel having scraped the slots before it offered the ad.
    /// </summary>
    private void StartWithAdReward(Proto.Ad.AdRewardRequest reward)
    {
        _onStartBattle?.Invoke(_changed, _currentLevelLoadout, reward);
        Close();
    }

    /// <summary>A loadout with empty slots is only recorded locally.</summary>
    private void StoreLoadout()
    {
        if (!_changed)
            return;

        ScrapeLoadout();
        if (_loadoutId == LoadoutId.LoadoutInvalid)
        {
            EngineLog.Write(LogLevel.Error, "Loadout have invalid ID!");
            return;
        }

        // The request gets its own copy, because later scrapes write into _currentLevelLoadout in
        // place.
        if (_heroes.IsFull && _spells.IsFull)
            Player.SessionClient.StoreLoadout(
                new StoreLoadoutRequest
                {
                    Loadout = _currentLevelLoadout.Clone(),
                    StoreMethod = LoadoutStoreMethod.ById,
                    LoadoutId = _loadoutId,
                    Difficulty = _gameplayConfig?.DifficultyOfLevel ?? 0,
                    LoadoutFilterId = _gameplayConfig?.LoadoutFilterId ?? "",
                }
            );
        // The progress record and _stored share one copy, which further edits in the slots don't
        // reach.
        Player.GameProgress.LoadoutsById[(int)_loadoutId] = _stored = _currentLevelLoadout.Clone();
    }

    private void UpdateButtons()
    {
        var isAtRest = _state == PanelState.Normal;
        ShowHeroes.Object.SetActive(isAtRest);
        ShowSpells.Object.SetActive(isAtRest && CanSelectSpell);
        UpdatePlayButtonTexts();
        EnableLoadoutButtons(isAtRest);
    }

    /// <summary>
    /// A cost of 0 hides both the price on the button and the energy bar; without a config the cost
    /// counts as 0.
    /// </summary>
    private void UpdatePlayButtonTexts()
    {
        var isAtRest = _state == PanelState.Normal;
        var cost = _gameplayConfig?.GetEnergyLevelCost() ?? 0;
        PlayButtonText.Show(isAtRest ? UI_PLAY : UI_DONE);
        _hint.Show(isAtRest ? LoadoutTexts.ChangeHint : LoadoutTexts.HoldHint);
        PlayButtonEnergyCostText.Text = $"{cost}<sprite=1>";
        PlayButtonEnergyCostText.Object.SetActive(isAtRest && cost > 0);
        TopBarPanel.Object.SetActive(cost > 0);
    }

    /// <summary>
    /// The config check also protects OnAutoSetLoadoutClicked, which uses _gameplayConfig without
    /// testing it for null.
    /// </summary>
    private void EnableLoadoutButtons(bool enabled) =>
        _loadoutButtonsParent.SetActive(
            enabled && _gameplayConfig is not null && !IsCoop && Player.Inventory.HasUnlockedFeature(FeatureId.LoadoutStore)
        );
}
