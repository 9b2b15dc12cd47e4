/*
 * Lists the player's essences, one group per element in the fixed order of s_elements. When the
 * base class reports an inventory change, PopulateEssenceCurrencyGroups walks through the
 * elements, takes or creates the group at each position and writes its three counts.
 */
using Brightoak.UI;
using Proto;

public class EssencesPanel : InventorySubPanelBase, ITemplate
{
    private static readonly ElementalType[] s_elements =
    [
        ElementalType.Air,
        ElementalType.Fire,
        ElementalType.Earth,
        ElementalType.Water,
        ElementalType.Aether,
        ElementalType.Morrowen,
    ];

    private readonly List<EssenceCurrencyGroup> _essenceCurrencyGroups = [];
    private EssenceCurrencyGroup _essenceCurrencyGroupTemplate = null!;
    private UiRect _essenceCurrencyGroupRoot = null!;

    public void Build(UiRect root)
    {
        root.AsColumn().Panel(PanelStyle.Shade).Body(LocalizationEntries.UI_ESSENCES_DESCRIPTION);
        root.ScrollList(out _essenceCurrencyGroupRoot, 10);
        _essenceCurrencyGroupRoot.Padding(0);
        _essenceCurrencyGroupTemplate = _essenceCurrencyGroupRoot.Widget<EssenceCurrencyGroup>().Hidden();
    }

    public override void OnPlayerInventoryChanged() => PopulateEssenceCurrencyGroups();

    private void PopulateEssenceCurrencyGroups()
    {
        foreach (var (index, element) in s_elements.Index())
        {
            // Has to be read before Reuse, which can add a group and so change Count. On the first
            // pass index 0 meets Count 0 and the group is set up; on later passes Count is 6, and
            // just the counts are written.
            var isNew = index == _essenceCurrencyGroups.Count;
            var group = _essenceCurrencyGroups.Reuse(index, _essenceCurrencyGroupTemplate, _essenceCurrencyGroupRoot);
            if (isNew)
                group.Setup(element);
            group.SetCount(Count(TokenType.Essence), Count(TokenType.PureEssence), Count(TokenType.PrimalEssence));

            // If several entries match, the last one counts; if none does, the count is 0.
            int Count(TokenType purity) =>
                Inventory.ElementalTokens.LastOrDefault(token => token.ElementalType == element && token.TokenType == purity)?.NumberOwned
                ?? 0;
        }
    }
}
