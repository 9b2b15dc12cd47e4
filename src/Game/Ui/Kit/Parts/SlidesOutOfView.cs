namespace Brightoak.UI;

/// <summary>Tells the screen check that a part leaves the screen on purpose, with its buttons.</summary>
public sealed class SlidesOutOfView : Component;
