namespace LevelData;

/// <summary>A group of enemies that is met and beaten as one.</summary>
public sealed class EncounterInfo
{
    public string icon = "";
    public string tagName = "";

    /// <summary>Characters inside belong to the encounter.</summary>
    public RectangleTrs? position;
    public List<TriggerEffect> triggerEffects = [];

    /// <summary>On the server: the enemies of this later encounter have been activated.</summary>
    public bool isAwake;
}
