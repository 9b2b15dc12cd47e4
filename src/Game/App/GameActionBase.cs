/// <summary>A step of a flow that may take many frames.</summary>
public abstract partial class GameActionBase
{
    /// <summary>Once, when it is this step's turn.</summary>
    public abstract void OnStart();

    /// <summary>Once a frame from then on; false ends the step.</summary>
    public abstract bool OnTick();
}
