using CharacterAssets;
using LevelUi;
using Morrowen.Utils.Runtime.Extensions;
using Proto;
using Tutorial;

/// <summary>The battle's bottom bar: hero portraits, mana and spell cards. It is the only place where the pointer becomes battle actions.</summary>
public sealed partial class BottomLayoutDef : Component
{
    private UiRect _bottomPanel = null!;
    private LevelHeroPortrait[] _levelHeroPortraits = null!;
    private SpellCardSlot[] _spellCardSlots = null!;
    private SpellCardSlot _nextSpellCardSlot = null!;
    private UiRect _cameraArea = null!;
    private UiRect _manaBar = null!;
    private UiRect _spellRow = null!;
    private UiGroup _deathOverlay = null!;
    private ManaDisplay _mana = null!;

    private LevelUiMaster? _levelUi;
    private PlayerGo? _assignedPlayer;
    private UiCanvas? _canvas;
    private Camera? _canvasWorldCamera;
    private Func<Vec2, Vec2> _screenToRootPointConverter = static point => point;
    private TutorialStep? _currentTutorialStep;
    private bool _interactionsEnabled;
    private bool _isObserver;
    private bool _hasHeroesBeenSetup;
    private bool _hasHandBeenDrawn;
    private bool _pendingFoWSetup;
    private float? _initialClickAreaOffsetMax;
    private float _deathFlashTimer = -1;

    public UiRect BottomPanel => _bottomPanel;
    public LevelHeroPortrait[] LevelHeroPortraits => _levelHeroPortraits;
    public SpellCardSlot[] SpellCardSlots => _spellCardSlots;
    public SpellCardSlot NextSpellCardSlot => _nextSpellCardSlot;

    /// <summary>The rectangles whose surface counts as the map.</summary>
    public List<UiRect> MapClickAreas { get; } = [];

    /// <summary>The part of the screen that the camera fills with the map.</summary>
    public UiRect CameraArea => _cameraArea;
    public bool AnimateSpellCardsOnActivate { get; private set; } = true;

    public bool ManaBarVisible
    {
        get => _manaBar.Object.ActiveSelf;
        set => _manaBar.Object.SetActive(value);
    }

    private Camera CanvasCamera => _canvasWorldCamera ?? Init.Instance.UICamera;

    public void SetCanvasInfo(Camera? worldCamera, Func<Vec2, Vec2> screenToRootPointConverter, LevelUiMaster levelUi, UiCanvas canvas)
    {
        _canvasWorldCamera = worldCamera;
        _screenToRootPointConverter = screenToRootPointConverter;
        _levelUi = levelUi;
        _canvas = canvas;
    }

    public void AssignPlayer(PlayerGo playerGo)
    {
        _assignedPlayer = playerGo;
        _pendingFoWSetup |= playerGo is { FowIsEnabled: true, IsLocalPlayer: true };
    }

    public void SetEnabled(bool enable) => Object.SetActive(enable);

    public void UpdateUi(TutorialStep? currentTutorialStep, bool interactionsEnabled, bool isObserver)
    {
        _currentTutorialStep = currentTutorialStep;
        _interactionsEnabled = interactionsEnabled;
        _isObserver = isObserver;
        if (!Exists(_assignedPlayer))
            return;

        if (!_hasHeroesBeenSetup)
        {
            SetupHeroes(_assignedPlayer);
            return;
        }

        if (_pendingFoWSetup && !isObserver)
            SetupFoW(_assignedPlayer);
        _mana.Show(_assignedPlayer.ManaCharge);
        UpdateSpellBar(_assignedPlayer);
        UpdateDeathOverlay();
        if (interactionsEnabled && !isObserver)
            UpdateGameplayInteractions(_assignedPlayer);
        else
            CancelDrags();
    }

    public void FlashDeathOverlay()
    {
        _deathFlashTimer = 0;
        _deathOverlay.Alpha = 1;
        _deathOverlay.Object.SetActive(true);
    }

    public void GetWorldCorners(Span<Vec3> corners) => MapClickAreas[0].WorldCorners(corners);

    public bool IsScreenPointInArea(Vec2 screenPoint, UiRect area) => area.Contains(screenPoint, CanvasCamera);

    public bool IsScreenPointInMapArea(Vec2 screenPoint)
    {
        foreach (var area in MapClickAreas)
        {
            if (IsScreenPointInArea(screenPoint, area))
                return true;
        }

        return MapClickAreas.Count == 0 && Ui.Hit(screenPoint) is null;
    }

    public float GetLowestWorldYForTutorialMsgBox() => MapClickAreas[0].GetWorldAABox().yMin;

    /// <summary>Where the line from a drag's origin to the pointer crosses the top edge of the map area, in screen pixels.</summary>
    public Vec2 GetLastValidDragPosition(Vec2 mousePos, Vec2 dragFromWorldPos)
    {
        Vec2 from = Init.Instance.MainCamera.WorldToScreen(dragFromWorldPos);
        var top = MapClickAreas[0].GetScreenAABox(CanvasCamera).yMax;
        var ray = mousePos - from;
        return ray.y == 0 ? mousePos : from + ray * ((top - from.y) / ray.y);
    }

    public bool CanCastSpell(NewSpellAsset spell) => _assignedPlayer?.CanCastSpell(spell.Def) == true && TutorialAllows(spell);

    /// <summary>The hand slot that holds the spell, or -1.</summary>
    public int GetAssignedSpellIndexWithSpellId(SpellTypeId spellId) =>
        _assignedPlayer?.GetAssignedSpellWithId(spellId) is { } spell ? _assignedPlayer.GetAssignedSpellIdx(spell) : -1;

    protected override void OnRectChanged() => _pendingFoWSetup |= _assignedPlayer is { FowIsEnabled: true };

    private void SetupHeroes(PlayerGo player)
    {
        if (player.Squad.NumMembers == 0)
            return;

        var index = 0;
        foreach (var hero in player.Squad.Members.Take(_levelHeroPortraits.Length))
        {
            var portrait = _levelHeroPortraits[index++];
            portrait.Object.SetActive(true);
            portrait.SetHero(hero);
            portrait.ClearButtonCallbacks();
            if (hero.HasSpecialAbility())
                portrait.SetButtonCallback(() => OnClickPortrait(portrait));
        }

        _hasHeroesBeenSetup = true;
    }

    private void SetupFoW(PlayerGo player)
    {
        if (_canvasWorldCamera is not { ActiveAndEnabled: true } || _levelUi is null || _canvas is null)
            return;

        _pendingFoWSetup = false;
        var fog = _levelUi.FogOfWarUi;
        var mapArea = MapClickAreas[0];
        var top = _initialClickAreaOffsetMax ??= mapArea.UpperRight.y;
        fog.Setup(player, _canvas, _canvasWorldCamera, _screenToRootPointConverter);
        var isShown = player.FogOfWarConfiguration?.ShouldEnable() == true;
        fog.SetActive(isShown);
        if (isShown)
        {
            var pixelHeight = _canvas.PixelRect.height;
            var height = player.FogOfWarConfiguration!.CalcScreenHeightFractionCoveredByFow() * pixelHeight / _canvas.ScaleFactor;
            fog.SetHeight(height);
            top = MathF.Min((pixelHeight - Init.SafeArea.yMax) / _canvas.ScaleFactor - height, top);
        }

        mapArea.UpperRight = mapArea.UpperRight with { y = top };
    }

    private void UpdateSpellBar(PlayerGo player)
    {
        var isRunning = player.LevelGo.GameMode?.LevelPhase.CurrentPhase == LevelPhase.Phase.Running;
        if (HasNewHand(player) || !_hasHandBeenDrawn)
            DrawHand(player, isRunning);

        for (var i = 0; i < _spellCardSlots.Length; i++)
        {
            if (player.GetAssignedSpell(i) is not { } spell)
                continue;

            _spellCardSlots[i].SetCostMet(CanCastSpell(spell), isRunning);
            _spellCardSlots[i].Animate();
        }
    }

    /// <summary>Several read-only bars may show the same player, so only the player's own bar takes the change flag.</summary>
    private bool HasNewHand(PlayerGo player)
    {
        if (!_isObserver)
        {
            var changed = player.SpellsChanged;
            player.SpellsChanged = false;
            return changed;
        }

        for (var i = 0; i < _spellCardSlots.Length; i++)
        {
            if (_spellCardSlots[i].Spell != player.GetAssignedSpell(i))
                return true;
        }

        return false;
    }

    private void DrawHand(PlayerGo player, bool isRunning)
    {
        _hasHandBeenDrawn = true;
        for (var i = 0; i < _spellCardSlots.Length; i++)
        {
            var spell = player.GetAssignedSpell(i);
            Draw(_spellCardSlots[i], spell, spell is not null && CanCastSpell(spell));
        }

        Draw(_nextSpellCardSlot, player.GetNextSpell(), true);
        ManaBarVisible = player.GetAssignedSpells().Any(spell => spell is not null);
        _spellRow.Object.SetActive(ManaBarVisible);

        void Draw(SpellCardSlot slot, NewSpellAsset? spell, bool costMet)
        {
            if (spell is null)
                slot.SetUnassigned(isRunning);
            else
                slot.SetSpellData(spell, NewCharacterAssets.Instance?.GetSpellCardFront(spell.Def.Id, false), costMet, isRunning);
        }
    }

    private void UpdateDeathOverlay()
    {
        if (_deathFlashTimer < 0)
            return;

        _deathFlashTimer += 2 * Clock.Delta;
        _deathOverlay.Alpha = 1 - _deathFlashTimer * _deathFlashTimer;
        if (_deathFlashTimer < 1)
            return;

        _deathFlashTimer = -1;
        _deathOverlay.Object.SetActive(false);
    }

    private bool TutorialAllows(NewSpellAsset spell) =>
        _currentTutorialStep is not { } step || step.SpellsAllowed && (step is not ForcedSpell forced || forced.SpellId == spell.Def.Id);

    private bool TutorialAllows(CharacterGo hero) =>
        _currentTutorialStep is not { } step
        || step.HeroAbilitiesAllowed && (step is not ForcedHeroAbility forced || forced.HeroId == hero.TypeId);
}
