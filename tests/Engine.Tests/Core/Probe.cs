/// <summary>Writes down each of its hooks; a name with "!" throws in the hook named after it.</summary>
public class Probe : Component
{
    public static readonly List<string> Log = [];

    public string Label = "?";
    public Action? Update,
        Last;

    protected internal override void OnWake() => Note("wake");

    protected internal override void OnEnabled() => Note("on");

    protected internal override void OnStart() => Note("start");

    protected internal override void OnUpdate()
    {
        Note("update");
        Update?.Invoke();
    }

    protected internal override void OnLateUpdate() => Note("late");

    protected internal override void OnDisabled()
    {
        Note("off");
        Last?.Invoke();
    }

    protected internal override void OnDestroyed() => Note("end");

    public static string Take()
    {
        var text = string.Join(" ", Log);
        Log.Clear();
        return text;
    }

    private void Note(string hook)
    {
        Log.Add($"{Label}.{hook}");
        if (Label.EndsWith('!'))
            throw new InvalidOperationException($"{hook} of {Label}");
    }
}

[UpdateOrder(-10)]
public sealed class EarlyProbe : Probe;
