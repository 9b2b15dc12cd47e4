namespace Brightoak.UI;

/// <summary>Tells the labels that are built on a panel whether it is light or dark.</summary>
internal sealed class Surface : Component
{
    public bool IsLight { get; set; }
}
