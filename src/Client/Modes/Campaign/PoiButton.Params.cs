/*
 * Gathers what a PoiButton displays, from either a campaign area or an event's area scheduler, so
 * that the button needs a single Setup path. The area constructor and the scheduler constructor
 * both fill the same properties, and the latter borrows the area's look when it points to a known
 * campaign area. PoiButton then reads the result, and tells the two sources apart by the type of
 * Item.
 */
using Brightoak.UI;
using Proto;
using static LocalizationGlobals;
using Area = Proto.Campaign.Types.Area;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public partial class PoiButton
{
    public enum EPoiTypes
    {
        Campaign = 0,
        SideQuest = 1,
        Special = 2,
    }

    /// <summary>What a point shows.</summary>
    public sealed class PoiButtonParams
    {
        /// <summary>
        /// Tells PoiButton.Setup to leave the locked state alone, so the caller has to set it.
        /// </summary>
        public const int NoDifficulty = -1;

        public PoiButtonParams(Area area, bool isSideQuest, int difficulty) => Setup(area, isSideQuest, difficulty);

        public PoiButtonParams(SpecialEvents.Types.AreaScheduler areaScheduler)
        {
            if (areaScheduler.IsCampaignArea && Init.Instance.MetaGame.GetAreaById(areaScheduler.GamePlay.LevelId) is { } area)
                Setup(area, false, NoDifficulty);
            else
            {
                IconAddress = Globals.GetAreaIconAddress(areaScheduler.Presentation?.IconAssetPath ?? "");
                PoiType = EPoiTypes.Special;
                LocalizedTitle = areaScheduler.GetLocalizedTitle();
                PositionOnMap = Negated(areaScheduler.Presentation?.Position);
            }

            // Only gameplay events get a subtitle. The tower shows the best floor once one above 0
            // has been reached, and its plain mode name before that.
            if (areaScheduler is { AreaType: SpecialEvents.Types.AreaType.Gameplay, GamePlay: { } play })
                SubTitle = play switch
                {
                    { GameMode: GameModeType.Campaign } => GetLocalizedKey(GameModeType.EventsModeLevel),
                    { GameMode: GameModeType.MegaBoss, MegaBossMode: { } boss } => GetLocalizedKey(
                        play.GameMode,
                        boss.GameProgressLocation
                    ),
                    { GameMode: GameModeType.MagicTower }
                        when Init.Instance.Player.GameProgress.MagicTower is { HighestReachedFloor: > 0 and var floor } => AppTexts
                        .MetaGame("gm:magic_tower_best")
                        .CopyWithArguments(floor),
                    _ => GetLocalizedKey(play.GameMode),
                };
            // Replaces the area that Setup may have stored above, so PoiButton.Poi is null for an
            // event even when it shows a campaign area.
            Item = areaScheduler;
        }

        public EPoiTypes PoiType { get; set; }

        /// <summary>Shown if there is no localized title.</summary>
        public string Title { get; set; } = "";
        public LocalizedKey? LocalizedTitle { get; set; }
        public LocalizedKey? SubTitle { get; set; }
        public string IconAddress { get; set; } = "";

        /// <summary>From the map's upper right corner.</summary>
        public Vec2 PositionOnMap { get; set; }
        public int Difficulty { get; set; } = NoDifficulty;
        public UiRect? DotsRoot { get; set; }

        /// <summary>The campaign area or the event's area scheduler.</summary>
        public object? Item { get; set; }

        public void Setup(Area area, bool isSideQuest, int difficulty)
        {
            Item = area;
            IconAddress = Globals.GetAreaIconAddress(area.IconAssetPath);
            Difficulty = difficulty;
            PoiType = isSideQuest ? EPoiTypes.SideQuest : EPoiTypes.Campaign;
            LocalizedTitle = area.LocalizedTitle;
            PositionOnMap = Negated(area.Position);
        }

        /// <summary>
        /// Positions are measured leftwards and downwards from the upper right corner, so [120, 80]
        /// becomes (-120, -80). A missing list, or one with fewer than two values, puts the point
        /// in the corner itself.
        /// </summary>
        private static Vec2 Negated(IList<float>? position) => position is [var x, var y, ..] ? new Vec2(-x, -y) : Vec2.Zero;
    }
}
