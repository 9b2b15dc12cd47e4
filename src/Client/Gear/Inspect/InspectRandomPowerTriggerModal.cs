using Brightoak.UI;
using static StatsOutputTools;
using static StatsOutputTools.StatsOutputData;

/// <summary>Lists what the extra effect of a piece of gear does.</summary>
public class InspectRandomPowerTriggerModal : Modal, ITemplate
{
    private LocalizedRichText _nameText = null!;
    private UiRect _textContentParent = null!;

    public static InspectRandomPowerTriggerModal Open() => OpenModal<InspectRandomPowerTriggerModal>();

    public void Build(UiRect root)
    {
        _tapOutsideToClose = true;
        Frame(null, out _nameText, tone: Tone.Purple).ScrollList(out _textContentParent, Theme.GapSmall, PanelStyle.Inset).FitContent(800);
    }

    public InspectRandomPowerTriggerModal Setup(RandomPowerTriggerDef def)
    {
        _nameText.Show(AppTexts.MetaGame(def.LocalizedName));
        foreach (var power in def.AimedPowerDef?.Powers ?? [])
        {
            var stats = CreateStatsOutput(power, 1, 1, false, false, null, true);
            AddRows(stats);
            foreach (var section in stats.NestedData.SelectMany(nested => nested.NestedData.Prepend(nested)))
            {
                AddSpace();
                AddTitle(section);
                AddRows(section);
            }
        }
        return this;
    }

    public override void OnBackPressed() => OnClosePressed();

    private void AddRows(StatsOutputData stats)
    {
        foreach (var pair in stats.StatValues.Values.Where(pair => pair.StatType != StatType.Title))
        {
            var row = _textContentParent.Row();
            pair.SetupLocalizedName(row.Body().Left().Grow());
            pair.SetupLocalizedValue(row.Body().Right().Tinted(Theme.Violet).Grow());
        }
    }

    private void AddSpace() => _textContentParent.Spacer(Theme.Gap);

    private void AddTitle(StatsOutputData section) => section.SetupLocalizedValue(_textContentParent.Heading(), StatType.Title);
}
