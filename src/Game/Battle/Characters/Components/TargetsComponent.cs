/*
 * Decides where a character looks for targets and how strongly others are drawn to it.
 * SetupDetection sets the radius and whether the search is bound to the squad, and
 * TargetDetectionRange and TargetDetectionPosition combine that with the alert, the attack range
 * and the squad centre. The priority is held twice: on the server as requests in a gate, on a
 * client as the one value last read by UnpackPriority. CreateTargetFinder has to run before
 * CurrentTarget or HasTarget is read.
 */
using Network;
using static CharacterGo;

/// <summary>Whom a character looks for, how far, and how much others prefer it as a target.</summary>
public sealed class TargetsComponent(CharacterGo character) : CharacterComponentBase(character)
{
    private const float DefaultDetectionRange = 800;
    private const float AlertedDetectionRange = 200000;

    private TargetFinder _targetFinder = null!;
    private readonly List<GhostSquad> _cursedBySquads = [];
    private readonly PriorityGate<PriorityChanger, CharacterDef.PriorityType> _targetingPriorityGate = new();
    private CharacterDef.PriorityType _clientSidePriorityType;
    private float _targetDetectionRange = DefaultDetectionRange;
    private bool _stayInsideRadius;
    private bool _alerted;

    public TargetFinder TargetFinder => _targetFinder;

    public CharacterGo? CurrentTarget => _targetFinder.CurrentTarget;
    public bool HasTarget => _targetFinder.HasTarget();
    public bool StayInsideRadius => _stayInsideRadius;
    /// <summary>
    /// On a client SetTargetingPriority and ClearTargetingPriority do nothing, so its gate misses
    /// later changes and the received value is used instead.
    /// </summary>
    public CharacterDef.PriorityType PriorityType => _character.IsServer ? _targetingPriorityGate.HighestValue : _clientSidePriorityType;
    public bool IsLowPriorityTarget => _targetingPriorityGate.HighestValue == CharacterDef.PriorityType.Low;

    /// <summary>
    /// Never less than the attack range of the current variation: a radius of 300 with an attack
    /// range of 450 gives 450.
    /// </summary>
    public float TargetDetectionRange =>
        MathF.Max(_alerted ? AlertedDetectionRange : _targetDetectionRange, _character.Def.GetMaxAttackRange(_character.GetCurVariation()));

    /// <summary>
    /// A bound character measures from the squad centre, so its search area does not wander off
    /// with its own steps.
    /// </summary>
    public Vec2 TargetDetectionPosition =>
        !_character.IsPlayerControlled && _stayInsideRadius && _character.GetSquad() is { } squad
            ? squad.SquadCenterPosition
            : _character.Position;

    public bool IsAlerted => _alerted;
    public bool IsCursedBySquad => _cursedBySquads.Count > 0;

    /// <summary>A changer that already holds a request keeps its old value until it is cleared.</summary>
    public void SetTargetingPriority(PriorityChanger changer, CharacterDef.PriorityType priority)
    {
        if (_character.IsServer)
            _targetingPriorityGate.Open(changer, priority);
    }

    public void ClearTargetingPriority(PriorityChanger changer)
    {
        if (_character.IsServer)
            _targetingPriorityGate.Close(changer);
    }

    public void SetAlerted(string debugReason)
    {
        _character.AssertIsServer();
        // No method of this class lowers the flag again, so the long range stays.
        _alerted = true;
    }

    public void Curse(GhostSquad squad)
    {
        // A squad is listed once however often it curses, so a single RemoveCurse lifts its curse.
        if (!_cursedBySquads.Contains(squad))
            _cursedBySquads.Add(squad);
    }

    public void RemoveCurse(GhostSquad squad) => _cursedBySquads.Remove(squad);

    public void ClearCurses() => _cursedBySquads.Clear();

    public void SetupTargetingPriority()
    {
        _targetingPriorityGate.Open(PriorityChanger.Default, CharacterDef.PriorityType.Normal);
        _targetingPriorityGate.Open(PriorityChanger.CharacterSetup, _character.Def.PriorityTargetingType);
        // Stands in on a client until the first UnpackPriority.
        _clientSidePriorityType = _character.Def.PriorityTargetingType;
    }

    /// <summary>Not in the constructor: the finder draws a random number, and when the pool builds its objects depends on real time.</summary>
    public void CreateTargetFinder() => _targetFinder = new TargetFinder(_character);

    /// <param name="stayInsideRadius">-1 for a character that is not bound to its squad.</param>
    public void SetupDetection(float stayInsideRadius)
    {
        // With 500 the range is 500 and the character is bound to its squad; with -1 the range is
        // 800 and it is not bound.
        _targetDetectionRange = stayInsideRadius < 0 ? DefaultDetectionRange : stayInsideRadius;
        _stayInsideRadius = stayInsideRadius != -1;
    }

    public void PackPriority(TypedBinaryWriter w) => w.WriteInt((int)PriorityType);

    public void UnpackPriority(TypedBinaryReader r) => _clientSidePriorityType = (CharacterDef.PriorityType)r.ReadInt();
}
