/// <summary>Accepts what a player's spell may be aimed at.</summary>
public sealed class ResolveSpellAimAssistSingleFilter : TargetingFilter
{
    /// <summary>
    /// All three must be set through SetData before Accept is called.
    /// </summary>
    private SpellDef? _spell;
    private AimAssistDef? _aimAssist;
    private PlayerGo? _player;

    public ResolveSpellAimAssistSingleFilter SetData(SpellDef spell, AimAssistDef aimAssist, PlayerGo player)
    {
        _spell = spell;
        _aimAssist = aimAssist;
        _player = player;
        return this;
    }

    /// <summary>
    /// The first argument is ignored: the aiming side is the player given to SetData, so callers
    /// may pass null for it.
    /// </summary>
    public override bool Accept(CharacterGo? a, CharacterGo b) =>
        Targeting.DoesTargetFulfilSpellBinaryAimAssist(b, _spell!, _aimAssist!, _player!);

    public override void Clear()
    {
        _spell = null;
        _aimAssist = null;
        _player = null;
    }
}
