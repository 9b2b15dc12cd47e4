// TODO: the modal that shows the search for a match. It must implement IMatchmakingModal; until it exists, a search cannot be started.
public sealed partial class MatchMakingModal : Modal, Session.IMatchmakingModal
{
    public LocalizationGlobals.LocalizedKey? Msg { get; set; }
    public Action? CancelCallback { get; set; }

    public static MatchMakingModal Open() => OpenModal<MatchMakingModal>();

    public void SetupPlayer1Heroes(Proto.LevelLoadout? loadout) { }

    public void SetAssignment(Proto.Matchmaker.Assignment? assignment) { }
}
