/*
 * Passes battle events from the code that causes them to the handlers that have subscribed. Each
 * event is a private multicast delegate, reached through an Add method, a Trigger method and, for
 * some, a Remove method, so other classes can't raise or clear it directly. A Trigger method calls
 * the handlers synchronously, in the order in which they were added, and returns when the last is
 * done. If a handler throws, the later ones are skipped and the exception reaches whoever
 * triggered the event.
 */
using static CombatMaths;

/// <summary>The server scene's event hub. Handlers that are added or removed during a raise take effect from the next one.</summary>
public sealed class GameplayEvents
{
    /// <summary>
    /// Health is given before and after, so a handler can tell whether this heal crossed a
    /// threshold, which the later value alone would not show. The source can be null.
    /// </summary>
    public delegate void OnHealedHandler(
        CharacterGo? source,
        CharacterGo target,
        float amount,
        float healthPctBefore,
        float healthPctAfter,
        Combat.PowerTags powerTags
    );
    public delegate void OnTakeDamageHandler(
        Combat.DamageParcel parcel,
        CharacterGo target,
        float healthPctBefore,
        float healthPctAfter,
        bool killed
    );
    public delegate void OnSideEffectStartHandler(SideEffectId id, CharacterGo? source, CharacterGo target);
    public delegate void FnCharacterSpawned(CharacterGo target);
    /// <summary>
    /// The team is passed apart from the source because the source can be null, and a handler may
    /// still need to know which side gets the kill.
    /// </summary>
    public delegate void FnCharacterDied(CharacterGo target, CharacterGo? source, TeamId sourceTeam);
    /// <summary>
    /// Carries no killer. A handler that needs one has to note it at FnCharacterDied.
    /// </summary>
    public delegate void FnCharacterDiedAndGone(CharacterGo target);
    public delegate void FnCharacterRevived(CharacterGo target);
    /// <summary>
    /// Names the player by id, not by object, so a handler has to look the player up and cope with
    /// not finding one.
    /// </summary>
    public delegate void FnSpellCast(
        Proto.SpellTypeId spellId,
        int spellLevel,
        int aspectLevel,
        SyncedObjectId playerSid,
        AimResult aimResult
    );

    /// <summary>
    /// An event without handlers is null, which is why each Trigger method raises it with a null
    /// check.
    /// </summary>
    private event OnHealedHandler? OnHealed;
    private event OnTakeDamageHandler? OnTakeDamage;
    private event OnSideEffectStartHandler? OnSideEffectStart;
    private event FnCharacterSpawned? CharacterSpawnedHandler;
    private event FnCharacterDied? CharacterDiedHandler;
    private event FnCharacterDiedAndGone? CharacterDiedAndGoneHandler;
    private event FnCharacterRevived? CharacterRevivedHandler;
    private event FnSpellCast? SpellCastHandler;

    /// <summary>
    /// Adding the same handler twice makes it run twice per event. Healing, damage, side effect and
    /// revival handlers have no Remove method, so they stay, and keep their target objects
    /// reachable, as long as this hub lives.
    /// </summary>
    public void AddOnHealed(OnHealedHandler handler) => OnHealed += handler;

    public void AddOnTakeDamage(OnTakeDamageHandler handler) => OnTakeDamage += handler;

    public void AddOnSideEffectStart(OnSideEffectStartHandler handler) => OnSideEffectStart += handler;

    /// <summary>
    /// A null handler is accepted and changes nothing.
    /// </summary>
    public void AddOnCharacterSpawned(FnCharacterSpawned? handler) => CharacterSpawnedHandler += handler;

    /// <summary>
    /// Matches by target object and method, and takes out one registration per call. A lambda
    /// written out anew does not match the one that was added, so keep the delegate that you passed
    /// in. Removing an unknown handler does nothing.
    /// </summary>
    public void RemoveOnCharacterSpawned(FnCharacterSpawned? handler) => CharacterSpawnedHandler -= handler;

    public void AddOnCharacterDied(FnCharacterDied handler) => CharacterDiedHandler += handler;

    public void RemoveOnCharacterDied(FnCharacterDied handler) => CharacterDiedHandler -= handler;

    public void AddOnCharacterDiedAndGone(FnCharacterDiedAndGone? handler) => CharacterDiedAndGoneHandler += handler;

    public void RemoveOnCharacterDiedAndGone(FnCharacterDiedAndGone? handler) => CharacterDiedAndGoneHandler -= handler;

    public void AddOnCharacterRevived(FnCharacterRevived handler) => CharacterRevivedHandler += handler;

    public void AddOnSpellCast(FnSpellCast handler) => SpellCastHandler += handler;

    public void RemoveOnSpellCast(FnSpellCast handler) => SpellCastHandler -= handler;

    public void TriggerOnHealed(
        CharacterGo? source,
        CharacterGo target,
        float amount,
        float healthPctBefore,
        float healthPctAfter,
        Combat.PowerTags powerTags
    ) => OnHealed?.Invoke(source, target, amount, healthPctBefore, healthPctAfter, powerTags);

    public void TriggerOnTakeDamage(
        Combat.DamageParcel parcel,
        CharacterGo target,
        float healthPctBefore,
        float healthPctAfter,
        bool killed
    ) => OnTakeDamage?.Invoke(parcel, target, healthPctBefore, healthPctAfter, killed);

    public void TriggerOnSideEffectStart(SideEffectId id, CharacterGo? source, CharacterGo target) =>
        OnSideEffectStart?.Invoke(id, source, target);

    public void TriggerOnCharacterSpawned(CharacterGo target) => CharacterSpawnedHandler?.Invoke(target);

    /// <summary>
    /// The victim comes first here, while healing and side effects take the source first. Both are
    /// characters, so the compiler won't catch swapped arguments.
    /// </summary>
    public void TriggerOnCharacterDied(CharacterGo target, CharacterGo? source, TeamId sourceTeam) =>
        CharacterDiedHandler?.Invoke(target, source, sourceTeam);

    public void TriggerOnCharacterDiedAndGone(CharacterGo target) => CharacterDiedAndGoneHandler?.Invoke(target);

    public void TriggerOnCharacterRevived(CharacterGo target) => CharacterRevivedHandler?.Invoke(target);

    /// <summary>
    /// The spell level comes before the aspect level; both are plain integers, so only their order
    /// tells them apart.
    /// </summary>
    public void TriggerOnSpellCast(
        Proto.SpellTypeId spellId,
        int spellLevel,
        int aspectLevel,
        SyncedObjectId playerSid,
        AimResult aimResult
    ) => SpellCastHandler?.Invoke(spellId, spellLevel, aspectLevel, playerSid, aimResult);
}
