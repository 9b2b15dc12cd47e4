using System.Text.RegularExpressions;
using Brightoak;
using Brightoak.Desktop;
using Brightoak.Server;
using static CombatMaths;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

/// <summary>
/// Stories.txt holds what battles tell their player in the course of time: each text and each sound of the screen when it first turns up,
/// and every ten seconds where the squad and the middle of the view are, how much it shows, and the fastest that it has moved. The test strikes the enemies down, and the squad takes no harm.
/// </summary>
public sealed partial class StoryBookTests : BattleSceneTest
{
    private const int MaxSeconds = 62;
    private const int FramesBetweenLooks = 7;

    /// <summary>When the bases fall: the castle's battle is won, the race is lost.</summary>
    private const int LastLook = 240;

    /// <summary>Clocks and numbers that run (but not stages), pictures of heroes, and what <c>BattleScreens.txt</c> describes.</summary>
    [GeneratedRegex(@"^(?!\d / \d$)[\d\s|:.%/+-]+$|<(frame_|hud_|fx_plus|icon_clock)|_Stand_")]
    private static partial Regex Passing { get; }

    /// <summary>Neither the sounds of characters nor those of spells.</summary>
    [GeneratedRegex("^(play_ui|(play|stop)_(mus|amb))")]
    private static partial Regex OfTheScreen { get; }

    private readonly RecordingOutput _sound = new();

    [Fact]
    public void Battles_tell_what_they_should()
    {
        EngineHost.Start(new SteppedClock(), Mouse, new NoRenderDevice(), new FixedTextShaper(), new NoImageCodec(), _sound);
        Start(SampleAccount.Veteran);
        Player.GameConfiguration!.BotEmoting = null;
        var book = new List<string>();
        foreach (
            var battle in (DevBattle[])
                [
                    new(GameModeType.Campaign, "last_free_city/h"),
                    new(GameModeType.Campaign, "blasted_woods/h"),
                    new(GameModeType.MagicTower),
                    new(GameModeType.WaveChallenge),
                    new(GameModeType.CastleConquest) { TakesLastSeat = true },
                    new(GameModeType.RaceMode) { TakesLastSeat = true },
                ]
        )
            book.AddRange([$"# {battle.Mode} {battle.Level}".TrimEnd(), .. Watch(battle), ""]);
        book.AddRange(["# School", .. TakeLessons()]);
        AcceptedText.Check("Stories.txt", book);
    }

    /// <summary>Does what the guide asks for, and notes what it says and points at.</summary>
    private List<string> TakeLessons()
    {
        new DevBattle(GameModeType.SchoolLevel).Start();
        WaitForScene(Globals.LEVEL_SCENE_PATH);
        List<string> story = [];
        Until(
            () =>
            {
                if (BoxButton is not null || Hand.CurrentGesture != TutorialUI.HandAnim.Gesture.None)
                {
                    Frames(40);
                    story.AddRange(ScreenReader.Read(TutorialUI.TutorialUI.Instance!).Where(static line => !Passing.IsMatch(line)));
                    if (Hand.CurrentGesture != TutorialUI.HandAnim.Gesture.None)
                        story.Add($"   {Hand.CurrentGesture} from {ShareOfScreen(Hand.From)} to {ShareOfScreen(Hand.To)}");
                }
                FollowTheGuide();
                return Scene.GameMode.IsGameOver || story.Count > 40;
            },
            12000
        );
        return story;

        static string ShareOfScreen(Vec2 point) =>
            FormattableString.Invariant(
                $"{5 * MathF.Round(20 * point.x / Screen.Width)} %, {5 * MathF.Round(20 * point.y / Screen.Height)} %"
            );
    }

    private List<string> Watch(DevBattle battle)
    {
        battle.Start();
        Until(static () => ServerLevelScene.Instance is { } server && Exists(server));
        BattleServer.Object.Scene.Random = new RandomStream(1);
        List<string> story = [];
        HashSet<string> told = [];
        Until(() =>
        {
            if (Phase is not null && !Root.LoadingScreen.IsVisible)
                story.AddRange(
                    ScreenReader.Read(null).Where(line => !Passing.IsMatch(line) && told.Add(line)).Select(static line => "      " + line)
                );
            return Phase == LevelPhase.Phase.Running;
        });
        BattleServer.GameMode.SetAttackMultiplier(0);
        var (view, fastest) = (Scene.CameraFocalPos, 0f);
        _sound.Posts.Clear();
        for (var look = 0; look < MaxSeconds * 35 / FramesBetweenLooks && Phase < LevelPhase.Phase.Done; look++)
        {
            var second = look * FramesBetweenLooks / 35f;
            fastest = MathF.Max(fastest, Vec2.Distance(Scene.CameraFocalPos, view) * 35 / FramesBetweenLooks);
            view = Scene.CameraFocalPos;
            if (look % 50 == 0)
            {
                story.Add(
                    FormattableString.Invariant(
                        $"{second, 5:0.0} the squad at {Round(Scene.LocalPlayer!.Squad.SquadCenterPosition)}, the view at {Round(view)}, {50 * MathF.Round(Scene.CameraRect.Size.y / 50):0} high, moved by up to {100 * MathF.Round(fastest / 100):0} a second"
                    )
                );
                fastest = 0;
            }
            var sounds = _sound.Posts.Where(static name => OfTheScreen.IsMatch(name)).Select(static name => $"\"{name}\"").ToList();
            _sound.Posts.Clear();
            foreach (var text in ScreenReader.Read(null).Where(static line => !Passing.IsMatch(line)).Concat(Covers()).Concat(sounds))
            {
                if (told.Add(text) && !Root.LoadingScreen.IsVisible)
                    story.Add(FormattableString.Invariant($"{second, 5:0.0} {text}"));
            }
            if (look % 5 == 0)
                StrikeEnemies();
            if (look == LastLook && BattleServer.GameMode is TwoSidedGameMode)
                DestroyBuildings(ofOpponents: battle.Mode == GameModeType.CastleConquest);
            Frames(FramesBetweenLooks);
        }
        if (Phase < LevelPhase.Phase.Done)
            Scene.CleanExit();
        else
            story.Add("      The battle closes.");
        WaitUntilBack();
        return story;
    }

    /// <summary>Fades of the whole screen.</summary>
    private static IEnumerable<string> Covers()
    {
        var hud = Scene.LevelUi.Transform;
        for (var i = 0; i < hud.ChildCount; i++)
        {
            if (hud.Child(i).Object is { ActiveInHierarchy: true } part && part.Get<UiImage>() is { Sprite: null, Color.a: > 0.5f } image)
                yield return image.Color.r < 0.5f ? "(the screen is dark)" : "(the screen is white)";
        }
    }

    private static string Round(Vec2 place) =>
        FormattableString.Invariant($"{100 * MathF.Round(place.x / 100)}, {100 * MathF.Round(place.y / 100)}");

    private static void DestroyBuildings(bool ofOpponents)
    {
        var player = BattleServer.Registry.AllPlayers.First(static player => player.ClientId == Scene.LocalPlayerClientId);
        var opponents = BattleServer.GameMode.GetOpponentTeamMask(player.Team);
        foreach (var building in BattleServer.Registry.AllCharacters.Where(static who => who.ArcheType == ArcheType.Building).ToList())
        {
            if (!building.IsDead() && IsTeamInMask(building.Team, opponents) == ofOpponents)
                building.DieOnServer(null, TeamId.None, "test", true);
        }
    }

    private static void StrikeEnemies()
    {
        var player = BattleServer.Registry.AllPlayers.First(static player => player.ClientId == Scene.LocalPlayerClientId);
        var opponents = BattleServer.GameMode.GetTeamMaskFromFilter(player.Team, TargetTeam.OpponentTeam);
        foreach (var enemy in BattleServer.Registry.GetAllServerControlled().Where(static who => who.IsActiveAndNotDead()).ToList())
        {
            if (!IsTeamInMask(enemy.Team, opponents) || Vec2.Distance(enemy.Position, player.Squad.SquadCenterPosition) > 900)
                continue;
            var share = enemy.StagedFight is null && enemy.ArcheType == ArcheType.Character ? 0.6f : 0.07f;
            enemy.ReceiveDamage(
                new Combat.DamageParcel
                {
                    Damage = new Combat.DamageStruct { DirectDamage = share * enemy.MaxHitpoints },
                    SourceTeam = player.Team,
                }
            );
        }
    }
}
