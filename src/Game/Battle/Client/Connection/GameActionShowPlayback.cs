/// <summary>Opens a recording, waits for its beginning and loads the battle's scene to show it.</summary>
public sealed class GameActionShowPlayback(Init.PlaybackStartArgs args) : GameActionBase
{
    private const float FetchMetaMaxWaitingTime = 30;
    private const string SpinnerId = "ShowPlayback";

    private PlaybackReaderBase? _reader;
    private float _fetchMetaTimer;
    private bool _startedClientSceneLoad;

    public override void OnStart()
    {
        _reader = PlaybackReaderBase.Open(args);
        if (_reader is not null)
            Init.Instance.BusySpinner.Show(SpinnerId, true, false);
    }

    public override bool OnTick()
    {
        if (_reader is null)
            return false;
        if (_reader.GetMeta() is null)
        {
            WaitForMeta(_reader);
            return true;
        }
        if (!_startedClientSceneLoad)
        {
            ClientLevelScene.LoadScene(_reader);
            _startedClientSceneLoad = true;
            return true;
        }
        if (Init.Instance.IsLoadingScene())
            return true;
        Init.Instance.BusySpinner.Hide(SpinnerId);
        return false;
    }

    private void WaitForMeta(PlaybackReaderBase reader)
    {
        reader.Update();
        _fetchMetaTimer += Clock.Delta;
        if (_fetchMetaTimer < FetchMetaMaxWaitingTime || reader.GetMeta() is not null)
            return;
        Init.Instance.BusySpinner.Hide(SpinnerId);
        // The step is polled again after the error and must not raise it each frame.
        _reader = null;
        throw ErrorBroker.FatalClientError(ErrorBroker.ClientErrorCode.GenericError, "Timeout while waiting for play stream data");
    }
}
