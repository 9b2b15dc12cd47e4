// TODO: the key pool of the arena.
public partial class ArenaKeysAvaliableInfo : Component
{
    public void AddKeys(int amount, float duration) { }
}
