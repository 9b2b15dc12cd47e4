public static class CameraVisibilityTools
{
    public const float DefaultBuffer = 100;

    /// <summary>Whether the main camera shows the character or the margin around it. False without a camera.</summary>
    public static bool CharacterIsInCameraView(CharacterGo character, float buffer = DefaultBuffer)
    {
        if (Camera.Main is not { } camera)
            return false;
        var margin = character.SizeComponent.GetCharacterAreaDiameter() * 0.5f + buffer;
        var distance = (Vec2)character.Transform.Position - (Vec2)camera.Transform.Position;
        return MathF.Abs(distance.x) <= camera.OrthoSize * camera.Aspect + margin && MathF.Abs(distance.y) <= camera.OrthoSize + margin;
    }
}
