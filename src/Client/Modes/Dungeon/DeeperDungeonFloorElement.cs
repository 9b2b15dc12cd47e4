/*
 * Shows one floor of the deeper dungeon as a clickable row with its number, its reward and its
 * state. Build lays out every variant side by side, and SetupDeeperDungeonFloor then shows the
 * ones that fit: souls with fragments, essence, or the played sign. Whether the button can be used
 * is a separate matter, set through SetIsAvailable. The owner supplies the click action with
 * SetOnClick and can read Floor and IsOpen back.
 */
using Brightoak.UI;
using Proto;
using static LocalizationEntries;
using FloorSetting = Proto.ElementalDungeonsClientSetup.Types.DeeperDungeonSettings.Types.FloorSetting;

/// <summary>
/// The row of a deeper floor, which gives hero souls and then closes for a while. A player who can't collect any gets essence instead.
/// </summary>
public class DeeperDungeonFloorElement : Component, ITemplate
{
    private LocalizedRichText _floorTitleText = null!;
    private UiAmount _soulsAmountText = null!;
    private LocalizedRichText _soulsText = null!;
    private UiAmount _soulFragmentsAmountText = null!;
    private LocalizedRichText _soulFragmentsText = null!;
    private UiRect _soulsParent = null!;
    private UiRect _fragmentsParent = null!;
    private UiRect _essenceParent = null!;
    private UiAmount _essenceAmountText = null!;
    private UiImage _playSign = null!;
    private UiRect _playedParent = null!;

    public ScalingButton Button { get; private set; } = null!;
    public bool IsOpen { get; private set; }
    public int Floor { get; private set; }
    public SceneObject RewardRect => _soulsParent.Object;

    public void Build(UiRect root)
    {
        Button = Object.Add<ScalingButton>();
        Button._downScale = 0.97f;
        var face = Button.Face().AsRow().Backed(PanelStyle.Violet);
        root.Height(140).Wide();
        face.Image("icon_orb", 84);
        _floorTitleText = face.Heading().Left().Grow();
        _soulsParent = face.Column(0, Anchor.Center).Width(100);
        _soulsAmountText = _soulsParent.Amount("icon_orb");
        _soulsText = _soulsParent.Caption();
        _fragmentsParent = face.Column(0, Anchor.Center).Width(160);
        _soulFragmentsAmountText = _fragmentsParent.Amount("icon_crystal");
        _soulFragmentsText = _fragmentsParent.Caption();
        _essenceParent = face.Column(0, Anchor.Center).Width(160);
        _essenceAmountText = _essenceParent.Amount(null);
        _essenceParent.Caption(ModeScreens.Text("deeper_essence"));
        _playSign = face.Image("button_gold", 96, 84);
        Button.DimmedOverlay = _playSign.Object.Rect.Background("button_grey").Hidden().Object;
        _playSign.Object.Rect.Image("icon_play", 52).At(Anchor.Center, 0, 4);
        _playedParent = face.Row().Hug();
        _playedParent.Image("icon_clock", 56);
        _playedParent.Heading(UI_DEEPER_DUNGEON_PLAYED);
    }

    /// <param name="opensAt">Above 0 for a floor that has been played.</param>
    public void SetupDeeperDungeonFloor(int floor, bool isAvailable, long opensAt, ElementalType element, FloorSetting settings)
    {
        // A missing reward or fragment range is replaced by an empty message, whose numbers are 0.
        var reward = settings.Reward ?? new();
        var fragments = reward.Fragments ?? new();
        // Capped by what the player can still collect: a reward of 3 with 1 left shows 1, and with
        // none left the row turns to essence.
        var souls = Math.Min(reward.SoulStacks, Init.Instance.MetaGame.CountSoulsToCollect());
        Floor = floor;
        _floorTitleText.Show(UI_FLOOR_NUMBER, floor);
        // A played floor hides all rewards and the play sign. An open one shows souls and
        // fragments together, or essence if the soul count is 0.
        _soulsParent.SetShown(opensAt < 1 && souls > 0);
        _fragmentsParent.SetShown(opensAt < 1 && souls > 0);
        _essenceParent.SetShown(opensAt < 1 && souls == 0);
        _playSign.SetShown(opensAt < 1);
        _playedParent.SetShown(opensAt > 0);
        SetIsAvailable(isAvailable);

        // The texts are filled in even for hidden columns, so visibility depends on the block
        // above alone.
        _soulsAmountText.Set(souls);
        _soulsText.Show(UI_DEEPER_REWARD_SOULS, souls);
        _soulFragmentsAmountText.Label.Text = $"{fragments.Min}-{fragments.Max}";
        _soulFragmentsText.Show(UI_DEEPER_REWARD_FRAGMENTS, fragments.Max);
        // Essence is the fragment range times this rate, with the fraction cut off: at a rate of
        // 1.5, fragments of 5 to 9 become 7 to 13.
        var rate = Init.Instance.Player.GameConfiguration.ElementalDungeons.DeeperDungeonSettings.SoulToEssenceConversion.BasicEssenceMul;
        _essenceAmountText.Label.Text = $"{(int)(fragments.Min * rate)}-{(int)(fragments.Max * rate)}";
        Init.Instance.LoadSpriteFromAddress(_essenceAmountText.Icon, Globals.GetElementSpriteAddressByType(element, TokenType.Essence));
    }

    /// <summary>
    /// Keeps IsOpen and the button in step, so change availability here and not on the button
    /// directly.
    /// </summary>
    public void SetIsAvailable(bool isAvailable)
    {
        IsOpen = isAvailable;
        Button.SetAvailable(isAvailable);
    }

    public void SetOnClick(Action action) => Button.SetOnClick(action);
}
