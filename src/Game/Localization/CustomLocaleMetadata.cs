namespace Morrowen.LocalizationExtension;

public sealed class CustomLocaleMetadata
{
    /// <summary>Whether the locale is offered to players.</summary>
    public bool IsReadyToPublish;
}
