using System.Text.RegularExpressions;
using Bots;
using Brightoak.Content;
using Brightoak.Content.Configuration;
using Brightoak.Desktop;
using Brightoak.Server;
using CharacterAssets;
using Effects;
using LevelData;
using Proto;
using static CombatMaths;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

/// <summary>
/// Sights.txt holds what a player sees and hears of each ability and each card: effects and where they begin, sounds, and shakes of the view.
/// The player has the second seat of a duel, who sees the world mirrored. Places are the server's all the same, counted from the actor.
/// </summary>
public sealed partial class SightBookTests : BattleSceneTest
{
    private const CharacterTypeId Dummy = CharacterTypeId.Goblin;
    private const int Level = 5;

    /// <summary>Frames after which the parts of an effect are looked at.</summary>
    private const int Moment = 8;

    private static readonly string[] s_looks = ["FROZEN", "GHOSTLY", "ENRAGED"];

    /// <summary>Sounds that chance leaves out now and then.</summary>
    [GeneratedRegex("^play_(?!spell).*(hurt|hit|awake|attack|shoot|swing|damage)")]
    private static partial Regex Occasional { get; }

    private readonly RecordingOutput _sound = new();
    private readonly HashSet<(RootVfx, int)> _known = [];
    private readonly HashSet<(CharacterGo, string)> _looks = [];
    private readonly List<(float Time, string What)> _seen = [];
    private readonly List<(RootVfx Effect, int Use, int Line, int Since)> _running = [];
    private readonly List<(string Name, CharacterGo Who, Vec2 Place)> _dummies = [];
    private readonly SortedDictionary<string, List<string>> _parts = new(StringComparer.Ordinal);
    private readonly List<(string Name, int Frame)> _poses = [];
    private readonly Dictionary<SpriteDrawer, List<Vec2>> _shots = [];
    private string _pose = "";
    private float _height,
        _shadowHeight;
    private Vec2 _stage;
    private float _shock;
    private int _frames;

    [Fact]
    public void Abilities_and_cards_look_and_sound_as_they_should()
    {
        EngineHost.Start(new SteppedClock(), Mouse, new NoRenderDevice(), new FixedTextShaper(), new NoImageCodec(), _sound);
        Start(SampleAccount.Veteran);
        new DevBattle(GameModeType.MeetInTheMiddle) { TakesLastSeat = true }.Start();
        Until(static () => ServerLevelScene.Instance is { } server && Exists(server));
        BattleServer.Object.Scene.Random = new RandomStream(1);
        Until(() => Phase == LevelPhase.Phase.Running);
        BattleServer.GameMode.Timers.SetServerStartAndTargetTime(10_000, 0, true, "test");
        SetTheStage();

        var book = new List<string>();
        foreach (var asset in NewCharacterAssets.Instance!.AllCharacterAssets.Where(static asset => asset.typeId != Dummy))
        {
            book.Add($"# {asset.typeId}");
            book.AddRange(Perform(asset));
            book.Add("");
        }
        foreach (var card in Roster.Spells.Select(static row => row.Id))
        {
            book.Add($"# {card}");
            book.AddRange(Cast(card));
            book.Add("");
        }
        book.AddRange(["# The opponent aims", .. WatchOpponent(), ""]);
        book.AddRange(["# A hero is protected and falls twice", .. WatchFalls(), ""]);
        book.AddRange(["# An ambush", .. WatchAmbush(), ""]);
        foreach (var (effect, parts) in _parts)
            book.AddRange([$"# {effect} after a moment", .. parts, ""]);
        AcceptedText.Check("Sights.txt", book);
    }

    /// <summary>Puts everybody aside but a friend and two foes, who only stand there.</summary>
    private void SetTheStage()
    {
        var dummy = Dummy.GetCharacterDef()!;
        dummy.Health = 10_000;
        dummy.RegularAttack = null;
        foreach (var player in BattleServer.Registry.AllPlayers)
        {
            player.SetManaChargeModifier(0);
            player.ManaCharge = 0;
            if (player.ClientId == Scene.LocalPlayerClientId)
                _stage = player.Squad.SquadCenterPosition;
        }
        foreach (var hero in BattleServer.Registry.GetAllHeroes().ToList())
        {
            hero.SetBrainDebugState(true);
            hero.SetInvulnerable(true);
            hero.Position = new Vec2(_stage.x, 200);
        }
        // Only the art of those who belong to the battle is there from the start.
        var parts = NewCharacterAssets.Instance!.AllCharacterAssets.SelectMany(static asset => DefinitionWalk.Everything("", asset.Def));
        foreach (var effect in parts.Select(static part => part.Item2).OfType<VfxRefDef>().Where(static effect => effect.IsSet))
            Scene.Effects.AddPredictedUsage(effect.ToString(), 1);

        AddDummy("friend", AiCrew.PlayerCrew2, -120, 0);
        AddDummy("near foe", AiCrew.PlayerCrew1, 0, -120);
        AddDummy("far foe", AiCrew.PlayerCrew1, 90, -300);
        Watch(null, 2);
        Finish("");

        void AddDummy(string name, AiCrew crew, float x, float y)
        {
            var who = Place(Dummy, crew, x, y);
            who.SetBrainDebugState(true);
            _dummies.Add((name, who, _stage + new Vec2(x, y)));
        }
    }

    private CharacterGo Place(CharacterTypeId type, AiCrew crew, float x, float y, bool isHidden = false)
    {
        using var random = Rng.Use(BattleServer.Object.Scene.Random);
        return BattleServer.LevelGo!.SpawnEnemy(
            new Entity
            {
                type = type.ToString(),
                x = _stage.x + x,
                y = _stage.y + y,
                mode = AiMode.Coma,
                crew = crew,
                level = Level,
                tags = "",
                IsEnabledForEncounter = !isHidden,
            },
            true,
            null
        );
    }

    private List<string> Perform(CharacterAsset asset)
    {
        var book = new List<string>();
        BattleServer.Object.Scene.Random = new RandomStream(1);
        var actor = Place(asset.typeId, AiCrew.PlayerCrew2, 0, 0);
        // Who teleports also drifts back as a ghost.
        Watch(actor, asset.Def.CanTeleport ? 10 : 0.5f);
        book.AddRange(Finish("comes"));
        var bar = Scene.LevelGo!.FindSyncedObjectWithId<CharacterGo>(actor.SyncedObjectId)!.HealthBar;
        if (bar?._levelBoxRenderer.SpriteRenderer.Sprite?.Name is { } box && !box.EndsWith("friend"))
            book.Add($"  has a {box.Split('/')[^1]}");
        actor.SetBrainDebugState(true);
        if (asset.Def.HeroFormation is not null)
            book.AddRange(AimPower(actor));
        string?[] abilities =
        [
            asset.Def.RegularAttack is null ? null : CharacterGo.REGULAR_ATTACK_ID,
            asset.Def.SpecialAbility is null ? null : CharacterGo.SPECIAL_ABILITY_ID,
            .. (asset.Def.Actions ?? []).Select(static action => action.Id.ToLowerInvariant()),
        ];
        foreach (var ability in abilities.OfType<string>())
        {
            var problem = (actor.CurrentBrain as BrainDebug)?.SetData(ability) ?? "no brain";
            Watch(actor, 2.5f);
            var first = Finish(ability + (problem == "" ? "" : $" ({problem})"));
            book.AddRange(first);
            if (ability != CharacterGo.SPECIAL_ABILITY_ID || !Exists(actor) || actor.IsDead())
                continue;
            (actor.CurrentBrain as BrainDebug)?.SetData(ability);
            Watch(actor, 2.5f);
            var (once, twice) = (first.ConvertAll(WithoutTime), Finish("again").ConvertAll(WithoutTime));
            book.AddRange(twice.Except(once));
            book.AddRange(
                once.Skip(1)
                    .Except(twice)
                    .Where(static line => !line.StartsWith("  poses"))
                    .Select(static line => "  no longer" + line[1..])
            );
        }
        if (Exists(actor) && !actor.IsDead())
        {
            actor.SetBrainDebugState(false);
            actor.DieOnServer(null, TeamId.None, "test", true);
        }
        Watch(actor, 1);
        book.AddRange(Finish("dies"));
        // What it has summoned goes with it.
        foreach (var helper in BattleServer.Registry.GetAllServerControlled().Where(static who => !who.IsDead()).ToList())
        {
            if (!_dummies.Exists(dummy => dummy.Who == helper))
                helper.DieOnServer(null, TeamId.None, "test", false);
        }
        Watch(null, 0.5f);
        Finish("");
        return book;
    }

    /// <summary>As if the player dragged from the hero's portrait onto the far foe.</summary>
    private List<string> AimPower(CharacterGo actor)
    {
        var preview = Scene.LocalPlayer!.AbilityPreview;
        var hero = Scene.LevelGo!.FindSyncedObjectWithId<CharacterGo>(actor.SyncedObjectId)!;
        var place = Scene.LevelGo.MirrorAbsPos(_stage + new Vec2(90, -300));
        preview.CreatePortraitDragEffect(hero, 0, place, true);
        for (var frame = 0; frame < 12; frame++)
        {
            preview.MovePortraitDragEffect(hero, place, true, true, true);
            Watch(actor, 0.02f);
        }
        preview.CancelSpecialAbilityInteraction();
        Watch(actor, 0.3f);
        return Finish("is aimed");
    }

    /// <summary>Who is aimed at can see it coming.</summary>
    private List<string> WatchOpponent()
    {
        var opponent = BattleServer.Registry.AllPlayers.First(static player => player.ClientId != Scene.LocalPlayerClientId);
        var (runner, hero) = (opponent.BotActionRunner!, opponent.Squad.Members.First());
        var aim = AimResult.Create(_stage + new Vec2(60, -210), Vec2.Down, CatchArea.None);
        var book = new List<string>();
        foreach (
            var (what, action) in new[]
            {
                ("a card", BotAction.Spell(0, aim.Position, null)),
                ("a power", BotAction.HeroSpecialAbility(hero, aim)),
            }
        )
        {
            // With just enough for one, it doesn't go on by itself.
            runner.CancelIfRunning();
            opponent.ManaCharge = action.Action == BotAction.ActionType.CastSpell ? opponent.GetAssignedSpell(0)!.Def.ManaCost : 0;
            hero.SetChargeNormalised(1);
            using (Rng.Use(BattleServer.Object.Scene.Random))
                runner.RunBotAction(action, BotActionRunner.RunParams.CreateStraightToTarget(1, 1));
            Watch(null, 1.7f);
            book.AddRange(Finish(what));
        }
        return book;
    }

    private List<string> WatchFalls()
    {
        var hero = BattleServer
            .Registry.AllPlayers.First(static player => player.ClientId == Scene.LocalPlayerClientId)
            .Squad.Members.First();
        hero.SetBrainDebugState(false);
        foreach (var player in BattleServer.Registry.AllPlayers)
            player.ManaCharge = 0;
        hero.Position = _stage;
        Watch(null, 0.5f);
        Finish("");
        hero.ReceiveArmor(hero.MaxHitpoints);
        Watch(hero, 0.5f);
        var book = Finish("is protected");
        foreach (var title in new[] { "falls", "falls again" })
        {
            hero.DieOnServer(null, TeamId.None, "test", true);
            Watch(null, 2.5f);
            book.AddRange(Finish(title));
            hero.Revive(_stage, true);
            Watch(null, 2);
            Finish("");
        }
        return book;
    }

    private List<string> WatchAmbush()
    {
        var foe = Place(CharacterTypeId.BanditWarrior, AiCrew.PlayerCrew1, 0, -200, isHidden: true);
        Watch(foe, 0.5f);
        var book = Finish("lies in wait");
        foe.ActivateForEncounterActivation();
        foe.Activate("test");
        Watch(foe, 1);
        book.AddRange(Finish("comes out"));
        return book;
    }

    private static string WithoutTime(string line) =>
        line is [' ', ' ', >= '0' and <= '9', ..] ? "  " + line[(line.IndexOf(' ', 2) + 1)..] : line;

    private static int Round(float length) => 10 * (int)MathF.Round(length / 10);

    private List<string> Cast(SpellTypeId card)
    {
        BattleServer.Object.Scene.Random = new RandomStream(1);
        var ours = BattleServer.Registry.AllPlayers.First(static player => player.ClientId == Scene.LocalPlayerClientId);
        var helps = NewCharacterAssets.Instance!.GetSpellAsset(card)!.Def.TeamFilter is TargetTeam.SameTeam or TargetTeam.HeroesOnSameTeam;
        var aim = AimResult.Create(
            _stage + (helps ? new Vec2(-120, 0) : new Vec2(60, -210)),
            BattleServer.GameMode.GetMirrorWorldTeamDirectionVector(ours.Team),
            CatchArea.None
        );
        BattleServer.SpawnSpellEffect(ours, card, aim, 0, [], 0, Level, 0, default);
        Watch(null, 3);
        return Finish("is cast");
    }

    private void Watch(CharacterGo? actor, float seconds)
    {
        foreach (var (_, dummy, place) in _dummies)
        {
            dummy.SetHitpointsFraction(0.4f, "test");
            dummy.Position = place;
        }
        for (var frame = 0; frame < TestBattle.StepsFor(seconds); frame++)
        {
            Frames();
            _frames++;
            foreach (var effect in Scene.Effects.Lent.ToList())
            {
                if (!effect.IsPlaying() || !_known.Add((effect, effect.UseCount)))
                    continue;
                _running.Add((effect, effect.UseCount, _seen.Count, _frames));
                See($"{effect.Object.Name.Replace("(Clone)", "")} {PlaceOf(effect, actor)}{DescribeShape(effect)}");
            }
            SeeParts();
            SeeEnds();
            SeeShots();
            foreach (var sound in _sound.Posts.Where(static sound => !Occasional.IsMatch(sound)))
                See($"\"{sound}\"");
            _sound.Posts.Clear();
            var shock = MathF.Sqrt(Scene.Shock.CalculateVibration());
            if (shock > _shock + 0.05f)
                See($"the view shakes by {shock - _shock:0.0}");
            _shock = shock;
            SeeBody(actor);
            if (_frames % 5 == 0)
                SeeLooks(actor);
        }
    }

    private void SeeParts()
    {
        foreach (var (effect, _, _, since) in _running)
        {
            var name = effect.Object.Name.Replace("(Clone)", "");
            if (_frames - since == Moment && effect.IsPlaying() && !_parts.ContainsKey(name))
                _parts[name] =
                [
                    .. effect
                        .Object.AllInChildren<Drawer>()
                        .Where(static part => part.ActiveAndEnabled)
                        .Select(part => Describe(part, effect))
                        .Distinct(),
                ];
        }
    }

    private static string Describe(Drawer part, RootVfx effect)
    {
        var from = part.Transform.Position - effect.Transform.Position;
        var turned = part.Transform.Rotation.Degrees;
        var look = part switch
        {
            SpriteDrawer sprite => FormattableString.Invariant(
                $"{10 * MathF.Round(sprite.Color.a * 10):0} % opaque, {part.Transform.WorldScale.x:0} x {part.Transform.WorldScale.y:0}"
            ),
            WorldLabel label => FormattableString.Invariant($"\"{label.Text}\", {10 * MathF.Round(label.Color.a * 10):0} % opaque"),
            ParticleDrawer => FormattableString.Invariant($"{part.Get<ParticleEmitter>()?.Count} particles"),
            _ => part.GetType().Name,
        };
        return FormattableString.Invariant(
            $"  {part.Object.Name}: {look} at {10 * (int)MathF.Round(from.x / 10)}, {10 * (int)MathF.Round(from.y / 10)}, turned by {15 * (int)MathF.Round(turned / 15)}, {part.SortingLayer} {part.SortingOrder}"
        );
    }

    /// <summary>What is still there when the lines are written has no end in them.</summary>
    private void SeeEnds()
    {
        foreach (var play in _running.ToList())
        {
            if (Exists(play.Effect) && play.Effect.UseCount == play.Use && play.Effect.IsPlaying())
                continue;
            var (time, what) = _seen[play.Line];
            _seen[play.Line] = (time, FormattableString.Invariant($"{what} for {(_frames - play.Since) / 35f:0.0}"));
            _running.Remove(play);
        }
    }

    /// <summary>Each shot, when it has arrived.</summary>
    private void SeeShots()
    {
        for (var i = 0; i < Scene.GetProjectileParent.ChildCount; i++)
        {
            var shot = Scene.GetProjectileParent.Child(i);
            if (shot.Object.Name != "Projectile" || shot.Object.Get<SpriteDrawer>() is not { } sprite)
                continue;
            if (!_shots.TryGetValue(sprite, out var places))
                _shots[sprite] = places = [];
            if (sprite.ActiveAndEnabled)
            {
                places.Add((Vec2)shot.Position);
                continue;
            }
            if (places.Count > 1)
            {
                var rise = places
                    .Select((place, frame) => Vec2.Distance(place, Vec2.Lerp(places[0], places[^1], frame / (places.Count - 1f))))
                    .Max();
                See($"{sprite.Sprite?.Name.Replace("(Clone)", "")} flies{(rise < 5 ? "" : $", {Round(rise)} above the straight line")}");
            }
            places.Clear();
        }
    }

    /// <summary>How the actor is drawn: its poses with their directions, and how high it rises.</summary>
    private void SeeBody(CharacterGo? actor)
    {
        if (actor is null || !Exists(actor) || Scene.LevelGo!.FindSyncedObjectWithId<CharacterGo>(actor.SyncedObjectId) is not { } replica)
            return;
        var renderer = replica.Renderer;
        if (renderer.Pose.ToString() is var pose && pose != _pose)
        {
            _pose = pose;
            _poses.Add(($"{pose} {renderer.DirectionIndex}{(renderer.IsMirrored ? " mirrored" : "")}", _frames));
        }
        if (renderer.CharOffsetY <= _height)
            return;
        _height = renderer.CharOffsetY;
        var shadow = replica.Object.AllInChildren<SpriteDrawer>().First(static part => part.Object.Name == "Shadow");
        _shadowHeight = shadow.Transform.Position.y - replica.Transform.Position.y;
    }

    /// <summary>The looks that only a character's material tells, and the signs over its head.</summary>
    private void SeeLooks(CharacterGo? actor)
    {
        foreach (var (name, who, _) in _dummies.Prepend(("actor", actor!, default)))
        {
            if (!Exists(who) || Scene.LevelGo!.FindSyncedObjectWithId<CharacterGo>(who.SyncedObjectId) is not { } replica)
                continue;
            if (replica.Visuals.Sprite is { ActiveAndEnabled: false } && _looks.Add((replica, "hidden")))
                See($"the {name} can't be seen{(replica.HealthBar is { IsShown: true } ? ", but its bar can" : "")}");
            foreach (var drawer in replica.Object.AllInChildren<SpriteDrawer>())
            {
                if (
                    drawer is { Enabled: true, Object.Name: "Charge", Transform.LocalScale.x: > 0.05f and var size }
                    && _looks.Add((replica, "charge"))
                )
                    See(FormattableString.Invariant($"the {name} has a ring of charge, {size:0.0} wide"));
                foreach (var look in s_looks.Where(look => drawer.Material?.HasKeyword(look) == true && _looks.Add((replica, look))))
                    See($"the {name} looks {look.ToLowerInvariant()}");
            }
            if (replica.HealthBar is { _armorProgress: { IsVisible: true } armor } && _looks.Add((replica, "armour")))
                See($"the {name} has a bar of armour, {Round(100 * armor._frontRenderer.SpriteRenderer.Transform.LocalScale.x)} % full");
            foreach (var icon in replica.HealthBar?._sideEffectIcons ?? [])
            {
                if (icon is { ActiveAndEnabled: true, Sprite.Name: var sign } && _looks.Add((replica, sign)))
                    See($"the {name} has the sign {sign.Split('/')[^1]}");
            }
        }
    }

    private void See(string what) => _seen.Add((_frames / 35f, what));

    private string PlaceOf(RootVfx effect, CharacterGo? actor)
    {
        var place = Scene.LevelGo!.MirrorAbsPos((Vec2)effect.Transform.Position);
        if (actor is not null && Exists(actor) && Vec2.Distance(place, actor.Position) < 40)
            return "on the actor";
        foreach (var (name, who, _) in _dummies)
        {
            if (Vec2.Distance(place, who.Position) < 40)
                return $"on the {name}";
        }
        var from = place - _stage;
        return FormattableString.Invariant($"at {50 * (int)MathF.Round(from.x / 50)}, {50 * (int)MathF.Round(from.y / 50)}");
    }

    /// <summary>How wide it is, if it is fitted to an area, and how far it is turned from upright.</summary>
    private static string DescribeShape(RootVfx effect)
    {
        var widths = effect
            .Object.AllInChildren<ParticleSystemVfx>()
            .Where(static part => part is { AllowSetDiameter: true, EmitterScaleRadius: true, AnimateEmitterRadius: false, Ps: not null })
            .Select(static part => 2 * part.Ps!.ShapeRadius)
            .ToList();
        var angle = 45 * MathF.Round(effect.Transform.Rotation.Degrees / 45);
        return FormattableString.Invariant(
            $"{(widths.Count == 0 ? "" : $", {widths.Max():0} wide")}{(angle == 0 ? "" : $", turned by {MathF.Abs(angle)}")}"
        );
    }

    private List<string> Finish(string title)
    {
        var lines = _seen
            .GroupBy(static entry => entry.What)
            .OrderBy(static group => MathF.Round(group.First().Time, 1))
            .ThenBy(static group => group.Key, StringComparer.Ordinal)
            .Select(group =>
                FormattableString.Invariant(
                    $"  {group.First().Time:0.0} {group.Key}{(group.Count() == 1 ? "" : $", {group.Count()} times")}"
                )
            )
            .ToList();
        if (_poses.Count > 0)
            lines.Add(
                "  poses: "
                    + string.Join(
                        ", ",
                        _poses.Zip(
                            _poses.Skip(1).Append(default),
                            static (pose, next) =>
                                next.Frame == 0
                                    ? pose.Name
                                    : FormattableString.Invariant($"{pose.Name} for {(next.Frame - pose.Frame) / 35f:0.0}")
                        )
                    )
            );
        if (_height > 0)
            lines.Add(FormattableString.Invariant($"  rises by {Round(_height)}, with its shadow at {Round(_shadowHeight)}"));
        _seen.Clear();
        _running.Clear();
        _looks.Clear();
        _poses.Clear();
        (_height, _shadowHeight) = (0, 0);
        _frames = 0;
        return lines.Count == 0 ? [] : [$"{title}:", .. lines];
    }
}
