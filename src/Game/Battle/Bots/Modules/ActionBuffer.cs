/*
 * Keeps one aimed action and its score per source, in a dictionary that holds its entries until
 * Clear is called.
 */
namespace Bots;

/// <summary>The actions that were aimed ahead of the next cycle.</summary>
public sealed class ActionBuffer(string id) : ActionPickerModuleBase(id)
{
    private readonly Dictionary<ActionSource, (BotAction, ActionScore)> _actionDict = [];

    public int Count => _actionDict.Count;

    /// <summary>
    /// Storing again for the same source replaces the earlier action.
    /// </summary>
    public void StoreAction(ActionSource source, BotAction action, ActionScore score) => _actionDict[source] = (action, score);

    public bool HasAction(ActionSource source) => _actionDict.ContainsKey(source);

    public bool TryGetAction(ActionSource source, out BotAction action, out ActionScore score)
    {
        // When nothing is stored, both outputs are default values, so callers must check the
        // result first.
        var found = _actionDict.TryGetValue(source, out var stored);
        (action, score) = stored;
        return found;
    }

    public void Clear() => _actionDict.Clear();
}
