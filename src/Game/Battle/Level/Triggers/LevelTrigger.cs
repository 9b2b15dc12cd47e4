/*
 * Runs one map trigger on the server as a small state machine driven by Tick. The constructor sets
 * up the condition watches and collects each effect's targets. While Active, Tick polls
 * AreConditionsMet; when it holds, Fire runs the effects without delay and queues the others.
 * Later ticks count the queue down, and once it is empty the state becomes Triggered and the
 * subscriptions are released.
 */
using LevelData;

/// <summary>Watches a trigger's conditions and, once they all hold, runs its effects. Fires at most once.</summary>
public sealed partial class LevelTrigger
{
    public enum State
    {
        Active = 0,
        ExecuteDelayedTriggers = 1,
        Triggered = 2,
    }

    private readonly LevelGo _levelGo;
    private readonly Trigger _triggerSetup;
    /// <summary>
    /// Owned by the trigger list and shared by its triggers, which is how an effect of one trigger
    /// can meet a condition of another.
    /// </summary>
    private readonly HashSet<string> _remotelyTriggeredConditions;
    private readonly OrderedDictionary<TriggerCondition, ConditionData> _conditionData = [];

    /// <summary>The characters that carried each effect's tag when the trigger was created.</summary>
    private readonly OrderedDictionary<TriggerEffect, List<CharacterGo>> _targetsWithEffect = [];
    private readonly List<(TriggerEffect Effect, float TimeLeft)> _delayedEffects = [];
    private State _state;

    public LevelTrigger(LevelGo level, Trigger setup, HashSet<string> remoteSignals)
    {
        level.AssertIsServer();
        _levelGo = level;
        _triggerSetup = setup;
        _remotelyTriggeredConditions = remoteSignals;
        // The map loader keeps the null entries of faulty trigger JSON.
        foreach (var condition in (setup.conditions ?? []).OfType<TriggerCondition>())
            _conditionData[condition] = Watch(condition);
        foreach (var effect in (setup.effects ?? []).OfType<TriggerEffect>())
            _targetsWithEffect[effect] = [.. Registry.GetCharactersWithTag(effect.TargetTag)];
    }

    private GameRegistry Registry => _levelGo.LevelScene.Registry;
    private GameplayEvents Events => _levelGo.LevelScene.GameplayEvents;
    private GameModeBase GameMode => _levelGo.GameMode;

    public void Tick()
    {
        // Only one branch runs per tick, so delays start to count on the tick after Fire. A
        // trigger without delayed effects also reaches Triggered on that next tick.
        if (_state == State.ExecuteDelayedTriggers)
            TickDelayedEffects();
        else if (_state == State.Active && AreConditionsMet())
            Fire();
    }

    public void DebugDraw()
    {
        var size = _triggerSetup.size;
        DebugTools.DrawPolygon(
            _state == State.Active ? DebugTools.yellow : DebugTools.grey70,
            (ReadOnlySpan<Vec2>)[Corner(0, 0), Corner(size.x, 0), Corner(size.x, size.y), Corner(0, size.y)]
        );

        Vec2 Corner(float x, float y) => (Vec2)_triggerSetup.matrix.MultiplyPoint(new Vec3(x, y, 0)) + _levelGo.SceneOffset;
    }

    private void Fire()
    {
        // First, so that an effect which throws doesn't repeat the earlier ones in every step.
        _state = State.ExecuteDelayedTriggers;
        LevelTriggerLogger.LogConditionsMet(
            _conditionData.Keys,
            _triggerSetup.Name,
            _triggerSetup.CleanId,
            _triggerSetup.rectanglePosition
        );
        // The ordered dictionary keeps the setup's order, so immediate effects run in the order in
        // which they are listed.
        foreach (var effect in _targetsWithEffect.Keys)
        {
            if (effect.Delay > 0)
                _delayedEffects.Add((effect, effect.Delay));
            else
                ExecuteEffect(effect);
        }
    }

    private void TickDelayedEffects()
    {
        for (var i = 0; i < _delayedEffects.Count; i++)
        {
            var (effect, timeLeft) = _delayedEffects[i];
            timeLeft -= Ticker.Dt.Fixed;
            if (timeLeft > 0)
            {
                _delayedEffects[i] = (effect, timeLeft);
                continue;
            }
            // Removed before it runs, so an effect that throws isn't run again. Stepping i back
            // keeps the next entry from being skipped. With a delay of 0.05 and steps of 0.02, the
            // time left goes 0.03, 0.01, -0.01, and the effect runs on the third tick.
            _delayedEffects.RemoveAt(i--);
            ExecuteEffect(effect);
        }
        if (_delayedEffects.Count > 0)
            return;
        _state = State.Triggered;
        ClearOnCompletion();
    }
}
