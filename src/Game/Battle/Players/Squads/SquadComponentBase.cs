/// <summary>A concern of one squad that has a class of its own.</summary>
public abstract class SquadComponentBase(ISquad squad, NetworkBehaviour resolver)
{
    protected readonly ISquad _squad = squad;

    /// <summary>Any replicated object of the squad's scene.</summary>
    protected readonly NetworkBehaviour _resolver = resolver;
}
