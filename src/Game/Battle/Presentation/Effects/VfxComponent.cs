/// <summary>Plays the effects of an act's moments.</summary>
public sealed class VfxComponent(CharacterGo character, ActBase act) : TriggeredActComponentBase(character, act)
{
    public override void Run(TriggeredActComponentDef trigger)
    {
        base.Run(trigger);
        if (!_character.IsClient || _character.Renderer is not { } renderer)
            return;
        _actBase.TriggerAndTrackVfx(trigger.Vfx?.VfxToPlay, MathTools.FromAngle(renderer.Angle, 1));
    }
}
