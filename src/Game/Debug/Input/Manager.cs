/*
 * Answers developer input checks with constants: each check returns false and Clear does nothing,
 * whatever the arguments. A key and a touch assignment exist from construction for each intent
 * that EnumTools.GetValues yields, but the checks don't read them; AsHumanReadable is what reads
 * them, to list the enabled ones.
 */
using System.Text;
using Morrowen.Utils.Runtime;

namespace DebugInput;

/// <summary>Binds developer intents to keys and touches. In a release build every check answers false.</summary>
public sealed class Manager<T>
    where T : struct, Enum
{
    private readonly Dictionary<T, KeyAssignment> _assignments = EnumTools
        .GetValues<T>()
        .ToDictionary(static intent => intent, static _ => new KeyAssignment());
    private readonly Dictionary<T, TouchAssignment> _touchAssignments = EnumTools
        .GetValues<T>()
        .ToDictionary(static intent => intent, static _ => new TouchAssignment());

    public bool CheckKey(T intent, Key main, KeyAssignment.Modifiers mods = KeyAssignment.Modifiers.None) => false;

    public bool CheckKeyDown(T intent, Key main, KeyAssignment.Modifiers mods = KeyAssignment.Modifiers.None) => false;

    public bool CheckTouch(T intent, int touchCount) => false;

    public bool CheckTouchDown(T intent, int touchCount) => false;

    public void Clear() { }

    /// <summary>One line for each enabled assignment.</summary>
    public string AsHumanReadable()
    {
        var text = new StringBuilder();
        foreach (var intent in EnumTools.GetValues<T>())
        {
            // Both lookups succeed because the dictionaries were filled from the same GetValues
            // call. The key line comes before the touch line of an intent, and an assignment that
            // isn't enabled adds nothing.
            foreach (var assignment in (Assignment[])[_assignments[intent], _touchAssignments[intent]])
            {
                if (assignment.IsEnabled())
                    text.Append(
                        $"<color=#4fef5f>{StringTools.CamelCaseSplit(intent.ToString())}</color>: {assignment.AsHumanReadable()}\n"
                    );
            }
        }
        return text.ToString();
    }
}
