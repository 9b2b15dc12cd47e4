/*
 * Checks two ways in which a character's look is changed: a lift that moves body and shadow, and
 * experiments that swap effects. Make registers a definition and builds a Shown, a character with
 * just enough behind it to have a renderer. The tests then drive YOffsetComponent or
 * VisualTweaksComponent on it directly, without a battle.
 */
using Network;
using Proto;
using Experiments = Proto.Vantor.AppConfiguration.Types.Client.Types.Experiments;
using Tweaks = Proto.Vantor.AppConfiguration.Types.Client.Types.Experiments.Types.CharacterVisualTweak;

public sealed class TweakTests : GameTest
{
    /// <summary>
    /// An endpoint with no objects. Lookups find nothing, while building a command or adding a
    /// synced object throws and so fails a test that gets that far.
    /// </summary>
    private sealed class Client : INetEndpoint
    {
        public bool IsServer => false;
        public ILevelScene? Scene => null;
        public int MirrorHeight => 0;

        public T? GetSyncedObjectWithId<T>(SyncedObjectId id)
            where T : class => null;

        public T? GetFirstSyncedObjectOfType<T>()
            where T : class => null;

        public IEnumerable<T> GetSyncedObjectOfTypeIterator<T>()
            where T : class => [];

        public CommandBuilder BuildCommand(NetworkBehaviour target, int cmdId, bool timeNetworkDelay) => throw new NotSupportedException();

        public void AddSyncedObject(NetworkBehaviour? parent, NetworkBehaviour go) => throw new NotSupportedException();
    }

    /// <summary>
    /// A character that sends and reads nothing and does not move by itself.
    /// </summary>
    private sealed class Shown : CharacterGo
    {
        /// <summary>
        /// The renderer is made last, because it receives this character and should find its
        /// network info, type and definition set.
        /// </summary>
        public void Become(CharacterTypeId type, CharacterDef def, SpriteDrawer body, SpriteDrawer shadow)
        {
            SetNetworkInfo(new Client(), ClientId.Nobody, default, false);
            _typeId = type;
            _def = def;
            Visuals.Renderer = new CharacterRenderer(this, type, "", Transform, 1, body, shadow, true, null);
        }

        public override void PackSpawn(TypedBinaryWriter w) { }

        public override void UnpackSpawn(TypedBinaryReader r) { }

        public override void PackUpdate(TypedBinaryWriter w) { }

        public override void UnpackUpdate(TypedBinaryReader r) { }

        protected override void TickPosition() { }
    }

    /// <summary>
    /// The change is made before the character gets the definition, so the renderer is built from
    /// the changed values.
    /// </summary>
    private (Shown Character, SpriteDrawer Body, SpriteDrawer Shadow) Make(Action<CharacterDef>? change = null)
    {
        var def = TestCatalogue.Register(CharacterTypeId.Goblin, 8, ("Stand", 1));
        change?.Invoke(def);
        var character = New("goblin").Add<Shown>();
        var (body, shadow) = (New("body").Add<SpriteDrawer>(), New("shadow").Add<SpriteDrawer>());
        character.Become(CharacterTypeId.Goblin, def, body, shadow);
        return (character, body, shadow);
    }

    [Fact]
    public void AJumpLiftsTheCharacterAndEndsAtRest()
    {
        var (character, body, shadow) = Make(def => def.ShadowOffsetY = -3);
        var lift = new YOffsetComponent(character, new MiniCutAct(character));
        var shape = new YOffsetShapeDef { Time = 0.32f, MaxYOffset = 50 };
        lift.Run(new TriggeredActComponentDef { YOffset = new YOffsetComponentDef { Shape = shape } });
        // Eleven ticks bring the lift to its peak, the middle of the 0.32 s.
        for (var i = 0; i <= 10; i++)
            lift.Tick();
        Assert.Equal(50, body.Transform.LocalPosition.y, 2);
        // The shadow starts at its own offset of -3 and goes down by 70 while the body rises by
        // 50.
        Assert.Equal(-3 - 70, shadow.Transform.LocalPosition.y, 2);
        // Twenty more ticks run past the end of the shape. Both parts must then be exactly at
        // rest, without a remainder.
        for (var i = 0; i < 20; i++)
            lift.Tick();
        Assert.Equal((0, -3), (body.Transform.LocalPosition.y, shadow.Transform.LocalPosition.y));
    }

    [Fact]
    public void ExperimentsPutOtherEffectsInTheirPlace()
    {
        var experiments = new Experiments();
        // The goblin has "snow" and an id that its definition does not know, which must be passed
        // over. "fire" is known to the goblin but granted to another character, so "Ashes" must
        // not appear.
        experiments.CharacterVisualTweaks.Add(new Tweaks { CharacterTypeId = "goblin", TweakIds = { "snow", "unknown" } });
        experiments.CharacterVisualTweaks.Add(new Tweaks { CharacterTypeId = "nobody", TweakIds = { "fire" } });
        // The configuration is in place before the component is made, so it does not matter when
        // the component reads it.
        TestRoot.Make().Player.AppConfiguration = new() { Client = new() { Experiments = experiments } };
        static VisualTweaksDef Tweak(string id, string path) =>
            new() { tweakId = id, entries = [new VisualTweakEntryDef { vfxUsageReference = "death", vfxRef = new VfxRefDef(path) }] };
        var (character, _, _) = Make(def => def.VisualTweaks = [Tweak("fire", "Ashes"), Tweak("snow", "Flakes")]);

        var tweaks = new VisualTweaksComponent(character);
        Assert.Equal("Flakes", tweaks.TweakVfx(new VfxRefDef("Smoke") { UsageReference = "death" }).Path);
        // Without a usage reference nothing matches the entry for "death", and the effect keeps
        // its path.
        Assert.Equal("Smoke", tweaks.TweakVfx(new VfxRefDef("Smoke")).Path);
        var setup = new VfxSetupDef { Vfx = new VfxRefDef("Smoke") { UsageReference = "death" } };
        // A setup comes back as the same object; the path inside it is not checked here.
        Assert.Same(setup, tweaks.TweakVfx(setup));
    }
}
