using Google.Protobuf;

namespace Brightoak.Content.Validation;

/// <summary>No list has a key twice: of two such entries, some readers take the first and others the last.</summary>
internal static class KeyCheck
{
    public static IEnumerable<Problem> Run(List<FieldValue> values)
    {
        var seen = new HashSet<(string Scope, object Key)>();
        foreach (var value in values.Where(value => value.Field.IsRepeated))
        {
            if (value.Value is IMessage entry && KeyOf(entry) is { } key && !seen.Add((ScopeOf(value), key)))
                yield return new(value.Path, $"'{key}' is there twice");
        }
    }

    public static object? KeyOf(IMessage entry)
    {
        // A type's payouts differ by the player levels that they are for.
        if (entry is Proto.LeaderBoards.Types.LeaderBoardPayout tier)
            return $"{tier.Type} {string.Join('-', tier.PlayerLevelRange)}".TrimEnd();
        // The rest of a tutorial counts as the same one, and waits for a certain hero.
        if (entry is Proto.Tutorial.Tutorial tutorial)
            return $"{tutorial.Id} {tutorial.Trigger?.State.FirstOrDefault()?.HeroOwned?.Id}".TrimEnd();
        var field = entry.Descriptor.Name switch
        {
            // These name what they give or ask for, and may repeat.
            "ChestPrize" or "GearPiece" or "HeroSoulsStack" or "UIElement" or "AutoHero" or "AutoSpell" => "",
            "Level" => "full_level_ref",
            "Spell" => "type_id",
            "ShopProductV2" => "product_id",
            "ChestContents" => "available_at_player_level",
            "LevelUpPrize" => "player_level",
            "HeroBackstory" => "hero",
            "DailyBonus" => "day_index",
            "DailyMissionDay" => "day",
            "SoulTier" => "tier",
            "SoulCapture" => "capture_type",
            "SoulQualityInfo" => "quality",
            "RoleDefinition" => "role",
            "FixedQuests" => "category",
            "PointReward" => "points_requirement",
            "ScheduledDealClientInfo" => "cycle_id",
            "Stone" or "TimedCurrencyDefinition" or "EventCurrencyDefinition" => "type",
            _ => "id",
        };
        return entry.Descriptor.FindFieldByName(field)?.Accessor.GetValue(entry) is not "" and var key ? key : null;
    }

    /// <summary>Most keys only have to differ within their list.</summary>
    private static string ScopeOf(FieldValue entry) =>
        entry.Value switch
        {
            Proto.Campaign.Types.Level => "campaign",
            Proto.Expeditions.Types.Item => "expeditions",
            _ => entry.Path[..entry.Path.LastIndexOf('[')],
        };
}
