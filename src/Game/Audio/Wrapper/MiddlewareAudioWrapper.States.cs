using System.Collections;
using System.Globalization;

// States, switches and parameters.
public sealed partial class MiddlewareAudioWrapper
{
    private const string NoState = "None";

    public void SetState(string stateGroup, float duration) =>
        EngineLog.Write(LogLevel.Warning, $"The state of {stateGroup} has no name: use the form with a state name");

    public void SetState(string stateGroup, string stateName, float duration)
    {
        if (!isInitiated)
            return;
        Audio.SetState(stateGroup, stateName);
        if (duration > 0)
            Run(ClearState(stateGroup, duration));
    }

    public void RemoveState(string stateNameGroup) => Audio.SetState(stateNameGroup, NoState);

    public void SetSwitch(string eventNameGroupName, string componentNameSwitchState, SceneObject? target) =>
        Audio.SetSwitch(eventNameGroupName, componentNameSwitchState, OrOwn(target));

    public void SetParameter(string gameParameter, float value)
    {
        var result = Audio.SetParameter(gameParameter, value);
        if (result != AudioResult.Success)
            LogMiddlewareError(string.Create(CultureInfo.InvariantCulture, $"{nameof(SetParameter)}({gameParameter}, {value}): {result}"));
    }

    public void SetParameter(string eventName, string parameterName, float value) => WarnOfEventParameter(parameterName);

    public void SetParameter(string eventName, string parameterName, float value, SceneObject? target) =>
        WarnOfEventParameter(parameterName);

    private static void WarnOfEventParameter(string name) =>
        EngineLog.Write(LogLevel.Warning, $"{name} cannot be set for one event: use the form with a parameter and a value");

    private IEnumerator ClearState(string group, float seconds)
    {
        yield return Wait.RealSeconds(seconds);
        RemoveState(group);
    }
}
