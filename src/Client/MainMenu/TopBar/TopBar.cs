/*
 * Shows the player's level, energy, currencies and materials through one TopBarBoxInstance per
 * box. OnWake creates these instances and the default click handlers, OnStart applies the
 * visibility and the first values, and inventory events then call SyncFromSave with animation.
 * Energy also changes with time, so OnUpdate polls it and steps the animations of the boxes. The
 * Set methods look boxes up in _boxes and therefore need OnWake to have run.
 */
using System.Text;
using Brightoak.UI;
using Proto;

/// <summary>The strip of the player's level and resources. It follows the inventory, and its boxes lead to the shop.</summary>
public partial class TopBar : Component
{
    /// <summary>
    /// Each box has a bit of its own, because the values serve both as dictionary keys and as a set
    /// of visible boxes.
    /// </summary>
    [Flags]
    public enum Boxes : byte
    {
        None = 0,
        LevelXp = 1,
        Currency = 2,
        Gems = 4,
        Energy = 8,
        WarPoints = 16,
        CommonGearMaterial = 32,
        RareGearMaterial = 64,
        EpicGearMaterial = 128,
        GearMaterial = CommonGearMaterial | RareGearMaterial | EpicGearMaterial,
        All = 255,
    }

    private const string ToastId = "topbar-generic";

    public TemplateFront WarPointsHook = null!;
    public TemplateFront EnergyHook = null!;
    public TemplateFront CurrencyHook = null!;
    public TemplateFront LevelAndXpHook = null!;
    public TemplateFront GemsHook = null!;
    public TemplateFront CommonGearMaterialHook = null!;
    public TemplateFront RareGearMaterialHook = null!;
    public TemplateFront EpicGearMaterialHook = null!;
    public Boxes ShownBoxesOnStart = Boxes.All;

    private readonly Dictionary<Boxes, TopBarBoxInstance> _boxes = [];
    /// <summary>
    /// Looked up at the moment of a click, so a handler can be replaced at any time. A null entry
    /// makes the box ignore clicks.
    /// </summary>
    private readonly Dictionary<Boxes, Action?> _boxData = [];
    /// <summary>
    /// Reused, because SetEnergy runs in every frame in which the energy box is visible.
    /// </summary>
    private readonly StringBuilder _energyString = new(128);
    private UiRect _upperEnergyPosition = null!;
    private UiRect _lowerEnergyPosition = null!;
    /// <summary>
    /// Null until SetVisibleBoxes has run once, which tells OnStart whether an owner has already
    /// chosen.
    /// </summary>
    private Boxes? _currentlyShownBoxes;
    private Action? _redirectAction;
    private Player? _player;

    public int LastSeenEnergyCount { get; set; }

    public static void GetEnergyString(int energy, int cap, StringBuilder text)
    {
        // Only the count is coloured: 0 of 30 is red, 35 of 30 is yellow, and 12 of 30 gets no
        // tag, because appending null adds nothing.
        var color =
            energy == 0 ? "<color=#ad1f08>"
            : energy > cap ? "<color=#fffd58>"
            : null;
        text.Clear().Append(color).Append(energy).Append(color is null ? null : "</color>").Append('/').Append(cap);
    }

    public void SetVisibleBoxes(Boxes boxes, bool energyInUpperPos)
    {
        // The XOR leaves the boxes whose state differs: from Energy and Gems (12) to Gems (4)
        // gives 8, so only energy is switched. On the first call the left side is null, the XOR is
        // null too, and all boxes are set.
        var changed = _currentlyShownBoxes ^ boxes ?? Boxes.All;
        foreach (var (box, hook) in Hooks())
        {
            if (changed.HasFlag(box))
                hook.Get()!.SetActive(boxes.HasFlag(box));
        }

        EnergyHook.Object.Rect.AnchoredPosition = (energyInUpperPos ? _upperEnergyPosition : _lowerEnergyPosition).AnchoredPosition;
        _currentlyShownBoxes = boxes;
    }

    /// <summary>Only y counts.</summary>
    public void SetPosition(Vec2 position) => Object.Rect.AnchoredPosition = Object.Rect.AnchoredPosition with { y = position.y };

    /// <summary>
    /// Works before OnWake as well, since the defaults are added only where no entry exists, and a
    /// null set here counts as an entry.
    /// </summary>
    public void SetBoxClickHandler(Boxes box, Action? handler) => _boxData[box] = handler;

    /// <summary>Sets what runs before a box sends the player to the shop.</summary>
    public void SetOnRedirectAction(Action? action) => _redirectAction = action;

    public void SyncFromSave(bool animate)
    {
        // Until the player, the inventory and the wallet are all there, the bar keeps what it
        // shows.
        if (Init.Instance.Player is not { Inventory: { Wallet: { } wallet } inventory } player)
            return;

        // A rise first noticed here counts as seen, so OnUpdate plays no sound for it.
        UpdateLastSeenEnergy();
        SetEnergy(LastSeenEnergyCount, player.MaxEnergy(), player.SecondsToNextEnergy());
        SetWarPoints(wallet.WarPoints, animate);
        SetCurrency(wallet.Gold, animate);
        SetLevelAndXp(inventory.Player.Level, wallet.Xp, player.MetaGame.CalcXpRequirementForNextLevel());
        SetGems(wallet.Gems, animate);
        SetGearMaterial(wallet.GearUpgradeMaterial, animate);
    }

    public void SetEnergy(int energy, int cap, long refillTimeLeft)
    {
        var box = _boxes[Boxes.Energy];
        GetEnergyString(energy, cap, _energyString);
        box.SetPrimaryText(_energyString);
        // At or above the cap nothing refills, so the timer is hidden and its time is not updated.
        // ShowTimer returns early when nothing has changed, which makes it fit for a call in each
        // frame.
        var refills = energy < cap;
        box.ShowTimer(refills, refills);
        if (refills)
            box.UpdateTimer(refillTimeLeft);
    }

    public void SetWarPoints(int count, bool animate) => _boxes[Boxes.WarPoints].SetPrimaryCount(count, animate);

    public void SetCurrency(int count, bool animate) => _boxes[Boxes.Currency].SetPrimaryCount(count, animate);

    public void SetGems(int count, bool animate) => _boxes[Boxes.Gems].SetPrimaryCount(count, animate);

    /// <param name="maxxp"><see cref="int.MaxValue"/> at the highest level.</param>
    public void SetLevelAndXp(int level, int xp, int maxxp)
    {
        var box = _boxes[Boxes.LevelXp];
        var isMaxLevel = maxxp == int.MaxValue;
        // The cast avoids integer division: 150 of 600 gives 0.25 and not 0.
        box.SetProgressbar(isMaxLevel ? 1 : (float)xp / maxxp);
        box.SetPrimaryText(isMaxLevel ? LocalizationEntries.UI_MAX_LEVEL.GetLocalizedString() : $"{xp} / {maxxp}");
        box.SetIconText(level.ToString());
    }

    /// <summary>
    /// Without material data the three boxes show zero.
    /// </summary>
    public void SetGearMaterial(GearUpgradeMaterial? material, bool animate)
    {
        _boxes[Boxes.CommonGearMaterial].SetPrimaryCount(material?.Common ?? 0, animate);
        _boxes[Boxes.RareGearMaterial].SetPrimaryCount(material?.Rare ?? 0, animate);
        _boxes[Boxes.EpicGearMaterial].SetPrimaryCount(material?.Epic ?? 0, animate);
    }

    /// <summary>Returns true if the energy has risen.</summary>
    public bool UpdateLastSeenEnergy()
    {
        var before = LastSeenEnergyCount;
        LastSeenEnergyCount = Init.Instance.Player.Energy();
        return LastSeenEnergyCount > before;
    }

    // The boxes are made here and the defaults yield, because owners set the bar up before it starts.
    protected override void OnWake()
    {
        foreach (var (box, hook) in Hooks())
        {
            // The lambda reads _boxData when it is clicked, not here, so the entries added below
            // and later replacements both take effect.
            Action? onClick = Boxes.GearMaterial.HasFlag(box) ? null : () => _boxData.GetValueOrDefault(box)?.Invoke();
            // Only energy gets a minimum width, here zero, so it is the one box that Expand and
            // Contract act on.
            _boxes[box] = new TopBarBoxInstance(hook.Get<TopBarBoxHook>()!, onClick, box == Boxes.Energy ? 0 : null);
        }

        _boxData.TryAdd(Boxes.LevelXp, LevelUp);
        _boxData.TryAdd(Boxes.Energy, () => GoToShop(UIElementId.ElementMainmenuShoppanelEnergy));
        _boxData.TryAdd(Boxes.Currency, () => GoToShop(UIElementId.ElementMainmenuShoppanelGold));
        _boxData.TryAdd(Boxes.Gems, () => GoToShop(UIElementId.ElementMainmenuShoppanelGems));
        _boxData.TryAdd(Boxes.WarPoints, static () => ZQFloatingTextManager.ShowToastText(ToastId, LocalizationEntries.MSG_NOT_IN_BUILD));
    }

    protected override void OnStart()
    {
        // An owner that has already chosen the boxes keeps its choice.
        if (_currentlyShownBoxes is null)
            SetVisibleBoxes(ShownBoxesOnStart, false);
        // Without animation, so that the first values don't count up when the bar appears.
        SyncFromSave(false);
        _player = Init.Instance.Player;
        _player.InventoryChangedEvent += OnInventoryChanged;
    }

    protected override void OnUpdate()
    {
        if (_player?.Inventory?.Wallet is null)
            return;

        // Done before the visibility check, so that a rise while the box is hidden is used up then
        // and doesn't sound late when the box comes back.
        var energyRose = UpdateLastSeenEnergy();
        if (_boxes[Boxes.Energy].IsVisible())
        {
            if (energyRose)
                AudioWrappers.Core.AudioWrapper.Instance?.PostEvent("play_ui_resource_gain_energy");
            SetEnergy(LastSeenEnergyCount, _player.MaxEnergy(), _player.SecondsToNextEnergy());
        }

        // The instances have no update of their own, so their counters, fades and widths stand
        // still without this loop.
        foreach (var box in _boxes.Values)
            box.Update();
    }

    /// <summary>
    /// The player is null if OnStart never ran.
    /// </summary>
    protected override void OnDestroyed() => _player?.InventoryChangedEvent -= OnInventoryChanged;

    private static void LevelUp()
    {
        if (!Init.Instance.MetaGame.IsPlayerMaxLevel())
            PlayerLevelUpModal.Open();
    }

    /// <summary>
    /// The one list that pairs boxes with hooks. A box left out of it would get no instance, so its
    /// setter would throw, and SetVisibleBoxes would not switch it.
    /// </summary>
    private (Boxes Box, TemplateFront Hook)[] Hooks() =>
        [
            (Boxes.LevelXp, LevelAndXpHook),
            (Boxes.Currency, CurrencyHook),
            (Boxes.Gems, GemsHook),
            (Boxes.Energy, EnergyHook),
            (Boxes.WarPoints, WarPointsHook),
            (Boxes.CommonGearMaterial, CommonGearMaterialHook),
            (Boxes.RareGearMaterial, RareGearMaterialHook),
            (Boxes.EpicGearMaterial, EpicGearMaterialHook),
        ];

    private void OnInventoryChanged() => SyncFromSave(true);

    private void GoToShop(UIElementId section)
    {
        // Both checks come before the redirect action, so that it doesn't run when the player
        // stays where they are.
        if (
            MainMenuScene.Instance is not { } menu
            || !Init.Instance.Player.Inventory.HasUnlockedFeatureWithToastText(FeatureId.Shop, ToastId)
        )
            return;

        _redirectAction?.Invoke();
        menu.ForceFocusToPanel(UIElementId.ElementMainmenuBottombarShop, section);
    }
}
