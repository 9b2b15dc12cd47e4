/*
 * Shows a soul's icon with either its bonus panel or a note that the bonuses are unknown. Show can
 * be called again for another soul, as it sets both parts each time.
 */
namespace Brightoak.UI;

/// <summary>A soul's icon beside its bonuses.</summary>
internal sealed class SoulSummary : Component, ITemplate
{
    private AsyncImageLoader _soulImage = null!;
    private HeroSoulStatsPanel _heroSoulStatsPanel = null!;
    private LocalizedRichText _unknownNote = null!;

    public void Build(UiRect root)
    {
        root.AsRow().Wide();
        var socket = root.Box("Socket").Sized(190, 190).Backed(PanelStyle.Dark);
        _soulImage = socket.AsyncImage(170);
        _heroSoulStatsPanel = root.Widget<HeroSoulStatsPanel>().Wide();
        _unknownNote = root.Body(InspectorTexts.SoulUnknown).Grow();
    }

    public void Show(Proto.Player.Inventory.Types.HeroSoul soul)
    {
        _soulImage.LoadSpriteByAddress(Globals.GetHeroSoulIcon(soul.Id));
        _heroSoulStatsPanel.Setup(soul);
        // CalculateSize is the message's serialized size, so stats that are missing or have no
        // field set count as not rolled and bring up the note.
        var isRolled = soul.Stats?.CalculateSize() > 0;
        _heroSoulStatsPanel.Object.SetActive(isRolled);
        _unknownNote.Object.SetActive(!isRolled);
    }
}
