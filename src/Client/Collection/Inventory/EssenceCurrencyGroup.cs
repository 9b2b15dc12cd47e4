/*
 * Shows an element's name and, for each of its three essences, a cell with icon, caption and
 * count. The order of s_purities sets the order of the cells, and Setup and SetCount match their
 * data to the cells by position. Build has to run first; Setup then binds the element, and
 * SetCount can be repeated as amounts change.
 */
using Brightoak.UI;
using Proto;

/// <summary>The three essences of one element.</summary>
public class EssenceCurrencyGroup : Component, ITemplate
{
    private static readonly TokenType[] s_purities = [TokenType.Essence, TokenType.PureEssence, TokenType.PrimalEssence];

    public LocalizedRichText Title = null!;

    /// <summary>
    /// Empty until Build has run; SetCount then changes nothing, because Zip stops at the shorter
    /// sequence.
    /// </summary>
    private UiAmount[] _amounts = [];

    public void Build(UiRect root)
    {
        root.AsRow(Theme.GapSmall).Backed(PanelStyle.Paper).Height(140);
        Title = root.Heading().Left().Width(104);
        _amounts = Array.ConvertAll(
            s_purities,
            purity =>
            {
                var cell = root.Panel(PanelStyle.Inset, 0).Named(purity.ToString()).Padding(6).Grow();
                var amount = cell.Amount(null, 68);
                amount.Label.FontSize(34);
                cell.Caption(LocalizationGlobals.GetLocalizedKey(purity)).FontSize(22).Fitted().Height(30);
                return amount;
            }
        );
    }

    public void Setup(ElementalType element)
    {
        Title.Show(LocalizationGlobals.GetLocalizedKey(element));
        foreach (var (amount, purity) in _amounts.Zip(s_purities))
            Init.Instance.LoadSpriteFromAddress(amount.Icon, Globals.GetElementSpriteAddressByType(element, purity));
    }

    public void SetCount(int essenceCount, int pureCount, int primalCount)
    {
        // The counts must stand in the order of s_purities, or they appear under the wrong icon.
        foreach (var (amount, count) in _amounts.Zip([essenceCount, pureCount, primalCount]))
            amount.Label.Text = count.ToString();
    }
}
