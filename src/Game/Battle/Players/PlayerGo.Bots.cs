/*
 * Builds a player's bot from the configuration and runs it. SetUpBotObjects creates the bot's
 * objects together, or none of them if ShouldRunBot is false; the fields then stay null and the
 * other methods do nothing. TickBot makes the decisions: on the server it asks the picker for an
 * action and hands it to the runner. UpdateBot carries the running action and the emotes forward.
 */
using Bots;
using Proto.Config;
using Template = Proto.Config.BotGameplayPersonalityTemplates.Types.Template;
using TemplateRef = Proto.Config.BotGameplayPersonalityTemplates.Types.TemplateRefDef;

// A bot plays on the server for a computer-run player, and on a client for the local player while auto-play is on.
public sealed partial class PlayerGo
{
    public const string DefaultBotTemplateId = "old_bot";

    private BotData? _botData;
    private BotCalibration? _botCalibration;
    private BotActionPicker? _botActionPicker;
    private BotActionRunner? _botActionRunner;
    private BotEmoter? _botEmoter;

    public BotData? BotData => _botData;
    public BotCalibration? BotCalibration => _botCalibration;
    public BotActionPicker? BotActionPicker => _botActionPicker;
    public BotActionRunner? BotActionRunner => _botActionRunner;

    /// <summary>
    /// Null if there are no templates or none has the id; of duplicates the first wins.
    /// </summary>
    public static Template? GetBotTemplateFromConfig(string id, BotGameplay botConfig) =>
        botConfig.PersonalityTemplates?.Templates.FirstOrDefault(template => template.Id == id);

    /// <summary>
    /// Asked again on each tick and update, because on a client the answer depends on the auto-play
    /// setting.
    /// </summary>
    public bool ShouldRunBot() => IsServer ? IsBot : IsLocalPlayer && (GameMode.IsAutoPlayEnabled || ClientUseBotInArena);

    public void SetUpBotObjects()
    {
        if (!ShouldRunBot())
            return;
        var config = LevelScene.GameConfiguration.BotGameplay ?? new BotGameplay();
        var personality = CreateBotPersonalityFromTemplate(BotTemplate, config);
        // Only logs: setup goes on with an empty calibration. The template id in the message was
        // set by the call above, so it names the template really used.
        if (!personality.UseOldAlgorithm && (config.Calibration is null || personality.ScoreModifiers is null))
            Log.Bot.Error($"Bot personality '{_botTemplateId}' lacks the calibration or its score modifiers; using neutral ones");

        _botData = new BotData();
        _botCalibration = config.Calibration ?? new BotCalibration();
        _botActionPicker = new BotActionPicker(personality, config, this);
        _botActionRunner = new BotActionRunner(this);
        _botEmoter = new BotEmoter(this);
    }

    public BotGameplayPersonality CreateBotPersonalityFromTemplate(TemplateRef? refDef, BotGameplay botConfig)
    {
        var template = refDef?.ReferenceCase switch
        {
            TemplateRef.ReferenceOneofCase.TemplateDef => refDef.TemplateDef,
            TemplateRef.ReferenceOneofCase.TemplateId => GetBotTemplateFromConfig(refDef.TemplateId, botConfig),
            _ => null,
        };
        // Covers a missing reference as well as an id that the configuration does not know.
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
        // The copy keeps the random skill error out of the shared configuration, where it would
        // add up from bot to bot.
        var personality = template.BasePersonality.Clone();
        var error = template.SkillLevelError;
        // A skill of 0.5 with a draw of 0.07 becomes 0.57; 0.95 with a draw of 0.1 is cut to 1.
        personality.SkillLevel = Math.Clamp(personality.SkillLevel + MathTools.RandomGauss(-error, error), 0, 1);
        return personality;
    }

    /// <summary>Ends the bot's drag, so that the user can take over.</summary>
    public void CancelBotAction() => _botActionRunner?.CancelIfRunning();

    public void EmoteOnCharacterDied(CharacterGo target, CharacterGo? source, CombatMaths.TeamId sourceTeam) =>
        _botEmoter?.OnCharacterDied(target, source, sourceTeam);

    private void TickBot()
    {
        if (_botActionRunner is not { } runner || _botActionPicker is not { } picker || !ShouldRunBot())
            return;
        runner.Tick();
        picker.Tick();
        // A client's scene decides when its bot may act.
        if (!IsServer)
            return;
        // The picker needs the current view and permissions before it is asked for an action.
        picker.SetGameProperties(CameraRectForAutoPlay, spellsAllowed: true, specialsAllowed: true);
        var action = picker.GetBotAction();
        if (!action.IsNone())
            runner.RunBotAction(action, runner.CreateArenaBotParams(action));
    }

    private void UpdateBot()
    {
        // A pause stops the running action but not the emotes.
        if (_botActionRunner is not null && !IsPaused && ShouldRunBot())
            _botActionRunner.Update();
        _botEmoter?.Update();
    }
}
