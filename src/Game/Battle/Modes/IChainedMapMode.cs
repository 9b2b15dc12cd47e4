/// <summary>A mode that goes on in another map when a trigger asks for it.</summary>
public interface IChainedMapMode
{
    void ActivateNextChainedMap();
}
