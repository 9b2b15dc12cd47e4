namespace Session;

/// <summary>What <see cref="Matchmaking"/> needs of the screen that shows the search.</summary>
public interface IMatchmakingModal
{
    LocalizationGlobals.LocalizedKey Msg { set; }

    /// <summary>The cancel button's action; null makes the button inert.</summary>
    Action? CancelCallback { set; }

    /// <summary>Shows the opponent, or clears the display for null.</summary>
    void SetAssignment(Proto.Matchmaker.Assignment? assignment);

    void Close();
}
