/// <summary>A concern of one player that has a class of its own.</summary>
public abstract class PlayerComponentBase(PlayerGo player)
{
    protected readonly PlayerGo _player = player;
}
