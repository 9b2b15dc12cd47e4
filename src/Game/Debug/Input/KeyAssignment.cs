/*
 * Recognises a key combination by comparing the modifiers that are held with those asked for, so
 * an extra modifier makes it fail. Setup must be called first to choose the keys; IsActive then
 * tests them, and AsHumanReadable describes them for people.
 */
namespace DebugInput;

/// <summary>A key with exactly the given modifiers held.</summary>
public sealed class KeyAssignment : Assignment
{
    [Flags]
    public enum Modifiers
    {
        None = 0,
        Alt = 2,
        Ctrl = 4,
        LeftShift = 8,
        RightShift = 16,

        /// <summary>Either shift key.</summary>
        Shift = 32,
        BothShift = LeftShift | RightShift,
        CtrlShift = Ctrl | Shift,
        CtrlAlt = Ctrl | Alt,
        AltShift = Alt | Shift,
        CtrlAltShift = Ctrl | Alt | Shift,
    }

    public const string TxtPlus = " + ";
    public const string TxtAlt = "Alt";
    public const string TxtCtrl = "Ctrl";
    public const string TxtShift = "Shift";

    private Modifiers _mods;
    private Key _mainKey;

    public void Setup(Key main, bool onlyInitialPress, Modifiers mods)
    {
        _mainKey = main;
        _onlyInitialPress = onlyInitialPress;
        _mods = mods;
        SetEnabled(true);
    }

    public override bool IsActive()
    {
        SetEnabled(true);
        // With Key.None there is no main key to test, and the modifiers alone decide.
        if (_mainKey != Key.None && !(_onlyInitialPress ? Keys.Down(_mainKey) : Keys.Held(_mainKey)))
            return false;
        var alt = Keys.Held(Key.LeftAlt) || Keys.Held(Key.RightAlt);
        var ctrl = Keys.Held(Key.LeftControl) || Keys.Held(Key.RightControl);
        if (alt != _mods.HasFlag(Modifiers.Alt) || ctrl != _mods.HasFlag(Modifiers.Ctrl))
            return false;
        var left = Keys.Held(Key.LeftShift);
        var right = Keys.Held(Key.RightShift);
        // Shift accepts one or both keys and overrides the sided flags. Without it each side must
        // match: LeftShift fails if the right key is held too, and None fails if any shift is
        // held.
        return _mods.HasFlag(Modifiers.Shift)
            ? left || right
            : left == _mods.HasFlag(Modifiers.LeftShift) && right == _mods.HasFlag(Modifiers.RightShift);
    }

    /// <summary>
    /// Ctrl and Shift give "Ctrl + Shift + " followed by the main key's name.
    /// </summary>
    public override string AsHumanReadable() =>
        Word(Modifiers.Alt, TxtAlt)
        + Word(Modifiers.Ctrl, TxtCtrl)
        + Word(Modifiers.Shift, TxtShift)
        + Word(Modifiers.LeftShift, "Left Shift")
        + Word(Modifiers.RightShift, "Right Shift")
        + _mainKey;

    private string Word(Modifiers modifier, string word) => _mods.HasFlag(modifier) ? word + TxtPlus : "";
}
