using static CharacterGo;

/// <summary>
/// Tells in every mode whose a character is: the local player's, somebody's on the same side, or an opponent's. All marks on and over
/// characters take their colours from here.
/// </summary>
public static class SideColors
{
    public static readonly Color Own = new(0.15f, 0.6f, 1),
        Partner = new(0.1f, 0.85f, 0.6f),
        Opponent = new(1, 0.2f, 0.15f);

    public static Color Of(CharacterGo character) =>
        CharacterClientGo.GetUiOwnerAttitude(character) == UiOwnerAttitude.Hostile ? Opponent
        : IsOwn(character) ? Own
        : Partner;

    /// <summary>The frame of a hero's bar and portrait. It is null where only one squad fights.</summary>
    public static Color? OfHeroFrame(CharacterGo character) =>
        character.IsPlayerControlled
        && character.GameMode is { } mode
        && mode.TeamCount > 1
        && CharacterClientGo.GetUiOwnerAttitude(character) == UiOwnerAttitude.Friendly
            ? Of(character)
            : null;

    private static bool IsOwn(CharacterGo character) =>
        character.LevelScene is IClientLevelScene { LocalPlayer: { } player }
        && character.LevelGo.GameMode is { } mode
        && CombatMaths.IsTeamInMask(character.Team, mode.GetTeamMaskOwnedByPlayer(player.Team));
}
