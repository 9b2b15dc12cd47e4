// The order to attack one opponent, which is independent of the squad's state, and the marker that a client shows for it.
public sealed partial class HeroSquad
{
    private const float TargetSizeAnimTime = 1.5f;

    public CharacterGo? AttackOrderTarget => Exists(_attackOrderTarget) ? _attackOrderTarget : null;

    /// <summary>Creates the marker. Does nothing on the server.</summary>
    public void CreateStuff()
    {
        if (IsServer)
            return;
        _targetSprite = New("Target", _playerGo.Transform).Add<SpriteDrawer>();
        _targetSprite.Sprite = CharacterAssets.NewCharacterAssets.Instance?.SquadTargetSprite;
        _targetSprite.SortingLayer = "World UI Below Characters";
        ShowMarker(false);
    }

    public void SetAttackOrderTarget(CharacterGo? target, int interactionId)
    {
        Log.Squad.Log("Squad Order: Attack");
        _attackOrderTarget = target;
        _hasAttackOrder = true;
        if (!IsServer)
        {
            _clientSideTargetSizeAnim = 0;
            _targetSprite?.Color = MarkerColor(0);
            ShowMarker(true);
            return;
        }
        _lastInteractionId = interactionId;
        foreach (var hero in Members)
        {
            if (Exists(hero) && !hero.IsDead())
                (hero as CharacterServerGo)?.TriggerAttack();
        }
    }

    public void ClearAttackOrderTarget(int interactionId)
    {
        _attackOrderTarget = null;
        _hasAttackOrder = false;
        if (IsServer)
            ActivateDefaultBrains("Attack order target is gone");
        else
            ShowMarker(false);
    }

    private void TickAttackOrder()
    {
        if (!_hasAttackOrder)
            return;
        var target = AttackOrderTarget;
        var isGone = target is null || target.IsDead();
        if (IsServer && (isGone || target!.PriorityType == CharacterDef.PriorityType.None))
            CancelAttackOrder();
        else if (!IsServer && !isGone)
            TickTargetSprite(target!.TransformPosition);
    }

    private void CancelAttackOrder()
    {
        ClearAttackOrderTarget(_lastInteractionId);
        _playerGo.BuildCommand(PlayerGo.CmdCancelSquadAttack).WriteInt(0).Send();
    }

    /// <summary>The marker shrinks onto its target while it fades in.</summary>
    private void TickTargetSprite(Vec2 position)
    {
        if (_targetSprite is null)
            return;
        _clientSideTargetSizeAnim = MathF.Min(_clientSideTargetSizeAnim + Ticker.Dt.Fixed, TargetSizeAnimTime);
        var progress = _clientSideTargetSizeAnim / TargetSizeAnimTime;
        var scale = 3 - 2.5f * Easing.QuadEaseOut(progress);
        _targetSprite.Transform.LocalPosition = MathTools.ToVector3(position, 0);
        _targetSprite.Transform.LocalScale = new Vec3(scale, scale, scale);
        _targetSprite.Color = MarkerColor((byte)(50 + 150 * Easing.ExpoEaseOut(MathF.Min(progress * 3, 1))));
    }

    private void ShowMarker(bool show) => _targetSprite?.Object.SetActive(show);

    private static Color MarkerColor(byte alpha) => new Color32(131, 13, 29, alpha);
}
