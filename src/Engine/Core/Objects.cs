namespace Brightoak.Engine;

public static partial class Objects;
