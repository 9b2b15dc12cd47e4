internal static class CharacterRendererTestTools
{
    /// <summary>Runs frames for a time, and updates the renderer in each as its owner would.</summary>
    public static void RunFor(this CharacterRenderer renderer, float seconds)
    {
        for (var until = Clock.Time + seconds - 0.001f; Clock.Time < until; )
        {
            EngineHost.RunFrames(1);
            renderer.Update();
        }
    }
}
