/// <summary>A level's enemy squads of one kind, by the name of their combat group.</summary>
public sealed class EnemySquadController<T>
    where T : EnemySquad, new()
{
    private readonly Dictionary<string, T> _squadDic = [];

    /// <summary>Creates the squad on first use. Enemies without a group share one.</summary>
    public T GetSquad(string? combatGroupName)
    {
        combatGroupName ??= "";
        if (!_squadDic.TryGetValue(combatGroupName, out var squad))
            _squadDic[combatGroupName] = squad = new T();
        return squad;
    }

    public void Tick()
    {
        foreach (var squad in _squadDic.Values)
            squad.Tick();
    }
}
