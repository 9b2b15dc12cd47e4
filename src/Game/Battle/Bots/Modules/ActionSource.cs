/*
 * Wraps a hero or a spell, not both, because the constructor is private and each factory method
 * sets just one of them. The other members tell the two kinds apart by which one is null. Each
 * source owns a gate that starts at 1, and reports it as a submodule so that walks over the nested
 * modules reach it.
 */
using CharacterAssets;

namespace Bots;

/// <summary>One thing that a bot can use: a hero's special ability or a type of spell.</summary>
public sealed class ActionSource : ActionPickerModuleBase
{
    private readonly string _debugName;

    private ActionSource(string id, string debugName)
        : base(id)
    {
        _debugName = debugName;
        ActionGate = new ActionGate($"{id}_gate", ActionGate.WeakPositive);
    }

    public CharacterGo? Hero { get; private init; }
    public NewSpellAsset? Spell { get; private init; }
    public ActionGate ActionGate { get; }
    public int GateValue => ActionGate.Value;
    public BotAction.ActionType ActionType => Hero is null ? BotAction.ActionType.CastSpell : BotAction.ActionType.HeroSpecialAbility;

    public static ActionSource CreateHero(string id, CharacterGo hero) => new(id, hero.TypeId.ToString()) { Hero = hero };

    public static ActionSource CreateSpell(string id, NewSpellAsset spell) => new(id, spell.Def.Id.ToString()) { Spell = spell };

    /// <summary>
    /// A hero may be gone while its source lives on, so Exists has to come before the calls on it.
    /// </summary>
    public bool IsReadyToUse(PlayerGo player) =>
        Spell is not null
            ? player.CanCastSpell(Spell.Def)
            : Exists(Hero) && Hero.IsActiveAndNotDead() && !Hero.IsSpecialAbilityRunning() && Hero.CanTriggerSpecialAbilityNow();

    public override IEnumerable<ActionPickerModuleBase> GetSubModules() => [ActionGate];

    public override string ToString() => _debugName;
}
