using GameplayQuery;
using static MiniCutDef;

namespace MiniCut;

/// <summary>Carries out one command. Commands that change the simulation act on the server; visual ones act on the clients.</summary>
public abstract class CommandRunnerBase(Blackboard blackboard)
{
    protected readonly Blackboard _blackboard = blackboard;
    protected readonly LevelGo _levelGo = blackboard.LevelGo;

    /// <summary>A client waits here until the server has passed the command.</summary>
    public virtual bool SyncPoint => false;

    public virtual bool IsDone() => true;

    public virtual void Run() { }

    public virtual void RunToEnd() => Run();

    public virtual void Update(float dt) { }

    protected static bool IsAvailable(CharacterGo actor) => actor.IsActiveAndNotDead() && !actor.IsSpecialAbilityRunning();

    protected IEnumerable<CharacterGo> GetFilterIterator(ActorFilterDef filterDef)
    {
        var registry = _levelGo.LevelScene.Registry;
        return filterDef.Filter switch
        {
            ActorFilterDef.FilterType.Everyone => registry.QueryAllCharacters().Living().Resolve(),
            ActorFilterDef.FilterType.Heroes => registry.GetAllHeroes(),
            _ => throw new ArgumentOutOfRangeException(nameof(filterDef), filterDef.Filter, null),
        };
    }

    protected List<CharacterGo> GetActors(ActorFilterDef filterDef) =>
        [
            .. GetFilterIterator(filterDef)
                .Where(actor =>
                    CombatMaths.IsTeamInMask(actor.Team, _blackboard.TeamMask)
                    && (string.IsNullOrWhiteSpace(filterDef.Name) || actor.InstanceName == filterDef.Name)
                ),
        ];

    /// <summary>Takes the actor over if the mini-cut hasn't yet. Returns whether it now follows the mini-cut.</summary>
    protected bool TryGrab(CharacterGo actor)
    {
        if (_blackboard.Def.CharacterAi == AiToggle.Full && !actor.IsInMinicut())
            actor.GrabForMinicut(_blackboard.Def.Id);
        return actor.IsInMinicut();
    }
}
