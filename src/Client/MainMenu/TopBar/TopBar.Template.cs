/*
 * Lays out the bar in two rows of four boxes and fills the hook fields that the rest of TopBar
 * reads. Each box is made in two layers: a place that fixes position and pivot, and a child in it
 * that carries the TopBarBoxHook and its graphics. Build has to run before OnWake, which wraps
 * every hook in a TopBarBoxInstance.
 */
using Brightoak.UI;

public partial class TopBar : ITemplate
{
    public const float RestingY = -20;

    private const float EnergyX = 222;
    private const float EnergyWidth = 178;
    /// <summary>
    /// The box height of 56 and a gap of 6.
    /// </summary>
    private const float SecondRow = 62;

    /// <summary>The bar places itself at the top of its parent.</summary>
    public void Build(UiRect root)
    {
        root.Sized(Theme.ScreenWidth, TopBarBoxHook.BoxHeight).At(Anchor.Top, 0, RestingY);
        // Both fields get the same empty place, so in this layout the energy box rests at one spot
        // whichever of them SetVisibleBoxes picks.
        _upperEnergyPosition = _lowerEnergyPosition = Place("Energy place", EnergyX, 0, EnergyWidth);
        LevelAndXpHook = Hook<TopBarBoxHook>("Level", 12, 0, 200, static box => box.BuildLevel());
        EnergyHook = Hook<EnergyBox>("Energy", EnergyX, 0, EnergyWidth, static box => box.BuildEnergy());
        CurrencyHook = Hook<TopBarBoxHook>("Gold", 408, 0, 182, static box => box.BuildPurse("icon_coin", true));
        GemsHook = Hook<TopBarBoxHook>("Gems", 598, 0, 160, static box => box.BuildPurse("icon_gem", true));
        WarPointsHook = Hook<TopBarBoxHook>("War points", 12, SecondRow, 200, static box => box.BuildPurse("icon_medal", true));
        // The material boxes get no button, which matches the null click handler that OnWake gives
        // them.
        CommonGearMaterialHook = Hook<TopBarBoxHook>(
            "Common material",
            EnergyX,
            SecondRow,
            EnergyWidth,
            static box => box.BuildPurse("CardItems/shards_common.png")
        );
        RareGearMaterialHook = Hook<TopBarBoxHook>(
            "Rare material",
            408,
            SecondRow,
            182,
            static box => box.BuildPurse("CardItems/shards_rare.png")
        );
        EpicGearMaterialHook = Hook<TopBarBoxHook>(
            "Epic material",
            598,
            SecondRow,
            160,
            static box => box.BuildPurse("CardItems/shards_epic.png")
        );

        // The pivot is on the icon, because that is where rewards fly to.
        UiRect Place(string name, float x, float y, float width)
        {
            const float half = TopBarBoxHook.BoxHeight / 2;
            var rect = root.Box(name).Sized(width, TopBarBoxHook.BoxHeight).At(Anchor.TopLeft);
            // Half the height, 28, is the centre of the icon. For energy the pivot is 28 / 178
            // across and the position is (250, -28), which leaves the left edge at 222.
            rect.Pivot = new Vec2(half / width, 0.5f);
            rect.AnchoredPosition = new Vec2(x + half, -y - half);
            return rect;
        }

        TemplateFront Hook<T>(string name, float x, float y, float width, Action<T> build)
            where T : TopBarBoxHook, new()
        {
            var place = Place(name, x, y, width);
            build(place.Box("Box").Object.Add<T>());
            return place.Object.Add<TemplateFront>();
        }
    }
}
