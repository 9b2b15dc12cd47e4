using System.Text.RegularExpressions;
using Brightoak.Desktop;
using Brightoak.Server;
using Proto;
using Proto.Config;
using static CombatMaths;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

/// <summary>
/// BattleScreens.txt holds what each mode's screen shows: all of it at the start, and then what has changed after some blows, after a
/// pause, after the loss of the own squad and at the end. Where there are two sides, it also holds what the last player sees otherwise.
/// BattleLayouts.txt holds where and how it is drawn; each line stands only where it first turns up.
/// </summary>
public sealed partial class BattleScreenBookTests : BattleSceneTest
{
    /// <summary>Neither the sounds of characters nor those of spells.</summary>
    [GeneratedRegex("^(play_ui|(play|stop)_(mus|amb))")]
    private static partial Regex OfTheScreen { get; }

    private readonly List<string> _book = [];
    private readonly Dictionary<string, List<string>> _firstSeat = [];
    private readonly List<string> _layouts = [];
    private readonly RecordingOutput _sound = new();
    private readonly HashSet<string> _knownParts = [];
    private List<string> _shown = [],
        _parts = [];
    private bool _isLastSeat;

    [Fact]
    public void Each_mode_shows_what_it_should()
    {
        EngineHost.Start(new SteppedClock(), Mouse, new NoRenderDevice(), new FixedTextShaper(), new NoImageCodec(), _sound);
        Start(SampleAccount.Veteran);
        Player.GameConfiguration!.BotEmoting = AnswerToEverything();
        foreach (var mode in SampleBattles.Modes)
        {
            Play(new DevBattle(mode));
            if (GameModeList.Shared.IsMultiplayerMode(mode))
                Play(new DevBattle(mode) { TakesLastSeat = true });
        }
        AcceptedText.Check("BattleScreens.txt", _book);
        AcceptedText.Check("BattleLayouts.txt", _layouts);
    }

    /// <summary>Bots show another emote for each occasion, soon and without chance.</summary>
    private static BotEmoting AnswerToEverything()
    {
        return new()
        {
            MinActionToEmoteDelay = 0.1f,
            MaxActionToEmoteDelay = 0.1f,
            MinChattiness = 100,
            MaxChattiness = 100,
            Personalities =
            {
                new BotEmotingPersonality
                {
                    Weight = 1,
                    Triggers =
                    {
                        On(BotEmoteTrigger.GameStart, EmoteId.EmoteGoodLuck),
                        On(BotEmoteTrigger.KilledOpponentHero, EmoteId.EmoteLaughing),
                        On(BotEmoteTrigger.KilledOpponentCommonNpc, EmoteId.EmoteStarStruck),
                        On(BotEmoteTrigger.LostOwnHero, EmoteId.EmoteCrying),
                        On(BotEmoteTrigger.LostOwnCommonNpc, EmoteId.EmoteRage),
                        On(BotEmoteTrigger.GameEndLost, EmoteId.EmoteWellPlayed),
                        On(BotEmoteTrigger.GameEndWon, EmoteId.EmoteGoodGame),
                    },
                },
            },
        };

        static BotEmotingPersonality.Types.Trigger On(BotEmoteTrigger trigger, EmoteId emote) =>
            new()
            {
                Trigger_ = trigger,
                Chance = 100,
                Emotes =
                {
                    new BotEmotingPersonality.Types.Emote { Emote_ = emote, Weight = 1 },
                },
            };
    }

    private void Play(DevBattle battle)
    {
        battle.Start();
        Until(static () => ServerLevelScene.Instance is { } server && Exists(server));
        BattleServer.Object.Scene.Random = new RandomStream(1);
        Until(() => Phase == LevelPhase.Phase.Running);
        // Nobody acts by himself.
        foreach (var player in BattleServer.Registry.AllPlayers)
        {
            player.SetManaChargeModifier(0);
            player.ManaCharge = 0;
            foreach (var hero in player.Squad.Members)
                hero.SetChargeNormalised(0);
        }
        BattleServer.GameMode.SetAttackMultiplier(0);
        _shown = [];
        _parts = [];
        _isLastSeat = battle.TakesLastSeat;
        if (!_isLastSeat)
            _firstSeat.Clear();
        _book.Add($"# {battle.Mode}{(_isLastSeat ? ", what the last seat sees otherwise" : "")}");
        _layouts.Add(_book[^1]);
        Note("At the start:", 1);

        var ours = BattleServer.Registry.AllPlayers.First(player => player.ClientId == Scene.LocalPlayerClientId);
        var heroes = ours.Squad.Members.ToList();
        var other = BattleServer.Registry.AllPlayers.Find(player => player != ours);
        heroes[0].SetChargeNormalised(1);
        if (heroes.Count > 1)
            heroes[1].DieOnServer(null, TeamId.None, "test", true);
        if (heroes.Count > 3)
        {
            Strike(heroes[2], 0.8f, null);
            Strike(heroes[3], 0.3f, null);
            Afflict(heroes[3], SideEffectId.Frozen, 30);
        }
        ours.ManaCharge = 4;
        foreach (
            var (index, building) in BattleServer
                .Registry.AllCharacters.Where(static who => who.ArcheType == ArcheType.Building)
                .Index()
                .ToList()
        )
            Strike(building, 0.1f * (index + 2), null);
        if (other is not null)
        {
            Strike(other.Squad.Members.First(), 0.6f, heroes[0]);
            if (battle is { Mode: GameModeType.MeetInTheMiddle, TakesLastSeat: false })
                ChooseEmote();
            else
                Scene.SendMultiplayerEmote(EmoteId.EmoteHappy);
        }
        if (
            BattleServer.Registry.GetAllServerControlled().FirstOrDefault(static who => who.IsActiveAndNotDead() && !who.IsBoss) is
            { } enemy
        )
            Strike(enemy, 0.3f, heroes[0]);
        Note("After some blows:", 0.4f);

        ours.ManaCharge = PlayerGo.MANA_CHARGE_MAX;
        if (battle.Mode == GameModeType.MagicTower)
            Mouse.Tap(Key.Escape);
        else
            Click(Scene.LevelUi.SettingsButton);
        Seconds(1);
        Root.GetTopModal(true)?.Close();
        other?.OnCmdShowEmoteIcon(EmoteId.EmoteAngry);
        Note("After the pause:", 1);

        if (battle.Mode is GameModeType.Campaign || battle is { Mode: GameModeType.MeetInTheMiddle, TakesLastSeat: true })
        {
            RefuseWhatIsNotPaid(ours, heroes[0]);
            AimAndTap(heroes[0]);
        }
        if (battle.Mode == GameModeType.Campaign)
            RecallInMidLeap((CharacterServerGo)ours.Squad.HeroWithId(CharacterTypeId.Otho)!);
        if (battle.Mode == GameModeType.MagicTower)
        {
            StunTwice(heroes[0]);
            InterruptAutoPlay(ours);
        }
        if (battle.TakesLastSeat)
        {
            BattleServer.GameMode.ConcedeDefeat(other!.Team);
            Note("The other player gives up:", 2);
        }
        else
        {
            ours.Squad.KillSquad("test");
            Note("Without a squad:", 0.6f);
            if (Root.GetTopModal(true) is ContinueModal offer)
            {
                Note("With an offer to go on:", 2);
                offer.OnCancel();
            }
            Note("At the end:", 2);
        }
        if (ClientLevelScene.FindCurrentClientScene() is { } scene)
            scene.CleanExit();
        WaitUntilBack();
        _book.Add("");
        _layouts.Add("");
    }

    private void RefuseWhatIsNotPaid(PlayerGo ours, CharacterGo hero)
    {
        var bar = Scene.GetBottomLayoutDef;
        var place = new Vec2(Screen.Width * 0.4f, Screen.Height * 0.6f);
        ours.ManaCharge = 1;
        hero.SetChargeNormalised(0.5f);
        Seconds(0.5f);
        Mouse.Drag(TestMouse.CenterOf(bar.SpellCardSlots[0]), place);
        Note("A card that is too dear:", 0.1f);
        Mouse.Drag(TestMouse.CenterOf(bar.LevelHeroPortraits.First(portrait => portrait.Hero!.TypeId == hero.TypeId)), place);
        Note("A power that isn't charged:", 0.1f);
        Seconds(1);
        ours.ManaCharge = 2.5f;
        Note("As mana comes:", 0.15f);
        ours.ManaCharge = PlayerGo.MANA_CHARGE_MAX;
        Seconds(1);
    }

    private void AimAndTap(CharacterGo hero)
    {
        var bar = Scene.GetBottomLayoutDef;
        Aim("a card", bar.SpellCardSlots[1], takesBack: true);
        // The mark of a card without an effect of its own stays until the spell runs.
        Aim("a card", bar.SpellCardSlots.First(card => card.Spell!.Def.StartEffect.IsSet == _isLastSeat));

        var portrait = bar.LevelHeroPortraits.First(portrait => portrait.Hero!.TypeId == hero.TypeId);
        hero.SetChargeNormalised(1);
        Seconds(0.5f);
        Aim("a power", portrait);
        hero.SetChargeNormalised(1);
        Seconds(0.5f);
        Mouse.Click(TestMouse.CenterOf(portrait));
        Note("A tap uses the power:", 0.5f);
    }

    /// <summary>An enemy stands where the finger stops.</summary>
    private void Aim(string what, Component from, bool takesBack = false)
    {
        var place = new Vec2(Screen.Width * 0.6f, Screen.Height * 0.6f);
        var opponents = BattleServer.GameMode.GetOpponentTeamMask(Scene.LocalPlayer!.Team);
        var enemy = BattleServer.Registry.AllCharacters.First(who => IsTeamInMask(who.Team, opponents) && who.IsActiveAndNotDead());
        enemy.Position = Scene.LevelGo!.MirrorAbsPos(Scene.ScreenToRootPoint(place));
        var home = TestMouse.CenterOf(from);
        Mouse.Press(home);
        Mouse.MoveTo(place);
        Note($"While {what} is aimed:", 0.3f);
        if (takesBack)
        {
            Mouse.MoveTo(home);
            Mouse.Release();
            Note("Taken back:", 0.5f);
            return;
        }
        Mouse.Release();
        Note("Let go:", 0.5f);
        Note("Soon after:", 4);
    }

    private void ChooseEmote()
    {
        var emotes = All<EmoteSelector>().Single();
        Click(emotes.ShowHideButton);
        Note("With open emotes:", 0.3f);
        Click(PartsOf<ScalingButton>(emotes).First(static button => button.Object.Name == nameof(EmoteId.EmoteLaughing)));
    }

    private void StunTwice(CharacterGo hero)
    {
        foreach (var title in new[] { "Stunned:", "Stunned again:" })
        {
            Afflict(hero, SideEffectId.Stunned, 1);
            Note(title, 0.3f);
            Seconds(5);
        }
    }

    /// <summary>First it is switched off while it moves a card, then it may use the heroes' powers.</summary>
    private void InterruptAutoPlay(PlayerGo ours)
    {
        Click(Scene.LevelUi.AutoPlayButton);
        Until(() =>
        {
            ours.ManaCharge = PlayerGo.MANA_CHARGE_MAX;
            return Array.Exists(Scene.GetBottomLayoutDef.SpellCardSlots, static card => card.CurrentState == SpellCardSlot.State.Placing);
        });
        Note("Auto-play moves a card:", 0.1f);
        Click(Scene.LevelUi.AutoPlayButton);
        Note("It is switched off:", 1);

        Click(Scene.LevelUi.AutoPlayButton);
        for (var second = 0; second < 12; second++)
        {
            ours.GiveHeroCharge(10);
            Seconds(1);
        }
        _book.AddRange(
            Scene.LocalPlayer!.Squad.Members.Select(static hero =>
                $"{hero.TypeId} has used the power {hero.Analytics.SpecialsUsed} times by a drag, {hero.Analytics.SpecialsAutoAimed} times by a tap"
            )
        );
        Click(Scene.LevelUi.AutoPlayButton);
    }

    private void RecallInMidLeap(CharacterServerGo hero)
    {
        hero.TriggerSpecialAbility(AimResult.Create(hero.Position + new Vec2(0, 200), Vec2.Up, CatchArea.None), true, false);
        Seconds(0.4f);
        Note("In mid-leap:", 0.1f);
        hero.JumpToPosition(hero.Position, true);
        Note("Called back in mid-leap:", 0.3f);
    }

    /// <summary>Waits, and adds the lines that weren't there before. Of what has gone, it adds only what has no state.</summary>
    private void Note(string title, float seconds)
    {
        Seconds(seconds);
        var now = ClientLevelScene.FindCurrentClientScene() is { } scene ? BattleScreenReader.Read(scene) : ["(the battle has closed)"];
        var changes = now.Except(_shown).ToList();
        if (now.Count > 1)
            changes.AddRange(_shown.Except(now).Where(static line => !line.Contains(':')).Select(static line => "gone: " + line));
        _shown = now;
        changes.AddRange(_sound.Posts.Where(static name => OfTheScreen.IsMatch(name)).Distinct().Select(static name => $"\"{name}\""));
        _sound.Posts.Clear();
        if (ClientLevelScene.FindCurrentClientScene() is { } layout)
        {
            var parts = BattleLayoutReader.Read(layout);
            var names = parts.ConvertAll(static part => part.Split(':')[0]);
            var news = parts
                .Concat(_parts.Except(names).Order(StringComparer.Ordinal).Select(static part => part + " has gone"))
                .Where(_knownParts.Add)
                .ToList();
            if (news.Count > 0)
                _layouts.AddRange([title, .. news]);
            _parts = names;
        }
        _book.Add(title);
        if (_isLastSeat && _firstSeat.TryGetValue(title, out var first))
            _book.AddRange([
                .. changes.Except(first),
                .. first.Except(changes).Where(static line => !line.StartsWith("gone")).Select(static line => "not: " + line),
            ]);
        else
            _book.AddRange(changes);
        if (!_isLastSeat)
            _firstSeat[title] = changes;
    }

    private static void Strike(CharacterGo target, float share, CharacterGo? source) =>
        target.ReceiveDamage(
            new Combat.DamageParcel
            {
                Damage = new Combat.DamageStruct { DirectDamage = share * target.MaxHitpoints },
                SourceCharacter = source,
                SourceId = source?.SyncedObjectId ?? SyncedObjectId.Invalid,
                SourceTeam = source?.Team ?? TeamId.None,
            }
        );

    private static void Afflict(CharacterGo target, SideEffectId effect, float seconds) =>
        target.SideEffectComponent.TriggerSideEffect(
            target.SyncedObjectId,
            1,
            target.LevelStruct,
            target.Team,
            new PowerDef { SideEffectId = effect, SideEffectTimer = seconds },
            true
        );
}
