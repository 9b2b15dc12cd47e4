// TODO: the arena.
public partial class ArenaModePanel : MainMenuPanelBase
{
    public ArenaKeysAvaliableInfo? ArenaKeysAvaliable { get; set; }
}
