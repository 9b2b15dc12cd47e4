/*
 * Runs each kind of ability through whole duels and checks damage, movement, charges and clean-up
 * on the server and its clients. A test calls StartUsing, which builds the definition from the
 * table, starts the duel, places user and target and normally triggers the ability. The test then
 * lets time pass, disturbs the act by a stun, a vanished target, a late client, a wall or a death,
 * and ends with assertions such as AssertSettled. Definitions must be complete before Begin, so a
 * test alters them through the change callback and not afterwards.
 */
using static CharacterGo;
using static CombatMaths;

/// <summary>Every kind of ability, used as a special ability on a target 300 units away, while a plain and a mirrored client watch.</summary>
public sealed class AbilityKindTests : DuelTest
{
    /// <summary>
    /// Each entry is a factory, so a test gets a definition of its own and can alter it without
    /// touching the next test. The key is also the name that the running act must report, as
    /// RunsToItsEndOnAllSides compares the two.
    /// </summary>
    private static readonly Dictionary<string, Func<AbilityDef>> s_abilities = new()
    {
        ["Close Combat"] = () =>
            new()
            {
                CloseCombat = new() { Power = Hit(), ImpactEffect = new() },
            },
        ["Ranged Combat"] = () =>
            new()
            {
                RangedCombat = new() { Power = Hit(), ProjectileIndex = 0 },
            },
        ["Incantation"] = () =>
            new()
            {
                Incantation = new() { Powers = [Hit(), Hit()], CatchArea = Circle(150) },
            },
        ["Suicide"] = () =>
            new()
            {
                Suicide = new()
                {
                    Power = new()
                    {
                        DirectDamage = HitDamage,
                        IsAoe = true,
                        RangeFilter = AreaCategory.Large,
                    },
                },
            },
        ["Golden Fist"] = () =>
            new()
            {
                GoldenFist = new()
                {
                    Power = new()
                    {
                        DirectDamage = HitDamage,
                        IsAoe = true,
                        RangeFilter = AreaCategory.Small,
                    },
                    StartDelay = 0.2f,
                    ReturnDelay = 0.7f,
                },
            },
        ["Charge"] = () =>
            new()
            {
                PowerTime = 0.1f,
                Charge = new()
                {
                    Power = Hit(),
                    MaxDistance = 500,
                    PathWidth = 120,
                    Path = Bend(),
                },
                AimFilters = new() { AimUsage = AimFilterDef.AimUsageModifier.AsAimDirection },
            },
        ["ChargeChain"] = () =>
            new()
            {
                ChargeChain = new()
                {
                    Power = Hit(),
                    CatchArea = Circle(150),
                    DelayAtTargets = 0.2f,
                },
            },
        ["Beam"] = () =>
            new()
            {
                Beam = new()
                {
                    Power = Hit(),
                    SizeUpTime = 0.2f,
                    SizeDownTime = 0.1f,
                    EndDelay = 0.6f,
                    OnlyDamageOnce = true,
                    CatchArea = new() { LineLength = 500, LineWidth = 60 },
                },
                AimFilters = new() { AimUsage = AimFilterDef.AimUsageModifier.AsAimDirection },
            },
        ["TargetedBeam"] = () =>
            new()
            {
                TargetedBeam = new()
                {
                    Power = Hit(),
                    PowerAtEnd = Hit(),
                    Duration = 0.75f,
                    PowerPeriod = 0.25f,
                    CatchArea = Circle(150),
                },
            },
        ["LineAttackAct"] = Hook,
        ["Cast Magic"] = () => new() { CastMagic = new() { Power = new() { SpellId = SpellId } } },
        ["Transform"] = () =>
            new()
            {
                Transform = new() { TransformedVariationId = "beast", TimeInState = 60 },
                AimFilters = new() { AimUsage = AimFilterDef.AimUsageModifier.AsAimDirection },
            },
        ["JumpAttack"] = () =>
            new()
            {
                PowerTime = 0.8f,
                JumpAttack = new()
                {
                    Power = Hit(),
                    MoveStartTime = 0.2f,
                    MoveEndTime = 0.7f,
                    AnimMoveCurveHeight = 100,
                },
                TargetProcessing = InFront(),
            },
        ["MoveAttack"] = () =>
            new()
            {
                MoveAttack = new()
                {
                    PowerAtEnd = Hit(),
                    PowerWhileMoving = Hit(),
                    MoveDamageSweepWidth = 50,
                    MoveSpeed = 400,
                    AnimStart = "Attack",
                    AnimLoop = "Walk",
                    AnimEnd = "Attack",
                },
            },
        ["Teleport"] = () =>
            new()
            {
                PowerTime = 0.8f,
                TeleportAttack = new()
                {
                    Power = Hit(),
                    TeleportStartTime = 0.2f,
                    TeleportEndTime = 0.7f,
                },
                TargetProcessing = InFront(),
            },
    };

    public static TheoryData<string> Kinds => [.. s_abilities.Keys];

    /// <summary>
    /// The second value counts hits of HitDamage. Incantation has two powers and so lands 2;
    /// TargetedBeam lands 4, three from a period of 0.25 s within 0.75 s and one from PowerAtEnd;
    /// Transform deals no damage. The third value says whether the user ends up more than 50 units
    /// from its start.
    /// </summary>
    [Theory]
    [InlineData("Close Combat", 1, false)]
    [InlineData("Ranged Combat", 1, false)]
    [InlineData("Incantation", 2, false)]
    [InlineData("Suicide", 1, false)]
    [InlineData("Golden Fist", 1, false)]
    [InlineData("Charge", 1, true)]
    [InlineData("ChargeChain", 1, false)]
    [InlineData("Beam", 1, false)]
    [InlineData("TargetedBeam", 4, false)]
    [InlineData("LineAttackAct", 1, false)]
    [InlineData("Cast Magic", 1, false)]
    [InlineData("Transform", 0, false)]
    [InlineData("JumpAttack", 1, true)]
    [InlineData("MoveAttack", 1, true)]
    [InlineData("Teleport", 1, true)]
    public void RunsToItsEndOnAllSides(string kind, int hits, bool movesUser)
    {
        var (user, target) = StartUsing(kind);
        var start = user.Position;

        // An ability must still be running on the server and on the clients after this time, so a
        // definition in the table that ends sooner fails here.
        Run(0.45f);
        Assert.All(
            Twins(user).Append(user),
            side => Assert.Equal((ActSlotId.SpecialAbility, kind), (side.CurrentActSlotId, side.CurrentAct?.Name))
        );
        RunUntil(() => !user.IsSpecialAbilityRunning());
        // The act can end before its effects do; the extra time lets projectiles land and the
        // clients catch up before damage is counted.
        Run(0.6f);

        Assert.Equal(hits * HitDamage, Lost(target));
        Assert.Equal(kind == "Suicide", user.IsDead());
        Assert.Equal(movesUser, Vec2.Distance(start, user.Position) > 50);
        Assert.True(user.ChargeNormalised < 1, "The charge was refunded");
        AssertSettled(user, target);
        // A second use is compared only where it starts under the same conditions: a user that
        // moved stands at another distance, a dead one cannot act, and without hits there is
        // nothing to add up.
        if (movesUser || user.IsDead() || hits == 0)
            return;

        // The second use must do the same damage as the first, so anything the act remembers about
        // whom it has hit must not outlive it. For Incantation the total goes from 2 to 4 hits.
        UseSpecial(user, target);
        RunUntil(() => !user.IsSpecialAbilityRunning());
        Run(0.6f);
        Assert.Equal(2 * hits * HitDamage, Lost(target));
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void LeavesNothingBehindWhenTheUserIsStunned(string kind)
    {
        var (user, target) = StartUsing(kind);
        // Each delay counts from the latest use, so the stuns fall early, in the middle and late
        // in the act, or after a short one is over.
        foreach (var seconds in (float[])[0.05f, 0.35f, 0.6f, 1.2f])
        {
            Run(seconds);
            // Suicide kills its user once it is carried through, and then nobody is left to stun.
            if (user.IsDead())
                break;
            Stun(user);
            Run(0.1f);
            Assert.False(user.IsSpecialAbilityRunning());
            // Outlasts the 0.3 s stun, so the next use starts from a user that is free to act.
            Run(1);
            AssertSettled(user, target);
            UseSpecial(user, target);
        }
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void EndsWhenTheTargetVanishes(string kind)
    {
        var (user, target) = StartUsing(kind);
        Run(0.3f);
        // The target first dies and is then removed altogether, so the running act has to cope
        // with both a dead target and one that no longer exists. Only the user can be checked at
        // the end.
        target.DieOnServer(null, TeamId.None, "Test", false);
        Server.DestroyCharacter(target);

        RunUntil(() => !user.IsSpecialAbilityRunning());
        Run(1);

        AssertSettled(user);
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void AClientCanJoinInTheMiddle(string kind)
    {
        var (user, target) = StartUsing(kind);
        // RunsToItsEndOnAllSides finds each kind still running at 0.45 s, so at 0.3 s the new
        // client joins during the act.
        Run(0.3f);
        JoinLate();

        RunUntil(() => !user.IsSpecialAbilityRunning());
        Run(1);

        AssertSettled(user, target);
    }

    /// <summary>
    /// Incantation keeps its default power time, which lies between the two stuns: at 0.2 s the
    /// charge comes back whole, at 0.6 s the power is out and the charge stays spent.
    /// </summary>
    [Theory]
    [InlineData(0.2f, 1)]
    [InlineData(0.6f, 0)]
    public void TheChargeIsRefundedOnlyBeforeThePower(float stunAt, float charge)
    {
        var (user, _) = StartUsing("Incantation");
        Run(stunAt);
        Stun(user);
        Run(0.1f);

        // A spent charge may already be refilling; rounding down makes that fraction 0, so that
        // only a full refund counts as 1.
        Assert.Equal(charge, MathF.Floor(user.ChargeNormalised));
    }

    [Theory]
    [InlineData("JumpAttack")]
    [InlineData("Teleport")]
    public void WhoeverLandsInAWallComesOutAgain(string kind)
    {
        // Without target processing the user lands on the target's own place instead of in front
        // of it, and that place is where the wall goes. The use waits until the wall stands.
        var (user, target) = StartUsing(kind, static ability => ability.TargetProcessing = null, use: false);
        var aim = target.Position;
        var wall = LevelGo.ToPathFinderTile(aim);
        // Blocks six columns, from two left of the aim to three right of it, over the full height,
        // so there is no way around.
        Server.Pathfinder.SetRectBlocked(wall.x - 2, 0, 6, Server.Pathfinder.Height, true);

        UseSpecial(user, target);
        // Proves that the user really was inside the wall; without this wait the last checks would
        // also pass for a jump that stopped short.
        RunUntil(() => Server.Pathfinder.IsBlocked(LevelGo.ToPathFinderTile(user.Position)));
        RunUntil(() => !user.IsSpecialAbilityRunning());
        Run(0.5f);

        Assert.False(Server.Pathfinder.IsBlocked(LevelGo.ToPathFinderTile(user.Position)));
        // The user comes from the smaller x, so it has to be put back on the side it came from and
        // not carried through the wall.
        Assert.True(user.Position.x < aim.x, "It left on the far side");
    }

    /// <summary>The cells just beyond the right and the upper edge are a frame that nobody can stand in.</summary>
    [Theory]
    [InlineData(-1, 0)]
    [InlineData(1, 0)]
    [InlineData(0, -1)]
    [InlineData(0, 1)]
    public void WhoeverIsThrownOffTheMapComesBack(int x, int y)
    {
        var (user, _) = StartUsing("JumpAttack", use: false);
        var grid = Server.Pathfinder;
        Run(0.1f);
        // Gives a tile four cells outside one edge and halfway along it. For (1, 0) that is x =
        // Width + 4 and y = Height / 2; for (-1, 0) it is x = -4 at the same height.
        user.Position = LevelGo.FromPathFinderTile(new Vec2((1 + x) * grid.Width / 2f + 4 * x, (1 + y) * grid.Height / 2f + 4 * y));
        RunUntil(() => grid.IsValidCoordinate(LevelGo.ToPathFinderTile(user.Position)));
    }

    [Fact]
    public void AChargeDoesNotChangeTheSharedPath()
    {
        var (user, _) = StartUsing("Charge");
        RunUntil(() => !user.IsSpecialAbilityRunning());

        // The path belongs to the definition that every use reads, so speeds changed in place
        // would carry over to the next charge. Bend builds a new path at each call and serves as
        // the untouched measure.
        Assert.Equal(
            Bend().PathPoints.Select(point => point.Speed),
            Fighter.SpecialAbility!.Charge!.Path!.PathPoints.Select(point => point.Speed)
        );
    }

    [Fact]
    public void AMirroredClientSeesAChargeBendToTheSameSide()
    {
        var (user, _) = StartUsing("Charge");
        var line = user.Position.y;

        Run(0.6f);

        // The side is +1 or -1, whichever way the server's user bent. Multiplying by it makes a
        // deviation to the same side positive: with the server at -60, a twin at -60 gives 60 and
        // passes, one at +60 gives -60 and fails.
        var side = MathF.Sign(user.Position.y - line);
        Assert.All(Twins(user), twin => Assert.InRange((ServerSidePosition(twin).y - line) * side, 20, 200));
    }

    [Fact]
    public void WhoeverStandsInTheWayIsRammedEachTime()
    {
        var (user, target) = StartUsing("MoveAttack", use: false);
        // Stands halfway between the user at 0 and the target at 300, so the move has to pass
        // through it.
        var bystander = Place(Dummy, Foes, 150, 0);
        var (start, way) = (user.Position, bystander.Position);
        // Both are put back before each round, and the losses add up to 1 and then 2 hits. A
        // record of rammed characters kept from the first move would leave the second round at 1.
        foreach (var hits in new[] { 1, 2 })
        {
            (user.Position, bystander.Position) = (start, way);
            UseSpecial(user, target);
            RunUntil(() => !user.IsSpecialAbilityRunning());
            Run(0.6f);
            Assert.Equal(hits * HitDamage, Lost(bystander));
        }
    }

    [Fact]
    public void AHookBringsItsTargetToTheUser()
    {
        var (user, target) = StartUsing("LineAttackAct");
        RunUntil(() => !user.IsSpecialAbilityRunning());

        // The upper bound means touching, with 30 units to spare; the lower one rules out both
        // standing on the same spot.
        Assert.InRange(Vec2.Distance(user.Position, target.Position), 1, user.CollisionObject.Radius + target.CollisionObject.Radius + 30);
    }

    [Fact]
    public void ATransformationEndsByItself()
    {
        // Shortened from the 60 s of the table, so that the return to the default variation comes
        // within the test.
        var (user, _) = StartUsing("Transform", ability => ability.Transform!.TimeInState = 3);

        RunUntil(() => Twins(user).Append(user).All(side => side.GetCurVariation()!.Id == "beast"));
        RunUntil(() => Twins(user).Append(user).All(side => side.GetCurVariation()!.IsDefault()));
    }

    [Theory]
    [InlineData("Close Combat")]
    [InlineData("Incantation")]
    [InlineData("Charge")]
    [InlineData("ChargeChain")]
    [InlineData("Beam")]
    [InlineData("TargetedBeam")]
    [InlineData("JumpAttack")]
    [InlineData("MoveAttack")]
    [InlineData("Teleport")]
    public void AUserKilledByItsFirstHitDiesOnceAndHitsNobodyElse(string kind)
    {
        var (user, target) = StartUsing(
            kind,
            ability =>
            {
                // The conditional assignments change only the part that this kind has and skip the
                // others. The wider areas take in both targets, which stand 80 units apart, so
                // that a second victim would be possible.
                ability.CloseCombat?.CatchArea = Circle(150);
                ability.JumpAttack?.CatchArea = Circle(200);
                ability.TeleportAttack?.CatchArea = Circle(200);
            },
            use: false
        );
        CharacterGo[] targets = [target, Place(Dummy, Foes, 380, 0)];
        // Leaves so little health that the first hit kills, whichever target it strikes.
        Array.ForEach(targets, each => each.SetHitpointsFraction(0.001f, "Test"));
        var deaths = new List<CharacterGo>();
        Server.GameplayEvents.AddOnCharacterDied(
            (died, _, _) =>
            {
                // The user is killed from inside the report of its victim's death, while its act
                // is still dealing damage. That death is reported here as well and calls
                // DieOnServer on the dead user once more, which must not count again.
                deaths.Add(died);
                user.DieOnServer(died, died.Team, "Test", true);
            }
        );

        UseSpecial(user, target);
        RunUntil(() => deaths.Contains(user));
        // The ability that was under way must not put another act in place of the death act.
        Assert.Equal(ActSlotId.DeathAct, user.CurrentActSlotId);
        Run(1);

        // One victim and the user. A hit on the other target or a second death of the user would
        // make it three.
        Assert.Equal(2, deaths.Count);
        AssertSettled(targets);
    }

    // Not through combat, which spares a character that an act has made untargetable.
    private static void Stun(CharacterGo character) =>
        character.SideEffectComponent.TriggerSideEffect(
            SyncedObjectId.Invalid,
            1,
            null,
            TeamId.None,
            new PowerDef { SideEffectId = SideEffectId.Stunned, SideEffectTimer = 0.3f },
            false
        );

    private static TargetProcessingDef InFront() => new() { Default = TargetProcessingDef.TargetUsage.PlaceMeInFrontOf };

    private static PathDef Bend() =>
        new()
        {
            PathPoints =
            [
                new()
                {
                    Coordinate = [0, 1],
                    CanScale = [true, true],
                    SegmentType = PathPointDef.SegmentTypes.Curve,
                    AmplitudeMultiplier = 0.35f,
                    Speed = 7,
                },
            ],
        };

    /// <summary>
    /// Sets up a duel with the named ability and returns the server's two characters. Half a second
    /// passes after placing them, so that both have settled before the ability starts. With use set
    /// to false the caller can still change the scene and then calls UseSpecial itself.
    /// </summary>
    private (CharacterServerGo User, CharacterServerGo Target) StartUsing(string kind, Action<AbilityDef>? change = null, bool use = true)
    {
        var ability = s_abilities[kind]();
        // Every moment that can trigger something gets a component with effect, sound and offset,
        // so each kind also runs through that code at whatever moments it reaches.
        ability.Triggers =
        [
            .. Enum.GetValues<TriggerType>()
                .Select(moment => new TriggeredActComponentDef
                {
                    TriggerOn = moment,
                    Vfx = new(),
                    Sfx = new(),
                    YOffset = new(),
                }),
        ];
        // Comes after the triggers and before the definition is handed to Fighter, so the callback
        // can override anything set so far.
        change?.Invoke(ability);
        Fighter.SpecialAbility = ability;
        if (ability.Transform is not null)
            Fighter.CharacterVariations = [Variation("default"), Variation("beast")];
        // Cast Magic carries no damage of its own; its hit comes from this spell.
        Spell.Instant = new InstantMagicDef { Power = Hit(), CatchArea = Circle(150) };
        Begin();
        var user = Place(Fighter, Friends, 0, 0);
        // Suicide goes off where its user stands, so its target is placed nearer, at 150 instead
        // of 300.
        var target = Place(Dummy, Foes, kind == "Suicide" ? 150 : 300, 0);
        Run(0.5f);
        if (use)
            UseSpecial(user, target);
        return (user, target);

        static CharacterVariationsDef Variation(string id) =>
            new()
            {
                Id = id,
                Health = FullHealth,
                WalkSpeed = 0,
                TransformIn = "Attack",
                TransformOut = "Attack",
            };
    }
}
