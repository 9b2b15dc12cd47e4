/*
 * Draws a debug overlay over levels. Build has to run first, because it creates the labels that
 * the other methods look up by screen. From then on OnUpdate polls the keys each frame, lets
 * SetScreen open or close a screen, and rewrites the text of the open one from live data. The game
 * mode and the character come from callers through AssignGameMode and ShowCharacterStats and are
 * kept for these refreshes. The ping read-out is apart from the screens and depends on SetPing
 * alone.
 */
using System.Text;
using Brightoak.UI;
using static CombatMaths;
using Cheats = CheatManagerGo.StateCheats;
using Intent = DebugInputIntents.Intent;

/// <summary>An overlay for battles, with one of four screens of text and a warning about high ping. It outlives scenes.</summary>
public sealed class DebugPanel : Component, ITemplate
{
    private const float PingStickyTime = 1.5f;
    private const int SortingOrder = 100;

    /// <summary>
    /// The order is a rule: Build makes one panel for each entry, and ToScreenIndex turns a screen
    /// into its enum value minus 1. GameModeInfo, with value 4, must therefore be the fourth entry,
    /// at index 3. The table also supplies the lines of the help text.
    /// </summary>
    private static readonly (Intent Intent, Key Key, DebugScreen Screen)[] s_keys =
    [
        (Intent.LevelHelp, Key.F1, DebugScreen.HelpInfo),
        (Intent.CharacterStats, Key.F2, DebugScreen.CharacterStats),
        (Intent.ShowEnabledCheats, Key.F3, DebugScreen.EnabledCheatsInfo),
        (Intent.ShowGameModeInfo, Key.F4, DebugScreen.GameModeInfo),
    ];

    private static readonly (Cheats Cheat, string Label)[] s_cheats =
    [
        (Cheats.OneShotKills, "One Shot Kill:"),
        (Cheats.FreeSpecialAbilities, "Free Special Abilities:"),
        (Cheats.FreeSpells, "Free Spells:"),
        (Cheats.GodMode, "Godmode:"),
        (Cheats.Blind, "Blind:"),
        (Cheats.Crits100, "100% Crits:"),
    ];

    public Label PingText = null!;

    /// <summary>The label of each screen but <see cref="DebugScreen.None"/>. Its parent is the screen.</summary>
    private Label[] _screens = null!;
    private CharacterGo? _currentlyShownHeroStats;
    private GameModeBase? _gameModePlayed;
    /// <summary>
    /// Time left for the ping read-out, in the unit of Clock.Delta. It goes on falling below zero
    /// while the ping is low; SetPing only asks whether it is above zero.
    /// </summary>
    private float _pingTimerSticky;

    public DebugScreen CurrentScreen { get; private set; }
    public Label EnabledCheatsText => TextOf(DebugScreen.EnabledCheatsInfo);
    public Label StatsText => TextOf(DebugScreen.CharacterStats);
    public bool HasCharacterBeenSet => Exists(_currentlyShownHeroStats);

    public static string GetCheatsEnabledColor(bool isEnabled) => isEnabled ? "#00F50B" : "#F5000B";

    /// <summary>
    /// Builds rich text with one coloured line for each value, read from the character at the time
    /// of the call, so a caller that wants live numbers has to call it again.
    /// </summary>
    public static string CreateCharacterStatsText(CharacterGo character)
    {
        var level = character.Level;
        var power = character.GetRegularAttackPower();
        var text = new StringBuilder($"<u>Character Stats - {character.TypeId} </u>\n");
        void Add(string color, string title, object value) => text.Append($"<color={color}>{title}</color>: {value}\n");
        void AddAttack(string color, string kind, AbilityDef? ability, Combat.PowerTags tags)
        {
            // A character without this ability gets no lines for it, whereas an ability without a
            // power definition still gets both lines, with a damage of 0.
            if (ability is null)
                return;
            Add(color, $"{kind} Attack Damage", ability.GetPowerDef() is { } attack ? character.CalculateAttack(attack, level, tags) : 0);
            Add(color, $"{kind} Attack Recovery Time", CalculateScaledRecoverTime(ability, level));
        }

        Add("#00F50B", "Health", $"{character.Hitpoints}/{character.MaxHitpoints}");
        Add("#2C62FF", "Defense", character.CalculateDefense(ignoreSideEffects: false));
        Add("#2C62FF", "Magical Defense", character.CalculateMagicalDefense(ignoreSideEffects: false, ignoreStatBonuses: false));
        // Without a regular attack power there is nothing to scale, so both critical lines show 0.
        Add("#FFD56F", "Critical Chance", power is null ? 0 : CalculateScaledCritChance(power, level));
        Add("#FFD56F", "Critical Damage", power is null ? 0 : CalculateScaledCritDamageMultiplier(power, level));
        AddAttack("#FF4A76", "Regular", character.RegularAttack, Combat.PowerTags.RegularAttack);
        AddAttack("#FC953F", "Special", character.SpecialAbility, Combat.PowerTags.SpecialAbility);
        return text.ToString();
    }

    public void Build(UiRect root)
    {
        var canvas = root.MakeCanvas();
        canvas.Camera = Init.Instance.UICamera;
        canvas.SortingOrder = SortingOrder;
        KeepAcrossScenes(Object);
        var column = root.Column(align: Anchor.Top).Padding(24, 130, 24, 0);
        PingText = column.Number("").Hidden();
        _screens = [.. s_keys.Select(_ => column.Panel(PanelStyle.Dark).Literal(TextRole.Caption, "").Left())];
        // The help text depends only on the key table, so it is written once here and OnUpdate
        // doesn't refresh it. A line reads like "F1: HelpInfo".
        TextOf(DebugScreen.HelpInfo).Text = string.Join("\n", s_keys.Select(static entry => $"{entry.Key}: {entry.Screen}"));
        HideAllScreens();
    }

    /// <summary>Choosing the screen that is shown closes it.</summary>
    public void SetScreen(DebugScreen newScreen)
    {
        HideAllScreens();
        // CurrentScreen still holds the old screen here, which makes the toggle work: F2 pressed
        // twice goes from None to CharacterStats and back to None.
        CurrentScreen = newScreen == CurrentScreen ? DebugScreen.None : newScreen;
        if (CurrentScreen != DebugScreen.None)
            SetShown(CurrentScreen, true);
    }

    /// <summary>
    /// Switches off the parent of each label, so the panel behind the text goes too. CurrentScreen
    /// stays as it is, and SetScreen needs that for its comparison.
    /// </summary>
    public void HideAllScreens() => Array.ForEach(_screens, static text => text.Transform.Parent!.Object.SetActive(false));

    public void AssignGameMode(GameModeBase gameMode) => _gameModePlayed = gameMode;

    public void ShowCharacterStats(CharacterGo character)
    {
        // Kept so that OnUpdate can rebuild the text while the stats screen is open. This call
        // fills the label but doesn't open the screen.
        _currentlyShownHeroStats = character;
        StatsText.Text = $"{CreateCharacterStatsText(character)}\n{character.GetDebugString(includeLog: true)}";
    }

    public void ShowEnabledCheats()
    {
        // Sets the panels directly and leaves CurrentScreen alone, so a caller can show the cheats
        // without going through SetScreen. OnUpdate repeats this each frame while the screen is
        // chosen.
        SetShown(DebugScreen.EnabledCheatsInfo, true);
        SetShown(DebugScreen.HelpInfo, false);
        SetShown(DebugScreen.CharacterStats, false);
        EnabledCheatsText.Text =
            "<u>Cheats Enabled:\n</u>"
            + string.Concat(
                from entry in s_cheats
                let isOn = CheatManagerGo.GetCheat(entry.Cheat)
                select $"<color={GetCheatsEnabledColor(isOn)}>{entry.Label}{isOn}</color>\n"
            );
    }

    public void ShowGameModeInfo()
    {
        // Until a game mode has been assigned, the label keeps the text it has.
        if (_gameModePlayed is not null)
            TextOf(DebugScreen.GameModeInfo).Text = _gameModePlayed.GetDebugPanelInfo();
    }

    /// <summary>Call it every frame. The read-out stays up for a while after the ping has dropped.</summary>
    public void SetPing(float pingTime, float threshold)
    {
        // A ping above the threshold refills the timer, and any other ping lets it run down. With
        // a threshold of 0.2, a ping of 0.25 shows "250 ms"; when it drops to 0.05, the text
        // follows to "50 ms" and stays until the 1.5 have run out.
        _pingTimerSticky = pingTime > threshold ? PingStickyTime : _pingTimerSticky - Clock.Delta;
        PingText.Object.SetActive(_pingTimerSticky > 0);
        if (_pingTimerSticky > 0)
            PingText.Text = $"{(int)(pingTime * 1000)} ms";
    }

    protected override void OnUpdate()
    {
        if (!Init.ClientInterface.IsInLevelScene)
            return;
        // When no key is down, Array.Find returns a default tuple whose Screen is None, because
        // None is 0, and the pattern doesn't match. If two keys go down in one frame, the earlier
        // table entry wins.
        if (
            Array.Find(s_keys, static entry => Init.DebugInput.CheckKeyDown(entry.Intent, entry.Key)).Screen
            is not DebugScreen.None
                and var chosen
        )
            SetScreen(chosen);
        if (CurrentScreen == DebugScreen.GameModeInfo)
            ShowGameModeInfo();
        else if (CurrentScreen == DebugScreen.EnabledCheatsInfo)
            ShowEnabledCheats();
        else if (CurrentScreen == DebugScreen.CharacterStats && HasCharacterBeenSet)
            ShowCharacterStats(_currentlyShownHeroStats!);
    }

    private void SetShown(DebugScreen screen, bool shown) => TextOf(screen).Transform.Parent!.Object.SetActive(shown);

    /// <summary>
    /// None would give index -1 and throw, so callers have to rule it out first, as SetScreen does.
    /// </summary>
    private Label TextOf(DebugScreen screen) => _screens[screen.ToScreenIndex()];
}
