/*
 * Decides on the server when a battle is over and stages its ending. Modes override CheckGameOver,
 * test squads with the helpers here and report the winner to EndGame, which keeps the first result
 * in GameOverProperties. From there OnContinueFromGameover can clear the result and let the battle
 * resume, or StartEndLevelSequence cleans up the characters and plays the closing mini-cuts.
 */
using static CombatMaths;

/// <summary>Deciding that the game is over, and the sequence that ends the level.</summary>
public abstract partial class GameModeBase
{
    /// <summary>
    /// The names of the first four members are also the names of their mini-cuts, so renaming one
    /// changes which cut is requested.
    /// </summary>
    public enum EndLevelSequenceVariation
    {
        Victory = 0,
        Defeat = 1,
        TutorialComplete = 2,
        TimesUp = 3,
        Multiplayer = 4,
        MultiplayerForfeit = 5,
    }

    // The mini-cut ends the level, so the phase must not time out first.
    private const float EndSequenceTimeout = 9999;

    /// <summary>Null while the battle runs.</summary>
    public GameOverProperties? GameOverProperties { get; private set; }
    public bool IsGameOver => GameOverProperties is not null;
    public bool CanContinueFromGameOver => GameOverProperties is { canContinue: true };
    public TeamId WinningTeam => GameOverProperties?.WinningTeam ?? TeamId.None;

    /// <summary>
    /// True for an empty sequence; characters that no longer exist count as dead.
    /// </summary>
    public static bool AreAllDead(IEnumerable<CharacterGo> chars) => !chars.Any(IsAlive);

    /// <summary>
    /// Pools hit points instead of averaging percentages: 50 of 100 and 300 of 300 give 350 of 400,
    /// or 87.5, not 75. With no characters the total is zero and the result is 0.
    /// </summary>
    public static float GetHealthPctLeftForCharacters(IEnumerable<CharacterGo> chars)
    {
        float left = 0,
            total = 0;
        foreach (var character in chars)
        {
            left += character.Hitpoints;
            total += character.MaxHitpoints;
        }
        return total > 0 ? left / total * 100 : 0;
    }

    public float GetHealthPctLeftForTeamId(TeamId teamId) => GetHealthPctLeftForCharacters(GetHeroes(teamId));

    /// <summary>
    /// A team without a player is not dead, whereas a player whose squad has no entries is.
    /// </summary>
    public bool IsTeamDead(TeamId team) =>
        GetPlayer(team) is { } player && !player.Squad.Entries.Exists(static entry => IsAlive(entry.Hero));

    /// <summary>Tests the characters of exactly this team, not of a mask.</summary>
    public bool AreAllCharactersDead(TeamId team)
    {
        // A team with no characters at all counts as dead here, since nothing living is found.
        foreach (var character in Registry.AllCharacters)
        {
            if (character.Team == team && IsAlive(character))
                return false;
        }
        return true;
    }

    /// <summary>Whether there is a living hero and all living heroes stand in the team's victory area.</summary>
    public bool IsTeamInVictoryArea(TeamId team)
    {
        _levelGo.AssertIsServer();
        // Two flags are needed to tell "nobody alive" from "everybody inside". Dead heroes are
        // skipped, so two living heroes inside and a dead one outside still succeed.
        var anyInside = false;
        var anyOutside = false;
        foreach (var hero in GetHeroes(team))
        {
            if (!IsAlive(hero))
                continue;
            var inside = _teams[team].VictoryArea.Contains(hero.Position);
            anyInside |= inside;
            anyOutside |= !inside;
            if (inside && DebugGlobals.ShowSpawnAndVictory)
                DebugTools.DrawCircle(hero.Position + _levelGo.SceneOffset, 20, Color.White);
        }
        return anyInside && !anyOutside;
    }

    public bool IsTeamInCombat(TeamId team) => GetHeroes(team).Any(static hero => IsAlive(hero) && hero.HasTarget);

    /// <summary>Called in every unpaused step until the game is over.</summary>
    public virtual void CheckGameOver() => _levelGo.AssertIsServer();

    public virtual void CheatWin(TeamId teamId) { }

    /// <summary>
    /// The win goes to Enemies whichever team concedes, and can't be continued. A mode in which a
    /// rival player should win has to override this.
    /// </summary>
    public virtual void ConcedeDefeat(TeamId teamId) =>
        EndGame(TeamId.Enemies, "Concede defeat", false, GameOverProperties.ReasonType.Aborted);

    public virtual void OnInactivityForfeit(TeamId forfeitTeam) { }

    /// <summary>Only the first call counts, until a continue clears it.</summary>
    public void EndGame(TeamId winningTeamId, string debugReason, bool canContinue, GameOverProperties.ReasonType reason)
    {
        _levelGo.AssertIsServer();
        // Several conditions can hold in the same step; returning here keeps a later one from
        // replacing the winner already set.
        if (IsGameOver)
            return;
        Log.GameMode.Log($"Ending Game: {debugReason}, Winner {winningTeamId}, Reason {reason}");
        GameOverProperties = new GameOverProperties
        {
            WinningTeam = winningTeamId,
            Reason = reason,
            canContinue = canContinue && !Timers.RestrictContinueFromGameover(),
        };
    }

    /// <summary>
    /// With the result cleared, EndGame accepts a new one. A mode that ended because a squad died
    /// must also revive it, after calling this.
    /// </summary>
    public virtual void OnContinueFromGameover()
    {
        _levelGo.AssertIsServer();
        GameOverProperties = null;
        DebugOutputLogger.LogResurrectionStoneUsed();
    }

    /// <summary>
    /// The two multiplayer variations use mpWinner and mpLoser to show each side its own cut; the
    /// others ignore both and play one cut for everyone.
    /// </summary>
    public void StartEndLevelSequence(EndLevelSequenceVariation variation, bool killCharacters, TeamId mpWinner, TeamId mpLoser)
    {
        _levelGo.AssertIsServer();
        // Checked before anything is changed, so an undefined value leaves heroes and phase
        // untouched.
        if (!Enum.IsDefined(variation))
            throw new ArgumentOutOfRangeException(nameof(variation), variation, null);
        foreach (var hero in Registry.GetAllHeroes())
        {
            hero.RemoveMagicInstances(true);
            hero.ClearImpactsAndRemoteControl();
            hero.SideEffectComponent.ClearAllSideEffects("Level end sequence");
        }
        if (killCharacters)
            KillCharactersForEndLevelSequence();
        _levelGo.BuildCommand(LevelGo.CmdStopClientEffectsAtEndLevel).Send();
        LevelPhase.SetCompletedPhaseTime(EndSequenceTimeout);
        if (variation is not (EndLevelSequenceVariation.Multiplayer or EndLevelSequenceVariation.MultiplayerForfeit))
        {
            MiniCuts.PlayMiniCut(variation.ToString(), TeamId.Everyone);
            return;
        }
        // The parts join without a further separator: Multiplayer gives "Multiplayer_Win" and
        // "Multiplayer_Defeat", while a forfeit gives "Multiplayer_ForfeitWin" and
        // "Multiplayer_ForfeitDefeat".
        var prefix = variation == EndLevelSequenceVariation.Multiplayer ? "Multiplayer_" : "Multiplayer_Forfeit";
        MiniCuts.PlayMiniCut(prefix + "Win", mpWinner);
        MiniCuts.PlayMiniCut(prefix + "Defeat", mpLoser);
    }

    public virtual void KillCharactersForEndLevelSequence()
    {
        // ToList takes a snapshot, so a death that alters the registry can't disturb the loop.
        foreach (var character in Registry.GetAllServerControlled().Where(IsAlive).ToList())
            character.DieOnServer(null, TeamId.None, "End Level Sequence", false);
    }

    /// <summary>
    /// Existence is tested first, so a missing or destroyed character is never asked for its state.
    /// </summary>
    private static bool IsAlive(CharacterGo character) => Exists(character) && !character.IsDead();

    /// <summary>
    /// A team without a player yields no heroes, so its health is 0 and it is neither in combat nor
    /// in the victory area.
    /// </summary>
    private IEnumerable<CharacterGo> GetHeroes(TeamId team) => GetPlayer(team)?.Squad.Members ?? [];
}
