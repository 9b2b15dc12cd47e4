namespace Brightoak.Content.Validation;

/// <param name="Path">Field names as the schema has them, such as "campaign.pois[1].title".</param>
public sealed record Problem(string Path, string Message)
{
    public override string ToString() => $"{Path}: {Message}";
}
