/// <summary>Stretches its rectangle over the part of the screen that has no notches or rounded corners.</summary>
public class SafeArea : Component
{
    public void Apply()
    {
        if (Object.GetInParents<UiCanvas>()?.Object.Rect is not { } canvas)
            return;
        var area = Screen.SafeArea;
        EngineLog.Write(LogLevel.Log, $"SafeArea:{area}  screen:{Screen.Width}x{Screen.Height}  canvasHeight:{canvas.Size.y}");

        var unitsPerPixel = canvas.Size.y / Screen.Height;
        var rect = Object.Rect.Fill();
        rect.LowerLeft = area.Min * unitsPerPixel;
        rect.UpperRight = (area.Max - new Vec2(Screen.Width, Screen.Height)) * unitsPerPixel;
    }

    protected override void OnStart() => Apply();
}
