/*
 * Lets a developer pick a bot template for one seat and holds the pick in _currentTemplate until
 * OK writes it to the player model. SetUp has to follow Open, because it sets the seat, fills the
 * dropdown and loads the stored choice. SetUp, the toggle and the dropdown all go through Choose,
 * which brings the widgets in line with the pick. Leaving by the back button stores nothing.
 */
using Brightoak.UI;
using TemplateRef = Proto.Config.BotGameplayPersonalityTemplates.Types.TemplateRefDef;

/// <summary>Chooses the bot that plays a seat of developers' battles. The choice stays in the player model; nothing is sent.</summary>
public sealed class DevBotModal : Modal, ITemplate
{
    public enum Player
    {
        PlayerOne = 0,
        PlayerTwo = 1,
    }

    private readonly TemplateRef _fallbackTemplate = new() { TemplateId = PlayerGo.DefaultBotTemplateId };
    /// <summary>
    /// In the same order as the options of the dropdown, whose index is used to look up the id.
    /// </summary>
    private readonly List<string> _presetTemplateIds = [];
    private Label _subTitle = null!;
    private Toggle _botToggle = null!;
    private DropDown _presetDropdown = null!;
    private Player _player;

    /// <summary>Null for no bot.</summary>
    private TemplateRef? _currentTemplate;

    /// <summary>
    /// Null without developer progress. Reading a template then gives null, and storing one does
    /// nothing.
    /// </summary>
    private static Proto.Player.Progress.GameProgress.Types.DevProgress? Progress => Init.Instance.Player.GameProgress.DevProgress;

    public static DevBotModal Open() => OpenModal<DevBotModal>();

    public void Build(UiRect root)
    {
        var body = Frame(DevText.Of("Bot"), tone: Tone.Blue);
        _subTitle = body.Literal(TextRole.Body, "");
        _botToggle = body.Toggle(DevText.Of("Use a bot"), OnToggleUseBot);
        _presetDropdown = body.DropDown(400);
        _presetDropdown.ValueChanged.Add(OnSelectPresetDropdown);
        body.Button(ButtonRole.Confirm, LocalizationEntries.UI_OK, OnClickOk);
    }

    public void SetUp(Player player)
    {
        _player = player;
        _presetTemplateIds.Clear();
        _presetTemplateIds.AddRange(
            Init.Instance.Player.GameConfiguration!.BotGameplay.PersonalityTemplates.Templates.Select(static template => template.Id)
        );
        _presetDropdown.ClearOptions();
        _presetDropdown.AddOptions(_presetTemplateIds);
        // With nothing stored, the first seat stays with the local player, while the second gets
        // the default bot.
        Choose(GetDevBotTemplate() ?? (player == Player.PlayerOne ? null : _fallbackTemplate));
    }

    public TemplateRef? GetDevBotTemplate() => _player == Player.PlayerOne ? Progress?.DevBotTemplate1 : Progress?.DevBotTemplate2;

    public void SetDevBotTemplate(TemplateRef? templateRef)
    {
        if (_player == Player.PlayerOne)
            Progress?.DevBotTemplate1 = templateRef;
        else
            Progress?.DevBotTemplate2 = templateRef;
    }

    public override void OnBackPressed() => OnClosePressed();

    private void OnToggleUseBot(bool on) => Choose(on ? _fallbackTemplate : null);

    private void OnSelectPresetDropdown(int index) => Choose(new TemplateRef { TemplateId = _presetTemplateIds[index] });

    private void Choose(TemplateRef? template)
    {
        _currentTemplate = template;
        _subTitle.Text = _player == Player.PlayerOne ? $"{_player} (plays instead of the local player!)" : $"{_player}";
        // Only the first seat can go without a bot, so the second is not offered the toggle.
        _botToggle.Object.SetActive(_player == Player.PlayerOne);
        // Set silently, since a reported change would lead back into Choose through
        // OnToggleUseBot.
        _botToggle.SetSilently(template is not null);
        _presetDropdown.Object.SetActive(template is not null);
        // A stored id that the configuration doesn't list gives index -1. _currentTemplate still
        // holds that id, and OK stores it unchanged.
        if (template is not null)
            _presetDropdown.SetSilently(_presetTemplateIds.IndexOf(template.TemplateId));
    }

    private void OnClickOk()
    {
        SetDevBotTemplate(_currentTemplate);
        Close();
    }
}
