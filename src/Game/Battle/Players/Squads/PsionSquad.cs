/// <summary>Enemies that take turns with their special abilities, so that they do not all hit one hero at once.</summary>
public sealed class PsionSquad() : EnemySquad(useSpecialAbilityCooldown: true);
