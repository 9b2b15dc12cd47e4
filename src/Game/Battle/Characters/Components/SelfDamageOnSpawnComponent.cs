/// <summary>Deals, once, the damage that an enemy was spawned with. It counts as coming from the opposing side.</summary>
public sealed class SelfDamageOnSpawnComponent(CharacterGo character, float damageSpawnedWith) : CharacterComponentBase(character)
{
    /// <summary>
    /// Turns null on the first Execute, so later calls do nothing.
    /// </summary>
    private PowerDef? _selfDamageOnSpawnPower = new() { DirectDamage = damageSpawnedWith };

    public void Execute()
    {
        if (_selfDamageOnSpawnPower is not { } power)
            return;
        // Cleared before the damage is dealt, so that a call made while ResolvePower runs finds
        // nothing left to deal.
        _selfDamageOnSpawnPower = null;
        var combat = _character.ServerLevelScene.Combat;
        var opponents = _character.GetOpponentTeamMask();
        // The character is its own Attacker, so only AttackerTeam and the aim direction stand for
        // the opposing side.
        combat.ResolvePower(
            new Combat.ResolvePowerParcel
            {
                Target = _character,
                Aim = AimResult.Create(_character.Position, _character.GameMode.GetTeamDirectionVector(opponents), CatchArea.None),
                Power = power,
                PowerCluster = combat.GetPowerClusterTicket(),
                Attacker = _character,
                AttackerLevel = _character.Level,
                AttackerTeam = opponents,
            }
        );
    }
}
