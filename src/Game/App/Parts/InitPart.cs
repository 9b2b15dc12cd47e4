namespace Brightoak;

/// <summary>A concern of the root that has a class of its own.</summary>
internal abstract class InitPart(Init init)
{
    protected readonly Init _init = init;
}
