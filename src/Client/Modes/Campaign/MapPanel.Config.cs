using Proto;

public partial class MapPanel
{
    public sealed class PanelConfig
    {
        /// <summary>If null, the area is looked up by <see cref="AreaId"/>.</summary>
        public Campaign.Types.Area? Area { get; set; }
        public string? AreaId { get; set; }
        public int Difficulty { get; set; }

        /// <summary>Centres the view on the player's next level.</summary>
        public bool ChangeToBestDifficulty { get; set; } = true;

        /// <summary>The mode of the battles while co-op is off.</summary>
        public GameplayConfig.Types.GameModeType GameModeType { get; set; }
        public bool CoopEnabled { get; set; } = true;
        public bool CheatButtonsEnabled { get; set; } = true;
        public GameModeContext? Context { get; set; }
    }

    public sealed class MapPanelBookmark : MainMenuScene.MainMenuSubPanelBookmark
    {
        public Vec2 CenterPos { get; init; }
        public bool CoopToggle { get; init; }
        public int Difficulty { get; init; }
        public required PanelConfig Config { get; init; }
    }
}
