/*
 * Fills the modal in one of two ways: Setup celebrates a level already gained, and
 * SetupAsInfoModal previews the next one with an XP bar. Both call SetDisplayMode before
 * GenerateRewards, which reads _currentDisplayMode to choose between texts such as "unlocked" and
 * "will be unlocked". Each reward entry is a copy of one of two hidden templates, which Add places
 * in RewardsContent and activates.
 */
using Brightoak.UI;
using Proto;
using static LocalizationGlobals;

/// <summary>Celebrates a new player level, or lists what the next one will give.</summary>
public partial class PlayerLevelUpModal : Modal
{
    public enum EDisplayMode
    {
        LevelUp = 0,
        LevelInfo = 1,
    }

    public Label PlayerLevelText = null!;
    public UiRect RewardsContent = null!;

    private SceneObject[] _levelUpPanels = [];
    private SceneObject[] _levelInfoPanels = [];
    private LocalizedRichText _title = null!;
    private UiImage _chestImage = null!;
    private UiSparks _confetti = null!;
    private LocalizedRichText _rewardTitleText = null!;
    private Label _currentLevelText = null!;
    private Label _nextLevelText = null!;
    private UiBar _xpProgressBar = null!;
    private LevelUpRewardText _rewardTextTemplate = null!;
    private LevelUpRewardGrid _rewardGridTemplate = null!;
    private EDisplayMode _currentDisplayMode;

    public static PlayerLevelUpModal Open(int newLevel, Prize? prize, IList<ChestReward>? chestRewards) =>
        OpenModal<PlayerLevelUpModal>().Setup(newLevel, prize, chestRewards);

    public static PlayerLevelUpModal Open() => OpenModal<PlayerLevelUpModal>().SetupAsInfoModal();

    public PlayerLevelUpModal Setup(int newLevel, Prize? prize, IList<ChestReward>? chestRewards)
    {
        SetDisplayMode(EDisplayMode.LevelUp);
        PlayerLevelText.Text = newLevel.ToString();
        // The first chest alone supplies the image. A null or empty list does not match the
        // pattern, so the image is hidden.
        if (chestRewards is [var chest, ..])
            Init.Instance.LoadSpriteFromAddress(_chestImage, Globals.GetChestSpriteAddressById(chest.ChestId), releaseAfterLoad: true);
        else
            _chestImage.Object.SetActive(false);
        GenerateRewards(prize);

        // The number is a child of the star image, so scaling the parent makes both grow together.
        // The star starts at zero and waits for FadeInDuration, as do the confetti and the sound,
        // so that nothing plays before the modal has faded in.
        var star = PlayerLevelText.Transform.Parent!;
        star.LocalScale = Vec3.Zero;
        new Sequence().Insert(FadeInDuration, Tween.LocalScale(star, 1, 0.4f).Eased(Ease.OutBack, 3)).Join(_confetti.Play);
        AudioWrappers.Core.AudioWrapper.Instance?.PostEvent("play_ui_reward_gain", FadeInDuration);
        return this;
    }

    public PlayerLevelUpModal SetupAsInfoModal()
    {
        SetDisplayMode(EDisplayMode.LevelInfo);
        var player = Init.Instance.Player;
        var level = player.Inventory.Player.Level;
        _currentLevelText.Text = level.ToString();
        _nextLevelText.Text = (level + 1).ToString();
        _rewardTitleText.SetArguments(level + 1);

        // A requirement of int.MaxValue is treated as the maximum level: the bar gets the same
        // number twice, which fills it. Otherwise 120 XP of 300 reads "120 / 300".
        var (xp, required) = (player.Inventory.Wallet.Xp, player.MetaGame.CalcXpRequirementForNextLevel());
        _xpProgressBar.Set(required == int.MaxValue ? required : xp, required).Label.Text =
            required == int.MaxValue ? "Max Level" : $"{xp} / {required}";

        var prize = player.MetaGame.GetPlayerLevelUpPrize(level + 1);
        // The prize's own first chest wins, and without one the first entry of LevelUpChestIdCycle
        // is used. If that is null as well, no chest line is added. GenerateRewards lists no
        // chests, so the line has to be made here.
        if (
            (prize?.ChestPrizes.FirstOrDefault()?.Id ?? player.MetaGameSetup.PlayerLevel.LevelUpChestIdCycle.FirstOrDefault()) is
            { } chestId
        )
            CreateRewardTextAndImageEntry("ui:chest", Globals.GetChestSpriteAddressById(chestId));
        GenerateRewards(prize);
        return this;
    }

    /// <summary>
    /// Changes the title and the panels but not entries already in the list, so a switch after
    /// GenerateRewards would leave the wording of the old mode.
    /// </summary>
    public void SetDisplayMode(EDisplayMode mode)
    {
        _currentDisplayMode = mode;
        _title.Show(mode == EDisplayMode.LevelUp ? LocalizationEntries.UI_PLAYER_LEVEL_UP : LocalizationEntries.UI_PLAYER_LEVEL);
        Array.ForEach(_levelUpPanels, panel => panel.SetActive(mode == EDisplayMode.LevelUp));
        Array.ForEach(_levelInfoPanels, panel => panel.SetActive(mode == EDisplayMode.LevelInfo));
    }

    /// <summary>
    /// Adds an entry for each part of the prize that holds something: a set flag, an amount above
    /// zero or a list that is not empty. Energy and unlock texts depend on the mode, while gems,
    /// gold and soul slots read the same in both. A null prize adds nothing.
    /// </summary>
    public void GenerateRewards(Prize? prize)
    {
        if (prize is null)
            return;
        var isGranted = _currentDisplayMode == EDisplayMode.LevelUp;
        if (prize.RefillEnergy)
            Line(isGranted ? "ui:energy_refilled" : "ui:energy_will_be_refilled", "icon_bolt");
        if (prize.AbsoluteEnergyCap > 0)
            Line(isGranted ? "ui:max_energy_increased" : "ui:max_energy_will_be_increased", "icon_bolt", prize.AbsoluteEnergyCap);
        if (prize.SpellIdUnlocks.Count > 0)
            Add(_rewardGridTemplate).Setup(isGranted ? "ui:spells_unlocked" : "ui:spells_will_be_unlocked", prize.SpellIdUnlocks);
        if (prize.HeroUnlocks.Count > 0)
            Add(_rewardGridTemplate).Setup(isGranted ? "ui:heroes_unlocked" : "ui:heroes_will_be_unlocked", prize.HeroUnlocks);
        foreach (var feature in prize.FeaturesToUnlock)
            Line(
                isGranted ? "ui:feature_unlocked" : "ui:feature_will_be_unlocked",
                "icon_star",
                GetLocalizedKey(feature).GetLocalizedString()
            );
        if (prize.Gems > 0)
            Line("ui:number_gems", "icon_gem", prize.Gems);
        if (prize.Gold > 0)
            Line("ui:number_coins", "icon_coin", prize.Gold);
        if (prize.HeroSoulCap > 0)
            Line("ui:soul_slots_expansion", "icon_flame", prize.HeroSoulCap);

        void Line(string text, string icon, params object[] arguments) =>
            CreateRewardTextAndImageEntry(text, UiArt.Address(icon), arguments);
    }

    /// <summary>
    /// A call without values passes an empty array and not null, so LevelUpRewardText uses that
    /// array and does not fall back to the key's own arguments.
    /// </summary>
    public void CreateRewardTextAndImageEntry(string text, string spriteAddress, params object[] arguments) =>
        Add(_rewardTextTemplate).Setup(text, spriteAddress, arguments);

    /// <summary>
    /// Back takes the same path as the collect button.
    /// </summary>
    public override void OnBackPressed() => OnClosePressed();

    protected override void OnClosing()
    {
        base.OnClosing();
        // Raised as the modal closes, in both display modes.
        Init.Instance.Player.InvokeInventoryChanged();
    }

    /// <summary>
    /// Returning the template's own type lets the caller go straight on to the matching Setup.
    /// </summary>
    private T Add<T>(T template)
        where T : Component
    {
        var entry = Instantiate(template, RewardsContent);
        entry.Object.SetActive(true);
        return entry;
    }
}
