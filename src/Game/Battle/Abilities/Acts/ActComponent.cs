/// <summary>A concern of one act that has a class of its own.</summary>
public abstract class ActComponent(CharacterGo character, ActBase actBase)
{
    protected readonly CharacterGo _character = character;
    protected readonly ActBase _actBase = actBase;
}
