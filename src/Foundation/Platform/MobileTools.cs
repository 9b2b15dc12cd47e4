public static class MobileTools
{
    /// <summary>The pixels that an on-screen keyboard covers: always 0, because text is entered in the game's own overlay.</summary>
    public static int GetKeyboardHeight(bool includeInput) => 0;
}
