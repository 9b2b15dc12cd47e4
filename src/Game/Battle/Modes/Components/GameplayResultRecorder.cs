using Proto;
using static CombatMaths;

/// <summary>Records which kinds of enemies each side kills, and sums up how a team fared. Server only.</summary>
public class GameplayResultRecorder(GameModeBase gameMode) : GameModeComponent(gameMode)
{
    /// <summary>A trie over sorted trait lists: a node counts the kills of characters with exactly the traits on its path.</summary>
    private sealed class KillCountTreeNode
    {
        public readonly OrderedDictionary<CharacterTrait, KillCountTreeNode> Children = [];
        public int Count;
    }

    private readonly Dictionary<TeamId, KillCountTreeNode> _killCountTreeRoot = [];

    /// <summary>
    /// Heroes, characters without traits and a side's own losses are not recorded. Deaths without a source, such as a boss's at the end of
    /// a staged fight, count for the first player and his allies.
    /// </summary>
    public void OnCharacterDied(CharacterGo? charGo, TeamId sourceTeam)
    {
        if (!Exists(charGo) || charGo.IsPlayerControlled || charGo.Def.Traits.Length == 0)
            return;
        if (sourceTeam != TeamId.None)
        {
            RecordKill(charGo, sourceTeam);
            return;
        }
        var allies = _gameMode.GetTeamMaskFromFilter(TeamId.HeroesA, TargetTeam.HeroesOnSameTeam);
        foreach (var player in _levelGo.LevelScene.Registry.AllPlayers)
        {
            if (IsTeamInMask(player.Team, allies))
                RecordKill(charGo, player.Team);
        }
    }

    public GameplayResult GetGameplayResult(TeamId playerTeam)
    {
        _levelGo.AssertIsServer();
        var result = new GameplayResult
        {
            RemainingHealthPercentage = _gameMode.GetHealthPctLeftForTeamId(playerTeam),
            SecondsToFinishLevel = _gameMode.Timers.GameModeRunningTime,
            ResurrectionStonesUsed = _levelGo.ResurrectionStonesUsed,
            NumOwnHeroDeaths = _gameMode.KillCounter.GetDeathCount(playerTeam),
            OwnHeroStates = { _gameMode.GetHeroStatesForTeamId(playerTeam) },
        };
        CollectKillCount(GetOrCreateTreeNode(playerTeam), [], result);
        return result;
    }

    private void RecordKill(CharacterGo charGo, TeamId sourceTeam)
    {
        if (_gameMode.GetTeamUiAttitude(sourceTeam, charGo.Team) == CharacterGo.UiOwnerAttitude.Friendly)
            return;
        var node = GetOrCreateTreeNode(sourceTeam);
        foreach (var trait in charGo.Def.Traits.Order())
        {
            node.Children.TryAdd(trait, new KillCountTreeNode());
            node = node.Children[trait];
        }
        node.Count++;
    }

    private KillCountTreeNode GetOrCreateTreeNode(TeamId teamId)
    {
        var side = ExpandToTrueTeam(teamId);
        if (!_killCountTreeRoot.TryGetValue(side, out var root))
            _killCountTreeRoot[side] = root = new KillCountTreeNode();
        return root;
    }

    private static void CollectKillCount(KillCountTreeNode node, CharacterTrait[] chain, GameplayResult gameplayResult)
    {
        if (node.Count > 0)
            gameplayResult.KillCounts.Add(new KillCount { EnemyTrait = { chain }, Count = node.Count });
        foreach (var (trait, child) in node.Children)
            CollectKillCount(child, trait == 0 ? chain : [.. chain, trait], gameplayResult);
    }
}
