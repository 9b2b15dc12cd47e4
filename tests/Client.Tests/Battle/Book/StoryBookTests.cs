using System.Text.RegularExpressions;
using Brightoak;
using Brightoak.Desktop;
using Brightoak.Server;
using Tutorial;
using static CombatMaths;
using static TutorialUI.HandAnim;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

/// <summary>
/// Stories.txt holds what battles tell their player in the course of time: each text and each sound of the screen when it first turns up,
/// and every ten seconds where the squad and the middle of the view are, how much it shows, and the fastest that it has moved. The test
/// strikes the enemies down, and the squad takes no harm.
/// </summary>
public sealed partial class StoryBookTests : BattleSceneTest
{
    private const int MaxSeconds = 62;
    private const int FramesBetweenLooks = 7;

    /// <summary>When the own bases fall. The race is won by then.</summary>
    private const int LastLook = 240;

    /// <summary>Clocks and numbers that run (but not stages), pictures of heroes, and what <c>BattleScreens.txt</c> describes.</summary>
    [GeneratedRegex(@"^(?!\d / \d$)[\d\s|:.%/+-]+$|<(frame_|hud_|fx_plus|icon_clock)|_Stand_")]
    private static partial Regex Passing { get; }

    [GeneratedRegex(@"(?<=<)\d+(?= %)")]
    private static partial Regex Fill { get; }

    /// <summary>Neither the sounds of characters nor those of spells.</summary>
    [GeneratedRegex("^(play_ui|(play|stop)_(mus|amb))")]
    private static partial Regex OfTheScreen { get; }

    private readonly RecordingOutput _sound = new();
    private readonly Dictionary<CharacterGo, (Vec2 Place, int Looks)> _runners = [];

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
        Until(static () => ServerLevelScene.Instance is { } server && Exists(server));
        BattleServer.Object.Scene.Random = new RandomStream(1);
        WaitForScene(Globals.LEVEL_SCENE_PATH);
        List<string> story = [];
        TutorialStep? known = null;
        Until(
            () =>
            {
                if (BoxButton is not null || Hand.CurrentGesture != Gesture.None)
                {
                    Frames(40);
                    var isKnown = known is not null && Scene.LocalPlayer!.CurrentTutorialStep == known;
                    if (!isKnown)
                        story.AddRange(ReadGuide());
                    if (Hand.CurrentGesture != Gesture.None && !isKnown)
                        story.Add($"   {Hand.CurrentGesture} from {ShareOfScreen(Hand.From)} to {ShareOfScreen(Hand.To)}");
                    if (Hand.CurrentGesture == Gesture.Drag && !isKnown)
                    {
                        known = Scene.LocalPlayer!.CurrentTutorialStep;
                        HesitateOver(Hand.From, Hand.To);
                        return false;
                    }
                }
                FollowTheGuide();
                return Scene.GameMode.IsGameOver || story.Count > 80;
            },
            12000
        );
        Seconds(1);
        story.Add("in the end" + DescribeLight());
        return story;

        void HesitateOver(Vec2 from, Vec2 to)
        {
            Mouse.Press(from);
            Mouse.MoveTo(to);
            Seconds(1);
            story.Add("   held over it:");
            story.AddRange(ReadGuide());
            Mouse.MoveTo(from);
            Mouse.Release();
        }

        static IEnumerable<string> ReadGuide() =>
            ScreenReader.Read(TutorialUI.TutorialUI.Instance!).Where(static line => !Passing.IsMatch(line)).Append(DescribeLight());

        static string DescribeLight() =>
            TutorialUI.TutorialUI.Instance!.Spot is { Object.ActiveSelf: true, Current: var light }
                ? FormattableString.Invariant(
                    $"   a light of {20 * MathF.Round(light.Size.x / 20)} x {20 * MathF.Round(light.Size.y / 20)} at {20 * MathF.Round(light.Pos.x / 20)}, {20 * MathF.Round(light.Pos.y / 20)}"
                )
                : "   no light";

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
                    ScreenReader
                        .Read(null)
                        .Concat(Countdown())
                        .Where(line => !Passing.IsMatch(line) && told.Add(line))
                        .Select(static line => "      " + line)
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
                        $"{second, 5:0.0} the squad at {Round(Scene.LocalPlayer!.Squad.SquadCenterPosition)}, the view at {Round(Scene.LocalPlayer.ClientsLastVisibleCameraRect.Center)}, {50 * MathF.Round(Scene.CameraRect.Size.y / 50):0} high, moved by up to {100 * MathF.Round(fastest / 100):0} a second{Marks()}"
                    )
                );
                fastest = 0;
            }
            var sounds = _sound.Posts.Where(static name => OfTheScreen.IsMatch(name)).Select(static name => $"\"{name}\"").ToList();
            _sound.Posts.Clear();
            foreach (
                var text in ScreenReader
                    .Read(null)
                    .Where(static line => !Passing.IsMatch(line))
                    .Select(WithCoarseBars)
                    .Concat(Covers())
                    .Concat(sounds)
                    .Append(BattleScreenReader.ReadMusic())
                    .Concat(Cheers())
                    .Concat(Leftovers())
                    .Concat(RunnersOnTheSpot())
            )
            {
                if (!Root.LoadingScreen.IsVisible && told.Add(text))
                    story.Add(FormattableString.Invariant($"{second, 5:0.0} {text}"));
            }
            if (look % 5 == 0)
                StrikeEnemies();
            if (look == LastLook && BattleServer.GameMode is TwoSidedGameMode)
                DestroyBuildings();
            Frames(FramesBetweenLooks);
        }
        if (Phase < LevelPhase.Phase.Done)
            Scene.CleanExit();
        else
            story.Add("      The battle closes.");
        WaitUntilBack();
        return story;
    }

    /// <summary>Bars are told as empty, half full and full.</summary>
    private static string WithCoarseBars(string line) =>
        Fill.Replace(line, static share => $"{50 * MathF.Round(int.Parse(share.Value) / 50f)}");

    /// <summary>What a boss aims at.</summary>
    private static string Marks() =>
        Scene.Effects.Lent.Count(static effect => effect.IsPlaying() && effect.Object.Name.StartsWith("BossTarget")) is > 0 and var count
            ? $", marks under {count}"
            : "";

    /// <summary>What the heroes of each side do when the battle is over.</summary>
    private static IEnumerable<string> Cheers() =>
        ClientLevelScene.FindCurrentClientScene() is { GameMode.IsGameOver: true } scene
            ? scene
                .Registry.GetAllHeroes()
                .Where(static hero => Exists(hero) && !hero.IsDead())
                .Select(hero => $"{(hero.Team == scene.LocalPlayer!.Team ? "our" : "their")} heroes: {hero.Renderer.Pose}")
                .Distinct()
            : [];

    /// <summary>Those who run for several looks and get nowhere.</summary>
    private List<string> RunnersOnTheSpot()
    {
        var found = new List<string>();
        foreach (var who in Scene.Registry.AllCharacters.Where(static who => Exists(who) && who.IsActiveAndNotDead()))
        {
            var known = _runners.GetValueOrDefault(who);
            var stays = who.Renderer.Pose.ToString() is "Walk" or "CombatRun" && Vec2.Distance(known.Place, who.Position) < 4;
            _runners[who] = (who.Position, stays ? known.Looks + 1 : 0);
            if (_runners[who].Looks == 3)
                found.Add($"{who.TypeId} runs on the spot");
        }
        return found;
    }

    /// <summary>The digits of the countdown are pictures.</summary>
    private static IEnumerable<string> Countdown() =>
        All<SkeletonView>()
            .Where(static view => view.ActiveAndEnabled)
            .SelectMany(static view => view.Slots)
            .Where(static slot => slot is { Attachment.Name.Length: 1, Color.a: > 0.05f })
            .Select(static slot => $"(countdown: {slot.Attachment!.Name})")
            .Distinct();

    /// <summary>The parts of the HUD that a battle leaves on the screen when it is over.</summary>
    private static IEnumerable<string> Leftovers()
    {
        if (ClientLevelScene.FindCurrentClientScene() is not { GameMode.IsGameOver: true } scene)
            yield break;
        var hud = scene.LevelUi.Transform;
        var elements = Enumerable.Range(0, hud.ChildCount).Select(hud.Child).First(static part => part.Object.Name == "Elements");
        var parts = Enumerable.Range(0, elements.ChildCount).Select(i => elements.Child(i).Object).Where(static part => part.ActiveSelf);
        yield return "still there: " + string.Join(", ", parts.Select(static part => part.Name.Replace("(Clone)", "")));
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

    private static void DestroyBuildings()
    {
        var player = BattleServer.Registry.AllPlayers.First(static player => player.ClientId == Scene.LocalPlayerClientId);
        var opponents = BattleServer.GameMode.GetOpponentTeamMask(player.Team);
        foreach (var building in BattleServer.Registry.AllCharacters.Where(static who => who.ArcheType == ArcheType.Building).ToList())
        {
            if (!building.IsDead() && !IsTeamInMask(building.Team, opponents))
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
