/// <summary>An effect that a power names. Battles do not play it.</summary>
public sealed class EffectTriggerDef
{
    public string EffectId = "";
    public bool AttachToTarget = true;
}
