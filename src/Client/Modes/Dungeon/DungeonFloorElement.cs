/*
 * Draws one regular dungeon floor as a tappable row with art, title, reward chips, energy price
 * and a lock. Build creates the widgets and must run before anything else, because the fields hold
 * null until then. Setup fills the row for a given floor and leaves the open or locked look to
 * SetIsAvailable. The row decides no rules itself: costs and rewards come from MetaGame, and the
 * tap action comes from the caller through SetOnClick.
 */
using Brightoak.UI;
using Proto;
using static LocalizationEntries;
using static Proto.ElementalDungeonsClientSetup.Types;

/// <summary>The row of a regular dungeon floor.</summary>
public class DungeonFloorElement : Component, ITemplate
{
    private const float DungeonElementHeight = 169;

    /// <summary>Of a locked floor's paper, which stays opaque so that its rewards can be read.</summary>
    private static readonly Color s_lockedTint = Color.FromHex("E2DCF0");

    private readonly List<UiAmount> _rewards = [];
    private LocalizedRichText _floorTitleText = null!;
    private AsyncImageLoader _floorArtImage = null!;
    private UiAmount _essenceRewardTemplate = null!;
    private UiAmount _energyCostText = null!;
    private UiImage _lockImage = null!;
    private UiImage _clearedMark = null!;
    private UiRect _rewardsRoot = null!;
    private LocalizedRichText _rewardTitleText = null!;
    private ImageHost _titleBgImage = null!;

    public ScalingButton Button { get; private set; } = null!;
    public bool IsOpen { get; private set; }
    public int Floor { get; private set; }
    public SceneObject RewardRect => _rewardsRoot.Object;

    public void Build(UiRect root)
    {
        Button = Object.Add<ScalingButton>();
        Button._downScale = 0.97f;
        var face = Button.Face().AsRow().Backed(PanelStyle.Paper).Padding(14, 8, 22, 10);
        root.Height(DungeonElementHeight).Wide();
        // The order of the two sprites matters: Setup picks index 0, the highlight, for a floor
        // still to be beaten and index 1, the plain paper, for a cleared one.
        _titleBgImage = face.Images(0, 0, "panel_highlight", "panel_paper").Stretch();
        _floorArtImage = face.AsyncImage(146);
        _clearedMark = _floorArtImage.Object.Rect.Image("icon_check", 60).Tinted(Theme.GoodBright).At(Anchor.BottomRight, 6, -2);
        var texts = face.Column(0, Anchor.Left).Grow();
        _floorTitleText = texts.Heading().Left();
        _rewardTitleText = texts.Caption().Left().Tinted(Theme.Text);
        _rewardsRoot = texts.Row(Theme.Gap, Anchor.Left);
        // Serves as the pattern from which Setup makes one chip per reward stack.
        _essenceRewardTemplate = _rewardsRoot.Widget<UiAmount>(static (chip, rect) => chip.BuildIn(rect, null, 46));
        var price = face.Row(0).Sized(132, 84).Padding(0, 0, 0, 8);
        price.Background("button_gold");
        // The grey backing is added after the gold one, under the same price, and starts hidden;
        // the button holds it as its DimmedOverlay.
        Button.DimmedOverlay = price.Background("button_grey").Hidden().Object;
        _energyCostText = price.Amount("icon_bolt", 52);
        _lockImage = face.Image("icon_lock", 84).At(Anchor.Left, 44, 0);
    }

    public void Setup(int floor, bool isAvailable, bool hasBeenCompleted, ElementalType elementalType, FloorData floorData)
    {
        var rules = Init.Instance.MetaGame;
        Floor = floor;
        SetFloorArt(rules.FillEmptyWithDefaults(floor, elementalType, floorData));
        SetIsAvailable(isAvailable);
        _energyCostText.Set(rules.GetElementalDungeonEnergyCost(floor));
        _floorTitleText.Show(UI_FLOOR_NUMBER, floor);
        _rewardTitleText.Show(hasBeenCompleted ? UI_REPLAY_REWARD : UI_FIRST_WIN_REWARD);
        _titleBgImage.SelectSpriteByIndex(hasBeenCompleted ? 1 : 0);
        _clearedMark.Enabled = hasBeenCompleted;

        // A floor with no reward entry gets an empty message instead of null, so the choice
        // between the two reward lists below can't fail.
        var rewards = rules.GetElementalDungeonRewards(floor) ?? new();
        _rewards.ShowRows(
            _essenceRewardTemplate,
            hasBeenCompleted ? rewards.RandomReward : rewards.FirstReward,
            (chip, stack) =>
            {
                Init.Instance.LoadSpriteFromAddress(chip.Icon, Globals.GetElementSpriteAddressByType(elementalType, stack.TokenType));
                // A fixed amount shows one number and a range shows both ends: 5 and 5 give "5",
                // while 5 and 8 give "5-8".
                chip.Label.Text = stack.MinTokens == stack.MaxTokens ? $"{stack.MinTokens}" : $"{stack.MinTokens}-{stack.MaxTokens}";
            }
        );
    }

    public void SetIsAvailable(bool isAvailable)
    {
        IsOpen = isAvailable;
        _lockImage.Enabled = !isAvailable;
        // Setting null again matters when a row is set up a second time, as a floor that has just
        // opened must lose its grey.
        _floorArtImage.Image.Material = isAvailable ? null : Theme.GreyOutMaterial;
        _titleBgImage.Tinted(isAvailable ? Color.White : s_lockedTint);
        Button.SetAvailable(isAvailable);
    }

    public void SetOnClick(Action action) => Button.SetOnClick(action);

    private void SetFloorArt(FloorData floorData)
    {
        if (floorData.Art != "")
            _floorArtImage.LoadSpriteByAddress(Globals.GetDungeonFloorArtAddress(floorData.Art));
    }
}
