/*
 * Runs the bot that plays for a player, on the server for bot players and on a client for
 * autoplay. SetUpBotObjects must come first: it picks a personality from the configuration and
 * builds the picker, which chooses actions, and the runner, which carries them out. TickBot then
 * chooses and starts actions, and UpdateBot moves a running one along. Until set-up, and where
 * ShouldRunBot was false at that time, the bot objects are null and these calls do nothing.
 */
using Bots;
using Proto.Config;
using static PlayerGo;
using Template = Proto.Config.BotGameplayPersonalityTemplates.Types.Template;
using TemplateRef = Proto.Config.BotGameplayPersonalityTemplates.Types.TemplateRefDef;

/// <summary>The computer that plays for a player.</summary>
public sealed class BotPlayComponent(PlayerGo player) : PlayerComponentBase(player)
{
    private BotData? _botData;
    private BotCalibration? _botCalibration;
    private BotActionPicker? _botActionPicker;
    private BotActionRunner? _botActionRunner;
    private BotEmoter? _botEmoter;
    private string _botTemplateId = "";

    public BotData? BotData => _botData;
    public BotCalibration? BotCalibration => _botCalibration;
    public BotActionPicker? BotActionPicker => _botActionPicker;
    public BotActionRunner? BotActionRunner => _botActionRunner;

    public string BotTemplateId
    {
        get => _botTemplateId;
        set => _botTemplateId = value;
    }

    public static Template? GetBotTemplateFromConfig(string id, BotGameplay botConfig) =>
        botConfig.PersonalityTemplates?.Templates.FirstOrDefault(template => template.Id == id);

    /// <summary>
    /// Checked again on every tick and update, not just at set-up, so switching autoplay off stops
    /// a client's bot although its objects remain.
    /// </summary>
    public bool ShouldRunBot() =>
        _player.IsServer ? _player.IsBot : _player.IsLocalPlayer && (_player.GameMode.IsAutoPlayEnabled || _player.ClientUseBotInArena);

    public void SetUpBotObjects()
    {
        if (!ShouldRunBot())
            return;
        var config = _player.LevelScene.GameConfiguration.BotGameplay ?? new BotGameplay();
        // Also sets _botTemplateId, which the error below prints, so it has to come first. An
        // empty configuration still works and leads to the built-in personality.
        var personality = CreateBotPersonalityFromTemplate(_player.BotTemplate, config);
        if (!personality.UseOldAlgorithm && (config.Calibration is null || personality.ScoreModifiers is null))
            Log.Bot.Error($"Bot personality '{_botTemplateId}' lacks the calibration or its score modifiers; using neutral ones");

        _botData = new BotData();
        _botCalibration = config.Calibration ?? new BotCalibration();
        _botActionPicker = new BotActionPicker(personality, config, _player);
        _botActionRunner = new BotActionRunner(_player);
        _botEmoter = new BotEmoter(_player);
    }

    /// <summary>
    /// Tries the template given directly or by id, then the default template if that finds nothing.
    /// A template that is found but has no base personality goes straight to the built-in one.
    /// </summary>
    public BotGameplayPersonality CreateBotPersonalityFromTemplate(TemplateRef? refDef, BotGameplay botConfig)
    {
        var template = refDef?.ReferenceCase switch
        {
            TemplateRef.ReferenceOneofCase.TemplateDef => refDef.TemplateDef,
            TemplateRef.ReferenceOneofCase.TemplateId => GetBotTemplateFromConfig(refDef.TemplateId, botConfig),
            _ => null,
        };
        template ??= GetBotTemplateFromConfig(DefaultBotTemplateId, botConfig);
        if (template?.BasePersonality is null)
        {
            Log.Bot.Error($"The configuration has no bot personality '{template?.Id ?? DefaultBotTemplateId}'; using the built-in one");
            template = new Template
            {
                Id = DefaultBotTemplateId,
                BasePersonality = new() { UseOldAlgorithm = true, SkillLevel = 0.5f },
            };
        }
        _botTemplateId = template.Id;
        // A copy, because the next line changes the skill level and the template in the
        // configuration is shared.
        var personality = template.BasePersonality.Clone();
        var error = template.SkillLevelError;
        // Varies the skill between bots of one template and keeps it within 0 to 1: a level of 0.9
        // with a draw of 0.15 gives 1.05, which becomes 1.
        personality.SkillLevel = Math.Clamp(personality.SkillLevel + MathTools.RandomGauss(-error, error), 0, 1);
        return personality;
    }

    /// <summary>Ends the bot's drag, so that the user can take over.</summary>
    public void CancelBotAction() => _botActionRunner?.CancelIfRunning();

    public void EmoteOnCharacterDied(CharacterGo target, CharacterGo? source, CombatMaths.TeamId sourceTeam) =>
        _botEmoter?.OnCharacterDied(target, source, sourceTeam);

    public void TickBot()
    {
        if (_botActionRunner is not { } runner || _botActionPicker is not { } picker || !ShouldRunBot())
            return;
        // Both tick on clients too, ahead of the server-only part, so their state stays current
        // wherever the bot runs.
        runner.Tick();
        picker.Tick();
        // A client's scene decides when its bot may act.
        if (!_player.IsServer)
            return;
        picker.SetGameProperties(_player.CameraRectForAutoPlay, spellsAllowed: true, specialsAllowed: true);
        var action = picker.GetBotAction();
        // The picker may find nothing worth doing; then no new action is started in this tick.
        if (!action.IsNone())
            runner.RunBotAction(action, runner.CreateArenaBotParams(action));
    }

    public void UpdateBot()
    {
        if (_botActionRunner is not null && !_player.IsPaused && ShouldRunBot())
            _botActionRunner.Update();
        // Outside the condition, so emotes are still updated during a pause or while the bot is
        // not playing.
        _botEmoter?.Update();
    }
}
