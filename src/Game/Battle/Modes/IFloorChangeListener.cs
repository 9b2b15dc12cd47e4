/// <summary>A mode whose clients are notified when the heroes change floors.</summary>
public interface IFloorChangeListener
{
    void OnFloorChangeStartCommand(int floor);
    void OnFloorChangeEndCommand();
}
