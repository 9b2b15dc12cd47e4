/// <summary>Shows the winners a banner, some time after the sequence has been started.</summary>
public sealed class VictorySequence : LevelSequence
{
    /// <summary>Times are in seconds.</summary>
    public sealed class SequenceTweaks
    {
        public float BannerStartTime = 2;
        public float BannerDuration = 1.5f;
        public float ZoomStartTime;
        public float ZoomTarget = 1.3f;
        public float ZoomTime = 4;
        public float WaitForHeroesTime = 2;
        public float Duration = 5;
    }

    private const string SkeletonName = "Signposting";

    private readonly SequenceTweaks _tweaks;
    private readonly CombatMaths.TeamId _winningTeams;
    private readonly ClientLevelScene? _scene;

    public VictorySequence(GameModeBase gameMode, SequenceTweaks tweaks)
        : base(gameMode)
    {
        _tweaks = tweaks;
        // The winners are read once, here, so the game mode must have settled them before the
        // sequence is constructed.
        _winningTeams = gameMode.WinningTeam;
        // Stays null if the level's scene is not a client scene; then no skeleton is prepared and
        // no banner is shown.
        _scene = gameMode.LevelGo.LevelScene as ClientLevelScene;
        _scene?.SkeletonAnimations.PrepareSkeletonAnim(SkeletonName, "UI/InGame/Signposting");
        // The start time is copied into the track now, while BannerDuration is read from the
        // shared tweaks object when the banner opens. A change to the tweaks in between alters the
        // duration but not the start.
        _tracks.Add(new Track { CountdownToStart = tweaks.BannerStartTime, OnStart = DoStartBanner });
    }

    public void StartSequence() => _started = true;

    private void DoStartBanner()
    {
        // The player is looked up when the banner is due, not at construction. The pattern covers
        // both a missing scene and a missing player, and the mask test leaves out anyone outside
        // the winning teams.
        if (_scene?.LocalPlayer is not { } player || !CombatMaths.IsTeamInMask(player.Team, _winningTeams))
            return;
        var text = new LevelSkeletonAnimations.AttachedTextParams
        {
            BoneId = "Victorious",
            SlotId = "Victorious",
            LocalizedKey = LocalizationEntries.SKELETON_VICTORIOUS,
            FontSizeMin = 30,
            FontSizeMax = 100,
            FontColor = Color.White,
            RectSize = new Vec2(550, 160),
        };
        _scene.SkeletonAnimations.DisplayLevelTriggerSkeletonAnim(
            SkeletonName,
            "",
            "Victory",
            new() { DisplayDuration = _tweaks.BannerDuration, AttachedTexts = [text] }
        );
    }
}
