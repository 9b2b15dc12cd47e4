/*
 * Ends a battle and settles whether a lost one goes on. On the server DoEndGame sends the result
 * with each hero's statistics and requests the next phase; on a client ReadGameOver takes the same
 * record apart in the same order. The player's choice in the modal goes through
 * AnswerContinueOffer back to the server, where OnContinue either resumes the battle or completes
 * it. The writing and reading methods are mirror images and must change together.
 */
using Network;
using Proto;
using static CombatMaths;
using Phase = LevelPhase.Phase;

/// <summary>The game-over record, and the offer to continue a lost battle.</summary>
public sealed partial class LevelGo
{
    /// <summary>
    /// Does nothing on a client, which learns of the end from the command instead.
    /// </summary>
    public void DoEndGame()
    {
        if (IsClient)
            return;
        Log.Level.Log("Server: Game Over");
        _hasSentGameOver = true;
        // Read once, so that the offer sent to the clients and the phase requested below agree.
        var canContinue = GameMode.CanContinueFromGameOver;
        var command = BuildCommand(CmdGameover)
            .WriteBool(canContinue)
            .WriteUInt((uint)GameMode.WinningTeam)
            .WriteInt(Registry.AllPlayers.Count);
        foreach (var player in Registry.AllPlayers)
        {
            // NumMembers must equal the number of heroes that the loop below writes, because the
            // reader relies on it to find where the next part starts. A squad of three gives the
            // count 3, then three times an id and ten statistics.
            command.WriteSyncedObjectId(player.SyncedObjectId).WriteInt(player.Squad.NumMembers);
            foreach (var hero in player.Squad.Members)
                WriteHeroStats(command.WriteSyncedObjectId(hero.SyncedObjectId), hero.Analytics);
            command.WriteProtoObject(GameMode.GameplayResultRecorder!.GetGameplayResult(player.Team));
        }
        // The game mode's own data comes last, after all players, and ReadGameOver reads it there.
        GameMode.OnSerializeAnalyticsAtAGameOver(command);
        command.Send();
        Log.Level.Log($"Send CmdGameover canContinue={canContinue}, winningTeam={GameMode.WinningTeam} ");
        GameMode.LevelPhase.RequestPhase(canContinue ? Phase.GameOver : Phase.Completed);
    }

    public void ShowContinueModal()
    {
        Log.Level.Log("ShowContinueModal");
        _continueModal = ContinueModal.Open().Setup(GameMode.Timers.GetTimeForContinueModal());
        _continueModal.onContinue = () => AnswerContinueOffer(true);
        _continueModal.onCancel = () => AnswerContinueOffer(false);
    }

    /// <summary>Tells the server whether the lost battle goes on.</summary>
    public void AnswerContinueOffer(bool accept)
    {
        // Can be null, in which case the answer is still sent, but there is no cleanup and no
        // sound.
        var scene = ClientLevelScene;
        if (accept)
            scene?.CleanupAfterGameplayContinue();
        BuildCommand(CmdContinue).WriteBool(accept).Send();
        if (!accept)
            return;
        // Counts the stone on the answering side; the server counts it in OnContinue once it has
        // accepted the answer.
        ResurrectionStonesUsed++;
        if (scene is not null)
            GlobalAudioHandler.Instance?.UseResurrectionStone();
    }

    private void OnContinue(bool accept)
    {
        // An answer counts only while the battle waits in the game-over phase and the mode still
        // allows going on. A late or repeated one is dropped once the phase has changed.
        if (GameMode.LevelPhase.CurrentPhase != Phase.GameOver || !GameMode.CanContinueFromGameOver)
            return;
        if (!accept)
        {
            GameMode.LevelPhase.RequestPhase(Phase.Completed);
            return;
        }
        GameMode.OnContinueFromGameover();
        // The battle runs again, so its end no longer counts as sent.
        _hasSentGameOver = false;
        GameMode.LevelPhase.RequestPhase(Phase.Running);
        ResurrectionStonesUsed++;
    }

    private void ReadGameOver(TypedBinaryReader r)
    {
        var canContinue = r.ReadBool();
        var winningTeam = (TeamId)r.ReadUInt();
        Log.Level.Log($"Received CmdGameover canContinue={canContinue}, winningTeam={winningTeam} didWin={IsLocalPlayerIn(winningTeam)} ");
        for (var players = r.ReadCount(); players > 0; players--)
        {
            var player = FindSyncedObjectWithId<PlayerGo>(r.ReadSyncedObjectId());
            for (var heroes = r.ReadCount(); heroes > 0; heroes--)
            {
                var hero = FindSyncedObjectWithId<CharacterGo>(r.ReadSyncedObjectId());
                // An unknown hero's values still have to be read.
                ReadHeroStats(r, hero?.Analytics ?? new AnalyticsData(null!));
            }
            // Read before the player is checked: an unknown player's result is dropped, but it
            // must be consumed for the next player to be read correctly.
            var result = r.ReadProtoObject<GameplayResult>();
            if (Exists(player))
                GameMode.SetCachedGameplayResult(player.Team, result);
        }
        GameMode.OnDeserializeAnalyticsAtGameOver(r);
    }

    /// <summary>
    /// Eight floats, then the soul's id as an unsigned integer and its tier. A statistic added here
    /// must be added at the same place in ReadHeroStats, or all values after it are misread.
    /// </summary>
    private static void WriteHeroStats(CommandBuilder w, AnalyticsData stats) =>
        w.WriteFloat(stats.DamageDealt)
            .WriteFloat(stats.DamageReceived)
            .WriteFloat(stats.DamageDealtAbilities)
            .WriteFloat(stats.DamageDealtCritical)
            .WriteFloat(stats.Defense)
            .WriteFloat(stats.Protection)
            .WriteFloat(stats.CritChance)
            .WriteFloat(stats.MaxHitpoints)
            .WriteUInt((uint)stats.HeroSoulId)
            .WriteInt(stats.HeroSoulTier);

    /// <summary>
    /// Overwrites the given statistics in place, so a known hero ends up with the server's values.
    /// </summary>
    private static void ReadHeroStats(TypedBinaryReader r, AnalyticsData stats)
    {
        stats.DamageDealt = r.ReadFloat();
        stats.DamageReceived = r.ReadFloat();
        stats.DamageDealtAbilities = r.ReadFloat();
        stats.DamageDealtCritical = r.ReadFloat();
        stats.Defense = r.ReadFloat();
        stats.Protection = r.ReadFloat();
        stats.CritChance = r.ReadFloat();
        stats.MaxHitpoints = r.ReadFloat();
        stats.HeroSoulId = (HeroSoulId)r.ReadUInt();
        stats.HeroSoulTier = r.ReadInt();
    }

    /// <summary>
    /// False while there is no local player. The winner is treated as a mask, so it may cover
    /// several teams.
    /// </summary>
    private bool IsLocalPlayerIn(TeamId mask) => LocalPlayer is { } player && IsTeamInMask(player.Team, mask);
}
