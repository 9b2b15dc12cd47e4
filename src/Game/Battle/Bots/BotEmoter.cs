/*
 * Rolls for an emote when the battle starts or ends or a character dies, and shows it after a
 * random delay. Other code may also call QueueBotEmote directly. Each trigger goes through it, and
 * there is a single slot for the waiting emote, which Update empties once its time has come. The
 * personality and the chattiness are drawn together at the first trigger and shape the later
 * rolls.
 */
using Morrowen.Utils.Runtime.Extensions;
using Proto;
using Proto.Config;
using static CombatMaths;

namespace Bots;

/// <summary>Lets a server bot in a multiplayer battle react with emotes, as a human opponent would.</summary>
public sealed class BotEmoter(PlayerGo player)
{
    private const float Percent = 0.01f;

    private readonly PlayerGo _player = player;
    /// <summary>
    /// Decided once, so the player and the game mode must be set up before this object is made. A
    /// mode without a descriptor counts as not multiplayer.
    /// </summary>
    private readonly bool _enabled = player.IsServer && player.IsBot && player.LevelScene.GameMode.Descriptor?.IsMultiplayerMode() == true;
    private BotEmotingPersonality? _personality;
    private float _botEmoteChance;

    /// <summary>On the unscaled clock; 0 while no emote waits.</summary>
    private float _nextEmoteAt;
    private EmoteId _nextEmote;
    private bool _hasQueuedBotEmoteGameStart;
    private bool _hasQueuedBotEmoteGameEnd;

    public void Update()
    {
        if (!_enabled)
            return;
        if (!_hasQueuedBotEmoteGameStart && !_player.IsPaused)
        {
            _hasQueuedBotEmoteGameStart = true;
            QueueBotEmote(BotEmoteTrigger.GameStart);
        }
        if (!_hasQueuedBotEmoteGameEnd && _player.LevelScene.GameMode is { IsGameOver: true } mode)
        {
            _hasQueuedBotEmoteGameEnd = true;
            // The winner of a team battle is a mask of several players.
            QueueBotEmote(IsTeamInMask(_player.Team, mode.WinningTeam) ? BotEmoteTrigger.GameEndWon : BotEmoteTrigger.GameEndLost);
            // Must follow the final roll. A positive reaction chance times minus infinity stays
            // minus infinity, so later rolls fail, while the emote already queued is still shown.
            _botEmoteChance = float.NegativeInfinity;
        }
        if (_nextEmoteAt > 0 && Clock.UnscaledTime > _nextEmoteAt)
        {
            _player.OnCmdShowEmoteIcon(_nextEmote);
            _nextEmoteAt = 0;
        }
    }

    public void OnCharacterDied(CharacterGo target, CharacterGo? killer, TeamId sourceTeam)
    {
        if (!_enabled)
            return;
        var isHero = IsTeamInMask(target.Team, TeamId.AllHeroes);
        // The bot's own losses come first, whoever caused them. A death that involves its side
        // neither as victim nor as source gets no reaction.
        if (IsOnOwnSide(target.Team))
            QueueBotEmote(isHero ? BotEmoteTrigger.LostOwnHero : BotEmoteTrigger.LostOwnCommonNpc);
        else if (IsOnOwnSide(sourceTeam))
            QueueBotEmote(isHero ? BotEmoteTrigger.KilledOpponentHero : BotEmoteTrigger.KilledOpponentCommonNpc);
    }

    /// <summary>An emote that this queues replaces one that is still waiting.</summary>
    public void QueueBotEmote(BotEmoteTrigger trigger)
    {
        if (!_enabled || _player.LevelScene.GameConfiguration.BotEmoting is not { } emoting)
            return;
        _personality ??= DrawPersonality(emoting);
        // With a chattiness of 0.5 and a Chance of 40 the limit is 0.5 * 0.4 = 0.2, so only rolls
        // below 0.2 lead to an emote. A failed roll returns here and leaves a waiting emote
        // untouched.
        if (
            _personality?.Triggers.FirstOrDefault(candidate => candidate.Trigger_ == trigger) is not { } reaction
            || Rng.Value() >= _botEmoteChance * (reaction.Chance * Percent)
            || reaction.Emotes.GetRandomFromWeightedList(static emote => emote!.Weight, null) is not { } drawn
        )
            return;
        _nextEmoteAt = Clock.UnscaledTime + Rng.Range(emoting.MinActionToEmoteDelay, emoting.MaxActionToEmoteDelay);
        _nextEmote = drawn.Emote_;
    }

    private bool IsOnOwnSide(TeamId team) =>
        _player.LevelScene.GameMode.GetTeamUiAttitude(_player.Team, team) == CharacterGo.UiOwnerAttitude.Friendly;

    private BotEmotingPersonality? DrawPersonality(BotEmoting emoting)
    {
        var personality = emoting.Personalities.GetRandomFromWeightedList(static candidate => candidate!.Weight, null);
        // Turns a percentage into a fraction: a draw of 50 becomes 0.5. The cast makes the range
        // one of floats, so values between whole numbers can come up too.
        _botEmoteChance = Rng.Range((float)emoting.MinChattiness, emoting.MaxChattiness) * Percent;
        if (personality is not null)
            Log.Bot.Log($"has {personality.Name} emote personality with {_botEmoteChance} chattiness");
        return personality;
    }
}
