/// <summary>A concern of one character that has a class of its own.</summary>
public abstract class CharacterComponentBase(CharacterGo character)
{
    protected readonly CharacterGo _character = character;

    public virtual void DebugDraw() { }
}
