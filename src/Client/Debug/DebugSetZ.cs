using Morrowen.Utils.Runtime.Extensions;

/// <summary>Keeps an object's depth in step with its height on screen. It complains, so that it is never left in a real scene.</summary>
public sealed class DebugSetZ : Component
{
    protected override void OnWake() => throw new InvalidOperationException("DEBUG SCRIPT, ONLY FOR DEBUG USE!");

    protected override void OnUpdate() =>
        Transform.Position = Transform.Position with { z = TransformExtensions.CalcGoZ(Transform.Position.y) };
}
