/*
 * Runs each kind of magic on the server and its clients, and checks damage, positions and that
 * nothing stays behind. An entry of s_kinds fills in one part of Spell; Cast applies it, begins
 * the battle, places the three characters and calls CastAgain, which spawns the magic on the
 * server. The tests then let time pass, disturb the magic by killing it, removing characters or
 * letting a client join, and mostly finish with AssertNoMagicLeft. Two tests set up their own
 * battle and cast through SpawnSpellEffect instead.
 */
using static CombatMaths;

/// <summary>Every kind of magic, cast by a character at a target 300 units away with a bystander behind it.</summary>
public sealed class MagicKindTests : DuelTest
{
    /// <summary>
    /// Each entry builds its definitions anew when called, so a test that changes one, as the path
    /// test does, leaves the table as it was.
    /// </summary>
    private static readonly Dictionary<string, Action<SpellDef>> s_kinds = new()
    {
        ["Instant"] = spell =>
            spell.Instant = new()
            {
                Power = Hit(),
                CenterPower = Hit(3),
                CatchArea = Circle(200),
                Delay = 0.3f,
            },
        ["Periodic"] = spell =>
            spell.Periodic = new()
            {
                Power = Hit(),
                TriggerPowers = [Hit(2)],
                CatchArea = Circle(200),
                Delay = 0.2f,
                Phase = 0.3f,
                Triggers = 3,
                FadeOutTime = 0.2f,
            },
        ["Trigger"] = spell => spell.Trigger = new() { Power = Hit() },
        ["Moving"] = spell =>
            spell.Moving = new()
            {
                Power = Hit(),
                Speed = 700,
                ReturnToCaster = true,
                CatchArea = new() { LineLength = 700, LineWidth = 80 },
            },
        ["Tornado"] = spell => spell.Tornado = new() { CatchArea = Circle(250), Duration = 2 },
        ["Arrow"] = spell =>
            spell.Arrow = new()
            {
                Power = Hit(),
                projectileIdx = 0,
                Delay = 0.2f,
            },
        ["Chain"] = spell =>
            spell.ChainMagic = new()
            {
                Power = Hit(),
                JumpPower = Hit(2),
                JumpDelay = 0.2f,
                JumpType = ChainMagicDef.JumpingType.Projectile,
                CharacterProjectileIndex = 0,
            },
        ["Path"] = spell =>
            spell.PathMagic = new()
            {
                Power = Hit(),
                MaxDistance = 600,
                AttachedMagicIds = [SecondSpellId],
                MovingCatchArea = Circle(30),
                DamageCooldownTime = 5,
                Paths =
                [
                    new()
                    {
                        // One point straight ahead. From the caster, 600 units reach past the
                        // target at 300 and the bystander at 420, and the cooldown of 5 s is
                        // longer than the flight, so each is hit once.
                        PathPoints =
                        [
                            new()
                            {
                                Coordinate = [0, 1],
                                CanScale = [true, true],
                                Speed = 600,
                            },
                        ],
                    },
                ],
            },
        ["Summon"] = spell =>
            spell.Summon = new()
            {
                CharacterId = DummyId.ToString(),
                CharacterCount = 2,
                Delay = 0.3f,
            },
    };

    private CharacterServerGo _caster = null!;
    private CharacterServerGo _target = null!;
    private CharacterServerGo _bystander = null!;

    /// <summary>
    /// Taken from the keys, so a new kind joins the tests that use it by itself.
    /// RunsToItsEndOnAllSides needs a row with its hit counts as well.
    /// </summary>
    public static TheoryData<string> Kinds => [.. s_kinds.Keys];

    /// <summary>
    /// The numbers are hits, each worth HitDamage. Instant gives the target the centre power of 3
    /// in place of the 1 that the bystander gets. Periodic gives 2 at one of its three triggers and
    /// 1 at the other two, so 4. Moving hits once on the way out and once on the way back. Chain
    /// hits the target once and jumps to the bystander with 2.
    /// </summary>
    [Theory]
    [InlineData("Instant", 3, 1)]
    [InlineData("Periodic", 4, 4)]
    [InlineData("Trigger", 1, 1)]
    [InlineData("Moving", 2, 2)]
    [InlineData("Tornado", 0, 0)]
    [InlineData("Arrow", 3, 3)]
    [InlineData("Chain", 1, 2)]
    [InlineData("Path", 1, 1)]
    [InlineData("Summon", 0, 0)]
    public void RunsToItsEndOnAllSides(string kind, int targetHits, int bystanderHits)
    {
        var magic = Cast(kind);

        // Clients learn of the magic later than the server, so the test waits for them before it
        // compares positions.
        RunUntil(() => Clients.All(client => Magics(client).Any()));
        if (kind == "Instant")
            Assert.All(
                Clients,
                client => Assert.InRange(Vec2.Distance(client.ToServer(Magics(client).Single().Position), magic.Position), 0, 1)
            );
        RunUntil(() => !Exists(magic));
        // Leaves time for the clients to follow and for late hits to land before the damage is
        // counted.
        Run(1.5f);

        Assert.Equal((targetHits * HitDamage, bystanderHits * HitDamage, 0), (Lost(_target), Lost(_bystander), Lost(_caster)));
        Assert.Equal(kind == "Summon" ? 2 : 0, _caster.SummonComponent.GetSummonedCharactersCount());
        AssertNoMagicLeft();
    }

    [Fact]
    public void APathLeadsThroughTheSamePlacesOnAllSides()
    {
        var magic = Cast("Path");
        // The first magic has to be gone, or the search for a single carried magic below could
        // find two.
        RunUntil(() => !Exists(magic));
        Run(1.5f);
        // A slanted path also tests the sideways direction, which a straight one would leave at
        // zero.
        Spell.PathMagic!.Paths![0].PathPoints[0].Coordinate = [0.5f, 1];
        CastAgain("Path");
        Run(0.5f);

        // The magic carried along the path is followed, by its synced id, as it shows where the
        // path has led on each side.
        var carried = Magics(Server).Single(static magic => magic.SpellDef.Id == SecondSpellId);
        // ToServer brings the client's position into the server's coordinates. At speed 600 the
        // 100 units allowed are a lag of a sixth of a second.
        Assert.All(
            Clients,
            client =>
                Assert.InRange(
                    Vec2.Distance(
                        client.ToServer(Magics(client).Single(magic => magic.SyncedObjectId == carried.SyncedObjectId).Position),
                        carried.Position
                    ),
                    0,
                    100
                )
        );
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void LeavesNothingBehindWhenKilled(string kind)
    {
        var magic = Cast(kind);
        // Kills at different ages, at once and in the softer way. An instant spell with its delay
        // of 0.3 s, for example, is killed before its hit at 0.25 s and after it at 0.5 s.
        foreach (var (seconds, instantly) in (ReadOnlySpan<(float, bool)>)[(0, true), (0, false), (0.25f, true), (0.5f, false)])
        {
            Run(seconds);
            // A short magic may have ended by itself before its turn comes.
            if (Exists(magic))
                magic.Kill(instantly);
            Run(1.5f);
            AssertNoMagicLeft();
            magic = CastAgain(kind);
        }
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void EndsWhenCasterAndTargetVanish(string kind)
    {
        var magic = Cast(kind);
        // Early enough that the delays of 0.2 s and more still run when caster and target go.
        Run(0.1f);
        foreach (var character in (CharacterGo[])[_caster, _target])
        {
            character.DieOnServer(null, TeamId.None, "Test", false);
            Server.DestroyCharacter(character);
        }

        RunUntil(() => !Exists(magic));
        Run(1.5f);

        AssertNoMagicLeft();
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void AClientCanJoinInTheMiddle(string kind)
    {
        var magic = Cast(kind);
        // At 0.25 s some kinds still wait, such as Instant with 0.3 s, while Periodic is past its
        // delay of 0.2 s. The newcomer thus meets magic in different states.
        Run(0.25f);
        JoinLate();

        RunUntil(() => !Exists(magic));
        Run(1.5f);

        AssertNoMagicLeft();
    }

    [Fact]
    public void APlayersSpellWaitsForTheCastLessTheNetworkDelay()
    {
        Spell.Instant = new InstantMagicDef { Power = Hit(), CatchArea = Circle(200) };
        Begin();
        var target = Place(Dummy, Foes, 0, 0);
        Server.SpawnSpellEffect(
            Server.Registry.AllPlayers[0],
            SpellId,
            AimResult.Create(target.Position, Vec2.Up, CatchArea.None),
            default,
            [],
            0.4f,
            1,
            0,
            FollowType.None
        );

        Run(0.5f);
        // After 0.5 s the damage is booked but not yet dealt; the hit lands before 0.7 s.
        Assert.Equal(0, Lost(target));
        Assert.True(Server.Combat.GetTotalBookedDamage(target) > 0);
        Run(0.2f);
        Assert.Equal(HitDamage, Lost(target));
        Run(1);
        Assert.Empty(Clients.SelectMany(Magics));
    }

    [Theory]
    [InlineData(SpellHarvesterDef.HarvestTimingType.UponDamageDealt, SpellHarvesterDef.ProjectileSourceType.None)]
    [InlineData(SpellHarvesterDef.HarvestTimingType.UponSpellEnd, SpellHarvesterDef.ProjectileSourceType.FromSourceSpell)]
    public void AHarvestHealsTheNearestFriend(
        SpellHarvesterDef.HarvestTimingType timing,
        SpellHarvesterDef.ProjectileSourceType projectiles
    )
    {
        var power = Hit();
        power.Harvest = new HarvesterDef { Product = HarvestReceiverDef.HarvestResourceType.Hitpoints, DamageConversionFraction = 0.5f };
        Fighter.HarvestReceivers = [new() { ProjectileIndex = 0 }];
        Spell.Harvester = new SpellHarvesterDef { HarvestTiming = timing, ProjectileSource = projectiles };
        // Four triggers deal 4 hits to the target, and half of that, 2 hits, goes out as healing.
        // The friends stand outside the area of 100.
        Spell.Periodic = new PeriodicMagicDef
        {
            Power = power,
            CatchArea = Circle(100),
            Phase = 0.2f,
            Triggers = 4,
        };
        Begin();
        var target = Place(Dummy, Foes, 0, 0);
        CharacterGo[] friends = [Place(Fighter, Friends, 300, 0), Place(Fighter, Friends, -400, 0)];
        // Both friends are hurt first, as healing would not show on full health.
        Array.ForEach(friends, friend => Apply(friend, Hit(10)));

        Server.SpawnSpellEffect(
            Server.Registry.AllPlayers[0],
            SpellId,
            AimResult.Create(target.Position, Vec2.Up, CatchArea.None),
            default,
            [],
            1,
            1,
            0,
            FollowType.None
        );
        Run(3);

        // The friend at 300 is nearer than the one at 400 and gets all the healing: 10 - 2 = 8.
        // The timing of the harvest must not change the sum.
        Assert.Equal([8 * HitDamage, 10 * HitDamage], friends.Select(Lost));
    }

    private static IEnumerable<MagicInstanceGo> Magics(ILevelScene scene) => scene.Registry.AllMagic;

    /// <summary>
    /// The definitions are filled in before Begin. The second spell, which Path carries, has no
    /// power and so adds nothing to the expected hits.
    /// </summary>
    private MagicInstanceGo Cast(string kind)
    {
        s_kinds[kind](Spell);
        Spell.RangeFilter = AreaCategory.Large;
        SecondSpell.Periodic = new PeriodicMagicDef
        {
            CatchArea = Circle(50),
            Delay = 0.4f,
            Phase = 0.4f,
            Triggers = 2,
        };
        Begin();
        _caster = Place(Fighter, Friends, 0, 0);
        _target = Place(Dummy, Foes, 300, 0);
        _bystander = Place(Dummy, Foes, 420, 0);
        // Gives the characters time to settle before the first cast.
        Run(0.5f);
        return CastAgain(kind);
    }

    /// <summary>
    /// Needs the characters that Cast has placed. Moving and Path travel, so they start at the
    /// caster and pass over both foes; the other kinds start at the target.
    /// </summary>
    private MagicInstanceGo CastAgain(string kind)
    {
        var origin = kind is "Moving" or "Path" ? _caster.Position : _target.Position;
        return Server.SpawnCharacterSpell(
            _caster,
            SpellId,
            null,
            AimResult.Create(origin, Vec2.Right, CatchArea.None),
            [_target.SyncedObjectId],
            Combat.PowerTags.None,
            _caster.LevelStruct,
            FollowType.None
        )!;
    }

    /// <summary>
    /// Looks at the server as well as the clients. The search by name catches a path object that
    /// stays in the scene although its magic has left the registry.
    /// </summary>
    private void AssertNoMagicLeft()
    {
        foreach (var scene in Clients.Append<ILevelScene>(Server))
        {
            Assert.Empty(Magics(scene));
            Assert.Null(scene.RootTransform.Object.Find("PathMagicInstance"));
        }
        AssertSettled(_caster, _target, _bystander);
    }
}
