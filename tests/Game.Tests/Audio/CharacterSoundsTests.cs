/*
 * Follows one small enemy through combat, injury, death and a second life, and compares all posted
 * sounds in order. SoundsComponent takes the definitions from the Goblin stub and its sounds end
 * up in Output.Posts. The handler is created first, and the Catalogue makes each requested event
 * on demand.
 */
using Network;

public sealed class CharacterSoundsTests : AudioTest
{
    /// <summary>
    /// Fills in the abstract members with nothing and opens the protected _def to the test, since
    /// only the definition matters here.
    /// </summary>
    private sealed class Goblin : CharacterGo
    {
        public CharacterDef Own
        {
            set => _def = value;
        }

        public override void PackSpawn(TypedBinaryWriter w) { }

        public override void UnpackSpawn(TypedBinaryReader r) { }

        public override void PackUpdate(TypedBinaryWriter w) { }

        public override void UnpackUpdate(TypedBinaryReader r) { }

        protected override void TickPosition() { }
    }

    [Fact]
    public void A_character_wakes_once_in_each_life_and_is_heard_when_hurt_and_killed()
    {
        AudioEventHandler.GetOrCreate();
        // Any key asked for becomes an event named after the last part of its path, so the posts
        // show which path was chosen.
        Catalogue.RegisterOnDemand = static key =>
        {
            Catalogue.Add(key, () => new AudioEvent { Name = Path.GetFileName(key) });
            return true;
        };
        var goblin = New("Goblin").Add<Goblin>();
        goblin.Own = new CharacterDef
        {
            Size = CharacterDef.CharacterSize.Small,
            AwakeSound = new SoundDef("Unused"),
            TakeDamageSound = new SoundDef("Cha/play_squeak"),
            DeathSound = new SoundDef("Unused"),
        };
        var sounds = new SoundsComponent(goblin);

        sounds.OnCharacterCombatStanceSet(true, 2);
        sounds.OnCharacterCombatStanceSet(false, 1);
        sounds.OnCharacterCombatStanceSet(true, 1);
        sounds.OnCharacterCombatStanceSet(true, 1);
        sounds.OnCharacterTakeDamage();
        sounds.OnCharacterTakeCriticalHit();
        sounds.OnCharacterDie();
        sounds.OnCharacterCombatStanceSet(true, 1);

        // Four stance calls bring a single awake sound, and only death makes a second one
        // possible. "Unused" falls back to the shared sounds, whereas the squeak is heard in
        // addition to the shared hit.
        Assert.Equal(
            [
                "play_char_enemy_shared_awake",
                "play_squeak",
                "play_char_enemy_shared_hit_sfx_small",
                "play_char_shared_critical",
                "play_char_enemy_shared_death_sfx_small",
                "play_char_enemy_shared_awake",
            ],
            Output.Posts
        );
    }
}
