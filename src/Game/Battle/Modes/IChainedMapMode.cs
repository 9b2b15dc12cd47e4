/// <summary>A mode that continues in another map when a trigger asks for it.</summary>
public interface IChainedMapMode
{
    void ActivateNextChainedMap();
}
