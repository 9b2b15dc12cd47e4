using static Network.ClientEndpoint.ConnectState;

namespace Network;

/// <summary>What arrives: the login's answer and the life of the replicas.</summary>
public sealed partial class ClientEndpoint
{
    private const float NetworkDelay = 0.2f,
        NoNetworkDelay = -1;

    private static ulong NowMs => (ulong)(Clock.RealTime * 1000);

    private void OnConnect()
    {
        EngineLog.Write(LogLevel.Log, "NetClient.OnConnect");
        if (_state != CONNECTING)
            throw Fatal($"OnConnect was called in invalid state {_state}");
        if (!IsObserver)
        {
            // A server that begins the stream again also begins to compress again.
            if (_recvPacketCount == 0)
                DropInflater();
            SendCmd(new LoginReqCmd { AuthCookie = AuthCookie, PrevStreamIndex = _recvPacketCount });
        }
        State = AUTHENTICATING;
    }

    private void OnDisconnect()
    {
        EngineLog.Write(LogLevel.Log, "NetClient.OnDisconnect");
        if (IsOver)
            EngineLog.Write(LogLevel.Warning, $"OnDisconnect was called in invalid state ({_state})");
        else
            State = DISCONNECTED;
    }

    private void OnDataEvent(ArraySegment<byte> data)
    {
        if (IsOver)
        {
            EngineLog.Write(LogLevel.Warning, $"OnDataEvent was called in invalid state ({_state})");
            return;
        }

        _sharedReader.Reset(Decode(data), _mirrorHeight);
        var command = _sharedReader.ReadUInt();
        if ((command & ProjConnectionConfig.SyscmdNoqueue) == 0)
            _recvPacketCount++;
        try
        {
            Handle(command);
        }
        catch
        {
            EngineLog.Write(LogLevel.Warning, $"OnDataEvent failed while handling {command}: {BitConverter.ToString([.. data])}");
            throw;
        }
    }

    private bool IsOver => _state is CONNECT_FAILED or DISCONNECTED;

    private ArraySegment<byte> Decode(ArraySegment<byte> data)
    {
        if (data is [ProjConnectionConfig.NotCompressedPrefix, ..])
            return data[1..];
        return _inflateStream?.Inflate(data) ?? data;
    }

    private void Handle(uint command)
    {
        switch (command)
        {
            case ProjConnectionConfig.ObjCmdSpawn:
                Spawn();
                break;
            case ProjConnectionConfig.ObjCmdObjDespawn:
                Despawn();
                break;
            case ProjConnectionConfig.ObjCmdRPC:
                var call = new ObjCmdCall();
                call.Unpack(_sharedReader);
                Find(call.objectId, "SYSCMD_OBJ_RPC")?.OnCommand(call.cmdId, _sharedReader, NoNetworkDelay);
                break;
            case ProjConnectionConfig.ObjCmdUpdate:
                var update = new ObjCmdUpdate();
                update.Unpack(_sharedReader);
                Find(update.objectId, "SYSCMD_OBJ_UPDATE")?.UnpackUpdate(_sharedReader);
                break;
            case ProjConnectionConfig.ObjCmdRPCWithTimestamp:
                var timed = new ObjCmdCallWithNetworkTime();
                timed.Unpack(_sharedReader);
                Find(timed.objectId, "SYSCMD_OBJ_RPC_WITH_TIMESTAMP")?.OnCommand(timed.cmdId, _sharedReader, NetworkDelay);
                break;
            case ProjConnectionConfig.SysCmdLoginResp:
                OnLoginResponse();
                break;
            case ProjConnectionConfig.SysCmdFin:
                Disconnect();
                break;
            case ProjConnectionConfig.SysCmdPing:
                OnPing();
                break;
            default:
                EngineLog.Write(LogLevel.Log, $"Received unknown command {command}");
                break;
        }
    }

    private void Spawn()
    {
        var header = new ObjCmdSpawnHeader();
        header.Unpack(_sharedReader);
        var go = _delegate.OnCreateNewSyncedGo(header.objectType);
        go.SetNetworkInfo(this, header.clientId, header.objectId, header.clientId == _clientId);
        go.UnpackSpawn(_sharedReader);
        _syncedObjects[header.objectId] = go;
        _delegate.OnSpawnedNewSyncedGo(go);
    }

    private void Despawn()
    {
        var despawn = new ObjCmdDespawn();
        despawn.Unpack(_sharedReader);
        if (Find(despawn.objectId, "SYSCMD_OBJ_DESPAWN") is not { } go)
            return;
        var deleteNow = go.UnpackDespawn(_sharedReader);
        _delegate.OnDeletedSyncedGo(despawn.objectId, deleteNow);
        if (deleteNow)
            Destroy(go.Object);
        else
            go.DisconnectFromEndPoint();
        _syncedObjects.Remove(despawn.objectId);
    }

    private NetworkBehaviour? Find(SyncedObjectId id, string command)
    {
        if (_syncedObjects.TryGetValue(id, out var go) && Exists(go))
            return go;
        Log.NetClient.Error($"Received {command} for non existing object {id}");
        return null;
    }

    /// <summary>
    /// After a refusal the state is enough: the battle's scene then leaves or joins the match again. A server that merely lost this
    /// client's position in the stream is not an error to show to the player.
    /// </summary>
    private void OnLoginResponse()
    {
        if (_state != AUTHENTICATING)
            throw Fatal($"Got SYSCMD_LOGIN_RESP in invalid state {_state}");
        var response = new LoginRespCmd();
        response.Unpack(_sharedReader);
        if (response.Error != LoginRespCmd.ErrorCode.Success)
        {
            _transport!.Disconnect();
            _transport = null;
            State = CONNECT_FAILED;
            var text = $"LoginRespCmd error code {response.Error}";
            if (response.Error == LoginRespCmd.ErrorCode.FailedQuickConnect)
                Log.NetClient.Warning(text);
            else
                ErrorBroker.ReportClientError(ErrorBroker.ClientErrorCode.FailedToConnectToMultiplayerServer, text);
            return;
        }
        _clientId = response.ClientId;
        if (response.UseDeflate)
            _inflateStream ??= new PacketInflater();
        State = CONNECTED;
    }

    private void OnPing()
    {
        var ping = new PingCmd();
        ping.Unpack(_sharedReader);
        if (ping is { Time1: not 0, Time2: 0 })
            SendCmd(ping with { Time2 = NowMs });
        else if (ping is { Time1: 0, Time2: not 0 })
            RTTStats.Add((int)(NowMs - ping.Time2));
    }

    private void DropInflater()
    {
        _inflateStream?.Dispose();
        _inflateStream = null;
    }

    private static Exception Fatal(string text) => ErrorBroker.FatalClientError(ErrorBroker.ClientErrorCode.GenericError, text);
}
