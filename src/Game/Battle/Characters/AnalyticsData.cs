/// <summary>A character's numbers for the analytics event at the end of the battle.</summary>
public sealed class AnalyticsData(CharacterGo character) : CharacterComponentBase(character)
{
    public float LevelProgressOnDeath { get; set; }
    public int EncounterNumberOnDeath { get; set; }
    public float SpecialsUsed { get; set; }
    public float SpecialsAutoAimed { get; set; }
    public float DamageReceived { get; set; }
    public float DamageDealt { get; set; }
    public float DamageDealtAbilities { get; set; }
    public float DamageDealtCritical { get; set; }
    public float Resurrections { get; set; }
    public float Defense { get; set; }
    public float Protection { get; set; }
    public float CritChance { get; set; }
    public float MaxHitpoints { get; set; }
    public Proto.HeroSoulId HeroSoulId { get; set; }
    public int HeroSoulTier { get; set; }

    public void CacheHeroStats()
    {
        MaxHitpoints = _character.MaxHitpoints;
        Defense = _character.CalculateDefense(true);
        Protection = _character.CalculateMagicalDefense(true, false);
        if (_character.GetRegularAttackPower() is { } power)
            CritChance = _character.CalculateCriticalHitChance(power, _character.Level, true);
    }
}
