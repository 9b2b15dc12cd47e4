/// <summary>Where the last press began and where the pointer was last held, in world units.</summary>
internal sealed class PointerStroke
{
    public bool IsDown { get; private set; }
    public Vec2 FirstPoint { get; private set; }
    public Vec2 LastPoint { get; private set; }

    public void Update()
    {
        if (Pointer.Held)
        {
            LastPoint = (Vec2)Camera.Main!.ScreenToWorld(Pointer.Position);
            if (!IsDown)
                FirstPoint = LastPoint;
        }
        IsDown = Pointer.Held;
    }
}
