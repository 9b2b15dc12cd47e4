/// <summary>Ignores everybody until it is hit.</summary>
public sealed class BrainSleeping(CharacterGo character) : BrainBase(CharacterGo.BrainId.Sleeping, character, false)
{
    public override void OnEnterState() => StartIdle("Enter sleep state");

    /// <summary>
    /// Being hit is the only trigger here, as this class has no Tick that sweeps for targets.
    /// </summary>
    public override void OnDamageTaken(Combat.DamageParcel damage) => FightBack("Sleeping brain took damage");
}
