/// <summary>Lifts a character's sprite off the ground during an act: a jump, a hop, a hover. The shadow falls farther away.</summary>
public sealed class YOffsetComponent(CharacterGo character, ActBase actBase) : TriggeredActComponentBase(character, actBase)
{
    private sealed class Oscillator(YOffsetOscillatorDef def)
    {
        /// <summary>
        /// Starts at a random point of the period, so that characters lifted together don't waver
        /// in step.
        /// </summary>
        private float _timer = Rng.Range(0f, def.Period);

        public float Value => def.Magnitude * MathF.Sin(MathF.Tau * _timer / def.Period);

        public void Advance(float seconds) => _timer += seconds;
    }

    /// <summary>
    /// The shadow moves against the sprite: a lift of 50 shifts it by -70 from its base offset.
    /// </summary>
    private const float ShadowOffsetMultiplier = -1.4f;

    private readonly float _baseShadowOffset = character.Def?.ShadowOffsetY ?? 0;
    private readonly List<Oscillator> _oscillators = [];
    private YOffsetComponentDef? _currentOffset;
    private float _timer;

    /// <summary>
    /// A trigger without a usable shape leaves a running lift alone; one with a shape restarts it
    /// from time 0.
    /// </summary>
    public override void Run(TriggeredActComponentDef trigger)
    {
        base.Run(trigger);
        if (trigger.YOffset is not { Shape: { Time: > 0, MaxYOffset: not 0 } shape } lift)
            return;
        _oscillators.Clear();
        _timer = 0;
        // Has to be set before Apply, which reads from it whether the health bar rises too.
        _currentOffset = lift;
        foreach (var def in shape.MultiplierOscillators ?? [])
        {
            if (def.Period > 0 && def.Magnitude != 0)
                _oscillators.Add(new Oscillator(def));
        }
        Apply(CalcHeight(shape));
    }

    public override void Tick()
    {
        if (_currentOffset?.Shape is not { } shape)
            return;
        Apply(CalcHeight(shape));
        // The timer advances after this check: with a Time of 0.1 and steps of 0.05, the third
        // tick ends the lift.
        if (_timer >= shape.Time)
            End();
        _timer += Ticker.Dt.Fixed;
        foreach (var oscillator in _oscillators)
            oscillator.Advance(Ticker.Dt.Fixed);
    }

    public override void End()
    {
        _currentOffset = null;
        _timer = 0;
        _oscillators.Clear();
        Apply(0);
    }

    /// <summary>
    /// The oscillators scale the height rather than add to it: at 40, values of 0.1 and -0.05 give
    /// 40 * 1.05 = 42.
    /// </summary>
    private float CalcHeight(YOffsetShapeDef shape)
    {
        var share = 1f;
        foreach (var oscillator in _oscillators)
            share += oscillator.Value;
        return shape.HeightAt(_timer) * share;
    }

    private void Apply(float y)
    {
        _character.Renderer?.SetCharacterOffsetY(y);
        _character.Renderer?.SetShadowOffsetY(_baseShadowOffset + y * ShadowOffsetMultiplier);
        _character.HealthBar?.SetOffsetAddition(_currentOffset is { OffsetHealthBar: true } ? new Vec3(0, y, 0) : Vec3.Zero);
    }
}
