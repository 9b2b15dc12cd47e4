public static class MobileTools
{
    /// <summary>Pixels that a keyboard on the screen covers. None ever does: texts are entered in an overlay of the game's own.</summary>
    public static int GetKeyboardHeight(bool includeInput) => 0;
}
