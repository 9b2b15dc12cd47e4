namespace Brightoak.Engine.Desktop;

/// <summary>This machine can't show the game. The message is for players, and says what would help.</summary>
public sealed class DisplayException(string message) : Exception(message);
