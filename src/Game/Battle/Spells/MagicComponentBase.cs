/// <summary>A concern of one magic instance that has a class of its own.</summary>
public abstract class MagicComponentBase(MagicInstanceGo magicInstance)
{
    protected readonly MagicInstanceGo _magicInstance = magicInstance;
}
