/*
 * Sends player commands to the server and checks which ones it obeys and what they change. Begin
 * starts a battle with known spells, full mana and full charge, and records casts in _casts.
 * Commands then arrive either straight through Battle.Call, with bytes from WriteCast or
 * WriteSpecial, or from a client that builds and sends its own. Tests of refused commands compare
 * State before and after. Definitions, such as those reached through _special, are altered before
 * Begin starts the battle.
 */
using Network;
using Proto;

public sealed class PlayerCommandTests : SkirmishTest
{
    /// <summary>
    /// Five distinct spells with the zero id left out: three fill the hand and two wait their turn.
    /// </summary>
    private static readonly SpellTypeId[] s_spells = [.. Enum.GetValues<SpellTypeId>().Where(id => id != 0).Take(5)];

    /// <summary>
    /// The live definition that the hero uses; tests change it to set up ranges and areas of their
    /// own.
    /// </summary>
    private readonly AbilityDef _special;
    /// <summary>
    /// Filled by the handler that Begin adds, so it holds the aim of casts the server carried out,
    /// not of commands it merely received.
    /// </summary>
    private readonly List<AimResult> _casts = [];

    public PlayerCommandTests()
    {
        // All five share a cost of 3 and a damage of 10, so the expected numbers do not depend on
        // which one is in hand.
        foreach (var id in s_spells)
            DefineSpell(
                id,
                """ "ManaCost": 3, "KeepTargets": true, "OnlyOnHeroPathfinder": true, "Instant": { "Power": { "DirectDamage": 10 }, "CatchArea": { "CircleRadius": 100 } } """
            );
        // The hero has no regular attack, so damage to a foe comes from the command under test,
        // and using the power adds no charge that would blur the reading afterwards.
        _special = Define(
            TestCharacters.Hero,
            """
            "Health": 1000, "RegularAttack": null, "TargetableSpecialAbilityType": "Position",
            "SpecialAbility": {
              "Id": "Special", "Pose": "Special", "PowerTime": 0.1, "AddsCharge": false,
              "AimAssist": [{ "Selection": "BestSingleTarget" }], "AimFilters": { "AutoAimRange": 400, "ManualAimRange": 400 },
              "Incantation": { "Powers": [{ "DirectDamage": 10 }], "CatchArea": { "CircleRadius": 100 } }
            }
            """
        ).SpecialAbility!;
    }

    private PlayerGo Player => Battle.Player;

    /// <summary>
    /// 3.9 mana pays the cost of 3, and 2.99 does not. The hand has slots 0 to 2, so 3 and -1 are
    /// refused. y 2600 lies beyond the wall, and NaN or infinity is no place at all, but the finite
    /// -1e30 is accepted and brought back to the map's edge at y 0.
    /// </summary>
    [Theory]
    [InlineData(3.9f, 0, 0, true)]
    [InlineData(2.99f, 0, 0, false)]
    [InlineData(9, 3, 0, false)]
    [InlineData(9, -1, 0, false)]
    [InlineData(9, 0, 2600, false)]
    [InlineData(9, 0, float.NaN, false)]
    [InlineData(9, 0, float.NegativeInfinity, false)]
    [InlineData(9, 0, -1e30f, true)]
    public void ACastNeedsManaASlotAndAPlaceThatHeroesCanReach(float mana, int slot, float y, bool accepted)
    {
        Begin();
        Player.ManaCharge = mana;
        // Read before the cast, because an accepted one moves the next spell into the slot.
        var (held, next) = (Hand(Player)[0], Player.GetNextSpell()!.Def.Id);

        Battle.Call(Player, PlayerGo.CmdCastSpell, w => WriteCast(w, held, slot, new Vec2(600, y)));

        // Acceptance takes exactly 3 mana and refills the slot; refusal must leave both as they
        // were.
        Assert.Equal(accepted ? (mana - 3, next) : (mana, held), (Player.ManaCharge, Hand(Player)[0]));
        Assert.Equal(accepted ? [new Vec2(600, 0)] : [], _casts.Select(aim => aim.Position));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AClientsCastCyclesTheHandOnBothSides(bool mirrored)
    {
        Begin();
        var foe = Foe(0, 0);
        var local = Battle.AddClient(mirrored).LocalPlayer!;
        var dealt = Hand(Player);

        // With slots a b c and d e waiting, casting slot 1 gives a d c, then a e c, then a b c
        // again, as each cast spell joins the end of the queue. Three casts therefore restore the
        // dealt hand.
        for (var cast = 0; cast < 3; cast++)
        {
            // Exactly the price of one spell, so the client's mana must read 0 after the last
            // cast.
            Player.ManaCharge = 3;
            local.GetSpellUseCmd(
                local.GetAssignedSpell(1)!,
                1,
                foe.Position,
                local.FindSyncedObjectWithId<CharacterGo>(foe.SyncedObjectId),
                0,
                true,
                out var command
            );
            command.Send();
            Battle.Run(1.5f);
            // Compared after each cast, since both hands are back at the start in the end and
            // would hide a mismatch on the way.
            Assert.Equal(Hand(Player), Hand(local));
        }

        Assert.Equal(dealt, Hand(Player));
        // Three hits of 10 make 30.
        Assert.Equal((30, 0), (foe.HealthMissing, local.ManaCharge));
    }

    [Fact]
    public void ASummonHasTheLevelOfItsCardAndOfItsBoost()
    {
        // The last id is redefined as a summon and joined by four of the shared spells, which
        // makes five again.
        var spell = Enum.GetValues<SpellTypeId>()[^1];
        DefineSpell(spell, """ "ManaCost": 3, "Summon": { "CharacterId": "Golem", "CharacterCount": 1 } """);
        Start(
            new()
            {
                Spells = [spell, .. s_spells[..4]],
                EditStartArgs = args =>
                {
                    var inventory = args.Players[0].Inventory;
                    inventory.FindSpell(spell)!.Level = 5;
                    // A boost of 3 levels on a card of level 5, with an expiry that cannot pass
                    // during the test.
                    inventory.UnlockSpellBoosts.Add(
                        new Proto.Player.Inventory.Types.UnlockSpellBoost
                        {
                            SpellId = spell,
                            LevelsBoosted = 3,
                            ExpireAt = long.MaxValue,
                        }
                    );
                },
            }
        );
        // This test does not go through Begin, so it fills the mana itself to pay 3 for each cast
        // that follows.
        Player.ManaCharge = PlayerGo.MANA_CHARGE_MAX;
        // Casts slot 0 away until the summon has moved into it.
        while (Hand(Player)[0] != spell)
            Battle.Call(Player, PlayerGo.CmdCastSpell, w => WriteCast(w, Hand(Player)[0], 0, Middle));

        Battle.Call(Player, PlayerGo.CmdCastSpell, w => WriteCast(w, spell, 0, Middle));
        Battle.Run(2);

        // 5 from the card and 3 from the boost give level 8; Single also demands that exactly one
        // was summoned.
        Assert.Equal(5 + 3, Battle.Server.Registry.AllCharacters.Single(static c => c.TypeId == TestCharacters.Dummy).Level);
    }

    [Fact]
    public void ACastCannotNameAFriendAsItsTarget()
    {
        Begin();
        // The spell itself is valid, so it is cast once; only the hero named as its target must
        // come away unhurt.
        Battle.Call(Player, PlayerGo.CmdCastSpell, w => WriteCast(w, Hand(Player)[0], 0, Middle, Battle.Hero.SyncedObjectId));
        Battle.Run(1.5f);
        Assert.Equal((1, 0), (_casts.Count, Battle.Hero.HealthMissing));
    }

    [Fact]
    public void NothingIsCastBeforeTheStart()
    {
        // No client joins, so the battle is still waiting when the command arrives.
        Begin(new BattleSetup { WaitForClients = true });
        Battle.Call(Player, PlayerGo.CmdCastSpell, w => WriteCast(w, Hand(Player)[0], 0, Middle));
        Assert.Empty(_casts);
    }

    /// <summary>
    /// Foes stand 300, 900 and 1500 ahead. A sent radius of 5000 would cover all three, yet only
    /// the first is hit, so the area comes from the definition. An aim at 1500 exceeds the manual
    /// range of 400 and hurts nobody, not even the foe standing there.
    /// </summary>
    [Theory]
    [InlineData(300, 100, new[] { 10f, 0, 0 })]
    [InlineData(300, 5000, new[] { 10f, 0, 0 })]
    [InlineData(1500, 100, new[] { 0f, 0, 0 })]
    public void ASpecialAbilityKeepsItsOwnRangeAndArea(float distance, float sentRadius, float[] lost)
    {
        // Shorter than the 300 at which the first foe is hit, so this override must not limit the
        // aimed power.
        _special.AttackRangeOverride = 100;
        Begin();
        var hero = Battle.Hero;
        CharacterGo[] foes =
        [
            .. new[] { 300, 900, 1500 }.Select(y =>
                Battle.Spawn(TestCharacters.Dummy, hero.Position.x, hero.Position.y + y, LevelData.AiMode.Coma)
            ),
        ];
        var aim = AimResult.Create(
            hero.Position + Vec2.Up * distance,
            Vec2.Up * 9,
            new CatchArea { AreaShape = CatchArea.Shape.Circle, CircleRadius = sentRadius }
        );

        Battle.Call(Player, PlayerGo.CmdSpecialAbility, w => WriteSpecial(w, hero, aim));
        Battle.Run(1);

        Assert.Equal(lost, foes.Select(foe => foe.HealthMissing));
        // The charge is spent even when the aim was out of range and nobody was hit.
        Assert.Equal(0, hero.ChargeNormalised);
    }

    /// <summary>
    /// The foe stands at 380, outside the aiming cone of 300 but inside the power's own cone of
    /// 400. A sent length of 300 is the full aim and lets the power reach its 400; a sent length of
    /// 200 is a shorter aim and leaves the foe untouched.
    /// </summary>
    [Theory]
    [InlineData(300, 10)]
    [InlineData(200, 0)]
    public void APowerAimedAtFullLengthReachesWhoSteppedBackMeanwhile(float sentLength, float lost)
    {
        var aimed = new CatchAreaDef
        {
            ConeAngle = 60,
            ConeMinWidth = 80,
            ConeLength = 300,
        };
        _special.AimFilters!.AimUsage = AimFilterDef.AimUsageModifier.AsAimDirection;
        _special.CatchAreaOverrideForAiming = aimed;
        _special.Incantation!.CatchArea = new CatchAreaDef
        {
            ConeAngle = 60,
            ConeMinWidth = 80,
            ConeLength = 400,
        };
        Begin();
        var hero = Battle.Hero;
        var foe = Battle.Spawn(TestCharacters.Dummy, hero.Position.x, hero.Position.y + 380, LevelData.AiMode.Coma);

        // Copies the aiming cone and changes only its length, as a client would send it.
        var aim = AimResult.Create(hero.Position, Vec2.Up, aimed.Convert() with { ConeLength = sentLength });
        Battle.Call(Player, PlayerGo.CmdSpecialAbility, w => WriteSpecial(w, hero, aim));
        Battle.Run(1);

        Assert.Equal(lost, foe.HealthMissing);
    }

    /// <summary>
    /// A charge of 0 means that the power was used, 1 that the tap was ignored. Only a target that
    /// is inactive on the server leaves the charge alone.
    /// </summary>
    [Theory]
    [InlineData("dead", 0)]
    [InlineData("gone", 0)]
    [InlineData("far", 0)]
    [InlineData("waiting", 1)]
    public void ATapCountsIfItsTargetDiesOrLeavesOnTheWay(string target, float chargeLeft)
    {
        Begin();
        var (hero, foe) = (
            Battle.Hero,
            Battle.Spawn(TestCharacters.Dummy, Battle.Hero.Position.x, Battle.Hero.Position.y + 200, LevelData.AiMode.Coma)
        );
        var client = Battle.AddClient();
        // Built while the client still sees a living foe in reach, and sent only after the
        // server's side has changed, which imitates a command in transit.
        Assert.True(
            client.LocalPlayer!.GetPortraitClickCmd(client.Find(hero)!, AimResult.Create(client.Find(foe)!, CatchArea.None), out var tap)
        );
        // "far" moves the target out of range and puts another foe within it.
        if (target == "far")
        {
            foe.Position += Vec2.Up * 1500;
            Battle.Spawn(TestCharacters.Dummy, hero.Position.x, hero.Position.y + 300, LevelData.AiMode.Coma);
        }
        else if (target == "waiting")
            foe.Object.SetActive(false);
        else
            foe.DieOnServer(null, CombatMaths.TeamId.None, "Test", false);
        // "gone" goes through the same death as "dead" and then has its object destroyed as well,
        // so its id no longer leads to a character.
        if (target == "gone")
            Battle.Server.DestroyCharacter(foe);

        tap.Send();
        Battle.Run(1);

        Assert.Equal(chargeLeft, hero.ChargeNormalised);
    }

    [Fact]
    public void APowerIsNotOfferedWhileItsHeroIsDraggedAbout()
    {
        Begin();
        var hero = Battle.Hero;
        var shown = Battle.AddClient().Find(hero)!;
        Assert.True(shown.CanTriggerSpecialAbilityNow());

        hero.Pulls.TriggerTopPriorityPull(hero.Position + Vec2.Up * 200, 1, true, "", PullComponent.DefaultCollisionParams, false);
        Battle.Run(0.5f);
        // Half a second in, the pull is still going on, and both server and client must withhold
        // the power; 1.5 seconds later both offer it again.
        Assert.Equal((false, false), (hero.CanTriggerSpecialAbilityNow(), shown.CanTriggerSpecialAbilityNow()));
        Battle.Run(1.5f);
        Assert.Equal((true, true), (hero.CanTriggerSpecialAbilityNow(), shown.CanTriggerSpecialAbilityNow()));
    }

    [Fact]
    public void AClientCannotCommandAnotherPlayer()
    {
        Begin();
        // The first client plays Player, so the next one sees that object as somebody else's.
        Battle.AddClient();
        var victim = Battle.AddClient().Find(Player)!;
        var before = State();

        // Tries ids 0 to 30 with a payload that would be a valid cast from the owner, so a refusal
        // cannot be put down to bad data.
        for (var cmd = 0; cmd <= 30; cmd++)
        {
            var command = victim.BuildCommand(cmd);
            WriteCast(command, Hand(Player)[0], 0, Middle);
            command.Send();
        }
        Battle.Run(0.5f);

        Assert.Equal(before, State());
    }

    [Fact]
    public void MalformedCommandsChangeNothingAndAnHonestOneStillWorks()
    {
        Begin();
        var watcher = Battle.AddClient();
        var (hero, spell, nowhere) = (Battle.Hero, Hand(Player)[0], new Vec2(float.NaN, float.PositiveInfinity));
        // Ranges from no data, huge numbers and a cast cut short, through a spell that is not in
        // the named slot, an unknown id and positions that are not numbers, to friendly targets,
        // the level's id where a hero's belongs, and empty or self-directed aims.
        Action<TypedBinaryWriter>[] payloads =
        [
            _ => { },
            w => w.WriteInt(int.MaxValue),
            w => w.WriteUInt(uint.MaxValue),
            w => w.WriteInt((int)spell).WriteInt(0).WriteInt(0),
            w => WriteCast(w, Hand(Player)[1], 0, Middle),
            w => WriteCast(w, (SpellTypeId)9999, 0, Middle),
            w => WriteCast(w, spell, 0, nowhere),
            w => WriteCast(w, spell, 0, Middle, hero.SyncedObjectId, hero.SyncedObjectId),
            w => w.WriteSyncedObjectId(Battle.Level.SyncedObjectId),
            w => WriteSpecial(w, hero, AimResult.NoneResults),
            w => WriteSpecial(w, hero, AimResult.Create(nowhere, Vec2.Up, CatchArea.None)),
            w => WriteSpecial(w, hero, AimResult.Create(Middle, nowhere, CatchArea.None)),
            w => WriteSpecial(w, hero, AimResult.Create(hero, CatchArea.None)),
        ];
        var before = State();

        // Covers ids -1 to 30. Conceding is left out, because accepting it would rightly change
        // the state.
        foreach (var cmd in Enumerable.Range(-1, 32).Except([PlayerGo.CmdConcedeDefeat]))
        {
            foreach (var payload in payloads)
            {
                // Reading may fail with one of these three exceptions; any other means that bad
                // data got past the decoding.
                if (Record.Exception(() => Battle.Call(Player, cmd, payload)) is { } error)
                    Assert.True(
                        error is NetworkStreamException or TypedBinaryReader.WrongTypeException or EndOfStreamException,
                        $"Command {cmd}: {error}"
                    );
            }
        }
        // Takes the errors logged by the refused commands, which are expected here.
        ClaimErrors();
        Battle.Run(0.5f);

        Assert.Equal(before, State());
        // Sent by a client of its own after the bad commands. The single recorded cast shows both
        // that the player can still act and that none of the earlier payloads was cast.
        watcher.LocalPlayer!.GetSpellUseCmd(watcher.LocalPlayer.GetAssignedSpell(0)!, 0, Middle, null, 0, false, out var honest);
        honest.Send();
        Battle.Run(0.5f);
        Assert.Single(_casts);
    }

    [Fact]
    public void AFloodOfCommandsDrownsNeitherTheOpponentNorTheLog()
    {
        Begin();
        Assert.True(Battle.Server.Endpoint.TryGetSyncedObject(Player.SyncedObjectId, out var sent));
        var before = sent.QueuedCommands.SegmentCount;
        // Sends 1000 valid emotes and 1000 unknown commands, with ids 1000 to 1999, so that a log
        // limited per id would still overflow.
        for (var i = 0; i < 1000; i++)
        {
            Battle.Call(Player, PlayerGo.CmdShowEmoteIcon, static w => w.WriteInt((int)Enum.GetValues<EmoteId>()[^1]));
            Battle.Call(Player, 1000 + i, static _ => { });
        }
        // At least one emote must be queued for the clients and at most ten, however many were
        // sent; all the unknown ids together may log one error.
        Assert.InRange(sent.QueuedCommands.SegmentCount - before, 1, 10);
        Assert.Single(ClaimErrors());
    }

    /// <summary>
    /// Spell ids in slot order. A slot without a spell would throw here.
    /// </summary>
    private static SpellTypeId[] Hand(PlayerGo player) => [.. player.GetAssignedSpells().Select(spell => spell!.Def.Id)];

    /// <summary>
    /// The order and types of the writes must match what the server reads: spell, an int, slot,
    /// position, then the target count ahead of the ids.
    /// </summary>
    private static void WriteCast(TypedBinaryWriter w, SpellTypeId spell, int slot, Vec2 position, params SyncedObjectId[] targets)
    {
        w.WriteInt((int)spell).WriteInt(0).WriteInt(slot).WriteVector2(position);
        w.WriteInt(targets.Length);
        foreach (var target in targets)
            w.WriteSyncedObjectId(target);
    }

    private static void WriteSpecial(TypedBinaryWriter w, CharacterGo hero, AimResult aim)
    {
        w.WriteSyncedObjectId(hero.SyncedObjectId);
        AimResult.Serialize(aim, w);
    }

    /// <summary>Starts with full mana and charge, neither of which grows. A wall cuts off the top of the map.</summary>
    private void Begin(BattleSetup? setup = null)
    {
        // Start comes first, since Player and Battle.Hero belong to the battle it makes. The wall
        // spans y 2400 to 2500 across the full width of 1200. Spells and EditMap from the given
        // setup are replaced; its other settings are kept.
        Start((setup ?? new()) with { Spells = s_spells, EditMap = map => AddWall(map, new Rect(0, 2400, 1200, 100)) });
        Player.ManaCharge = PlayerGo.MANA_CHARGE_MAX;
        // Without growth, the mana left after a command shows exactly what it cost.
        Player.SetManaChargeModifier(0);
        Battle.Hero.SetChargeNormalised(1);
        Battle.Server.GameplayEvents.AddOnSpellCast((_, _, _, _, aim) => _casts.Add(aim));
    }

    /// <summary>
    /// Joins into one string what a command could alter, so two snapshots compare with a plain
    /// Equal and a failure shows the difference. A change to anything not listed here goes
    /// unnoticed.
    /// </summary>
    private string State() =>
        $"{Battle.Phase} {Player.ManaCharge} {string.Join(' ', Hand(Player))} {Player.CurrentGameSpeedMode} {Player.Squad.CurrentState} {Battle.Hero.ChargeNormalised} {Battle.Hero.Hitpoints}";
}
