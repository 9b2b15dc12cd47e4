/// <summary>Gives a particle system the scale of its canvas, and moves it to the layer of the UI particle camera.</summary>
public class UIParticleSystem : Component
{
    public void ForceUiScale()
    {
        if (Object.GetInParents<UiCanvas>() is { } canvas)
            Transform.LocalScale = canvas.Root.Transform.LocalScale;
        Object.Layer = Layers.UiParticles;
    }

    protected override void OnStart() => ForceUiScale();
}
