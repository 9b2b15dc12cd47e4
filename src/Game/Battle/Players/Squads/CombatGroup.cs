/// <summary>Enemies that all wake up as soon as one of them finds a target. A group stays alerted.</summary>
public sealed class CombatGroup(string name)
{
    private readonly List<CharacterGo> _members = [];

    public string Name => name;
    public bool IsAlerted { get; private set; }

    public void AddMember(CharacterGo characterGo)
    {
        _members.Add(characterGo);
        if (IsAlerted)
            characterGo.SetAlerted("Combat group was already alerted");
    }

    public void AlertMembers(SyncedObjectId activatorSid, SyncedObjectId targetSid)
    {
        if (IsAlerted)
            return;
        foreach (var member in _members)
        {
            if (Exists(member))
                member.SetAlerted($"CombatGroup comrade SID {activatorSid} found combat target {targetSid}");
        }
        IsAlerted = true;
    }

    public void Tick()
    {
        for (var i = 0; i < _members.Count && !IsAlerted; i++)
        {
            var member = _members[i];
            if (
                Exists(member)
                && member.Def.AlertOthersOn == CharacterDef.AlertOthersOnType.Threat
                && member.TargetFinder.BestFoundTarget is { } target
            )
                AlertMembers(member.SyncedObjectId, target.SyncedObjectId);
        }
    }
}
