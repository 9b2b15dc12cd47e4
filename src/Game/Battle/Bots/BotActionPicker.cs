/*
 * Runs a bot's choice of action as a loop over fixed steps. SetGameProperties supplies the view
 * and the permissions, Tick advances the modules and then either runs a full cycle or aims a
 * source ahead of it, and GetBotAction hands out the result. Hero specials go straight onto the
 * list of candidates, while spells first compete among themselves, so a cycle adds at most one
 * spell. Three things carry over between steps: the waiting action, which blocks new cycles until
 * it is taken, the buffer of actions aimed early, and the spell being saved for.
 */
using CharacterAssets;
using Morrowen.Utils.Runtime.Extensions;
using Proto;
using Proto.Config;

namespace Bots;

/// <summary>
/// Decides what a bot does next. Twice a second it aims and scores whatever its modules let through, and picks one of the acceptable
/// actions at random. A personality may ask for the old, hand-written algorithm instead.
/// </summary>
public sealed partial class BotActionPicker
{
    public const float BotCycleTime = 0.5f;
    public const int NumActionsToResolvePerOffCycleTick = 1;
    /// <summary>
    /// A longer stretch would aim more sources in advance, but at older targets. With steps of 0.02
    /// s, for example, it leaves room for about five sources.
    /// </summary>
    public const float MaxTimeToNextCycleToResolveActions = 0.1f;

    private readonly BotGameplayPersonality _personality;
    private readonly PlayerGo _player;
    private readonly List<BotAction> _actionsToRun = [];
    private readonly List<ActionSource> _spellsToCompare = [];
    private readonly ActionScoreResults _spellScores = new();
    private readonly ActionGate _overallGate = new("overall_gate", ActionGate.Neutral);
    private readonly ActionResolver _actionResolver;
    private readonly ActionTargetHierarchy _targetHierarchy;
    private readonly ActionCustomRules _customRules;
    private readonly ActionCooldowns _cooldowns;
    private readonly ActionTiming _timing;
    private readonly List<ActionSource> _heroActionSources;
    private readonly OrderedDictionary<SpellTypeId, ActionSource> _spellActionSources = [];
    private readonly ActionBuffer _actionBuffer = new("buffer");
    private readonly ActionSaver _actionSaver;

    /// <summary>The module tree in the order of its walk. It is walked every step, but grows only with a new spell.</summary>
    private readonly List<ActionPickerModuleBase> _walk;
    private bool _spellsAllowed;
    private bool _specialsAllowed;
    private Rect _visibleRect;
    private BotAction _chosenBotAction;
    private float _timeUntilNextCycle;
    private int _cycleCount;

    /// <summary>Null unless there is a listener, so that the lines are not even built.</summary>
    private ActionPickerLog.LogEntry? _currentLogEntry;

    public BotActionPicker(BotGameplayPersonality personality, BotGameplay config, PlayerGo player)
    {
        _personality = personality;
        _player = player;
        var calibration = player.BotCalibration!;
        _actionResolver = new ActionResolver("action_resolver", personality, player);
        _targetHierarchy = new ActionTargetHierarchy("target_hierarchy", personality, config);
        _customRules = new ActionCustomRules("custom_rules", personality);
        _cooldowns = new ActionCooldowns("cooldowns", player, personality, calibration);
        _timing = new ActionTiming("timing", player, personality);
        // Built once from the squad as it stands now and not rebuilt later, so the squad must be
        // filled before the picker is made.
        _heroActionSources =
        [
            .. player.Squad.Members.Select(static hero => ActionSource.CreateHero($"action_source_hero_{hero.Def.CharTypeId}", hero)),
        ];
        _actionSaver = new ActionSaver(calibration);
        // Has to follow the assignments above, because GetModules reads those fields. No spell has
        // been seen yet, so only GetSpellSource adds spell modules to the walk.
        _walk = [.. GetAllNestedModules()];
        foreach (var extension in _walk.OfType<ActionPickerExtensionModuleBase>())
            extension.Initialize(personality);
    }

    public ActionGate OverallGate => _overallGate;

    /// <summary>
    /// Only a running spell blocks the choice of another; a running hero special does not. A player
    /// without a runner counts as not casting, since null differs from true.
    /// </summary>
    private bool MayPickSpells => _spellsAllowed && _player.BotActionRunner?.IsRunningActionOfType(BotAction.ActionType.CastSpell) != true;

    /// <summary>
    /// Until the first call both flags are false, so cycles find neither specials nor spells. The
    /// values stay in force until the next call.
    /// </summary>
    public void SetGameProperties(Rect visibleRect, bool spellsAllowed, bool specialsAllowed)
    {
        _visibleRect = visibleRect;
        _spellsAllowed = spellsAllowed;
        _specialsAllowed = specialsAllowed;
    }

    /// <summary>
    /// Overwrites an action that is still waiting. Any action set here also holds back new cycles
    /// until GetBotAction takes it; None lets them resume.
    /// </summary>
    public void SetBotAction(BotAction action) => _chosenBotAction = action;

    /// <summary>Hands out the action to run now, if there is one. That starts the pause before the next.</summary>
    public BotAction GetBotAction()
    {
        if (_personality.UseOldAlgorithm)
            return PickBotAction_Old(_player, true, true, _visibleRect);
        // A busy runner does not cost the bot its choice: the waiting action stays in place and is
        // offered again on a later call.
        if (_player.BotActionRunner?.IsRunning == true || _chosenBotAction.IsNone())
            return BotAction.None;
        var action = _chosenBotAction;
        _chosenBotAction = BotAction.None;
        _cooldowns.OnActionUsed();
        return action;
    }

    public IEnumerable<ActionPickerModuleBase> GetModules() =>
        [_overallGate, _actionResolver, _actionSaver, _customRules, _cooldowns, _timing, _actionBuffer, .. GetActionSources()];

    public IEnumerable<ActionPickerModuleBase> GetAllNestedModules() =>
        GetModules().SelectMany(static module => module.GetThisAndNestedSubModules());

    public IEnumerable<ActionSource> GetActionSources() => _heroActionSources.Concat(_spellActionSources.Values);

    public ActionSource GetSpellSource(NewSpellAsset spell)
    {
        if (_spellActionSources.TryGetValue(spell.Def.Id, out var source))
            return source;
        source = ActionSource.CreateSpell($"action_source_spell_{spell.Def.Id}", spell);
        _spellActionSources.Add(spell.Def.Id, source);
        // Without this the new source's modules would get no Tick or Cycle. Tick and RunBotCycle
        // enumerate the same list, and adding to a List during its enumeration makes it throw, so
        // a module must not ask for an unseen spell from there.
        _walk.AddRange(source.GetThisAndNestedSubModules());
        return source;
    }

    /// <summary>Starts to record the picker's reasoning, for <see cref="EndLog"/>.</summary>
    public void StartNewLog() => _currentLogEntry = new ActionPickerLog.LogEntry(this, isDummy: false);

    /// <summary>What was recorded since <see cref="StartNewLog"/>, and the present state of every module.</summary>
    public ActionPickerLog EndLog()
    {
        var log = new ActionPickerLog(_cycleCount);
        log.AddEntry(_currentLogEntry ?? new ActionPickerLog.LogEntry(this, isDummy: true));
        _currentLogEntry = null;
        foreach (var module in GetModules())
        {
            var entry = new ActionPickerLog.LogEntry(module, isDummy: false);
            module.Log(entry);
            log.AddEntry(entry);
        }
        return log;
    }

    public void Tick()
    {
        if (_personality.UseOldAlgorithm)
            return;
        // Runs even while an action waits, and before the cycle, so that the choice below sees
        // modules that are up to date for this step.
        foreach (var module in _walk)
            module.Tick();
        if (_timeUntilNextCycle <= 0)
        {
            // The remainder is not carried over: a cycle that comes 0.01 s late also shifts the
            // following ones by 0.01 s. The timer starts at zero, so the first step runs a cycle
            // at once.
            _timeUntilNextCycle = BotCycleTime;
            RunBotCycle();
        }
        else
            RunOffCycle();
        _timeUntilNextCycle -= Ticker.Dt.Fixed;
    }

    private void RunBotCycle()
    {
        // Leaves before Cycle and Clear, so the modules don't count this as a cycle and the buffer
        // keeps what it holds. Buffered actions can therefore be older than one cycle, which is
        // why TryResolveBuffered checks them again.
        if (!_chosenBotAction.IsNone())
            return;
        _cycleCount++;
        _actionsToRun.Clear();
        _currentLogEntry?.AddLog($"Actions to Run (Specials={_specialsAllowed}, Spells={_spellsAllowed}):");
        foreach (var source in UsableHeroSources())
        {
            if (TryResolveBuffered(source, out var action, out _))
                AddActionToRun(action);
        }
        if (MayPickSpells)
        {
            if (_actionSaver.SavedSpell is { } saved)
                ConsiderSavedSpell(saved);
            else
                CompareSpells();
        }
        if (_actionsToRun.Count > 0)
        {
            // With two usable heroes and four spells in hand the list holds at most three actions,
            // because the spells have already been reduced to one.
            _chosenBotAction = _actionsToRun.GetRandom();
            _currentLogEntry?.AddLog($"Ran action: {_chosenBotAction.LogString(_player)}");
        }
        foreach (var module in _walk)
            module.Cycle();
        _actionBuffer.Clear();
    }

    /// <summary>Spreads the aiming over the last steps before a cycle, so that no single step has to do all of it.</summary>
    private void RunOffCycle()
    {
        if (_timeUntilNextCycle > MaxTimeToNextCycleToResolveActions)
            return;
        // Spells are left out while one is saved for, because ConsiderSavedSpell aims afresh and
        // would not look in the buffer.
        var sources =
            MayPickSpells && _actionSaver.SavedSpell is null ? UsableHeroSources().Concat(OpenSpellSources()) : UsableHeroSources();
        // The query is lazy, so sources are tested only until one without a buffered action turns
        // up. Heroes come first; whatever is not reached in time is aimed during the cycle itself.
        foreach (var source in sources.Where(source => !_actionBuffer.HasAction(source)).Take(NumActionsToResolvePerOffCycleTick))
        {
            var action = ResolveToCompare(source, out var score);
            _actionBuffer.StoreAction(source, action, score);
            _currentLogEntry?.AddLog(action.LogString(_player));
        }
    }

    private void ConsiderSavedSpell(ActionSource saved)
    {
        // Uses Resolve and not ResolveToCompare, which may also return a spell that can't be paid
        // for yet. While the result is None the spell stays saved and no other spell is
        // considered.
        var action = Resolve(saved, out var score);
        if (action.IsNone())
            return;
        _actionsToRun.Add(action);
        _actionSaver.OnSavedSpellUsed();
        _currentLogEntry?.AddLog($"Saved spell: {action.LogString(_player)} with score {score}");
    }

    private void CompareSpells()
    {
        // The same spell may be in the hand twice, and GetSpellSource returns one shared source
        // for both, so Distinct keeps it from being scored twice.
        _spellsToCompare.AddRange(OpenSpellSources().Distinct());
        if (_spellsToCompare.Count == 0)
            return;
        foreach (var source in _spellsToCompare)
        {
            if (TryResolveBuffered(source, out var action, out var score))
                _spellScores.Add(source, score, action);
        }
        var best = _actionResolver.ChooseBestBotAction(_spellScores, _player);
        // If the bot decides to save, the best action is dropped and this cycle yields no spell.
        // Later cycles go to ConsiderSavedSpell instead.
        if (!_actionSaver.TrySaveSpell(_spellScores, _player))
            AddActionToRun(best);
        _currentLogEntry?.AddLog("Spells that were compared:");
        foreach (var source in _spellsToCompare)
        {
            _spellScores.GetScore(source, out var score, out _);
            _currentLogEntry?.AddLog($"{source}, score {score}");
        }
        _spellScores.Reset();
        _spellsToCompare.Clear();
    }

    private void AddActionToRun(BotAction action)
    {
        if (action.IsNone())
            return;
        _actionsToRun.Add(action);
        _currentLogEntry?.AddLog(action.LogString(_player));
    }

    private IEnumerable<ActionSource> UsableHeroSources() =>
        _heroActionSources.Where(source => _specialsAllowed && source.IsReadyToUse(_player) && PassesGates(source));

    /// <summary>The spells in the hand that no gate holds back, affordable or not.</summary>
    private IEnumerable<ActionSource> OpenSpellSources() =>
        _player.GetAssignedSpells().OfType<NewSpellAsset>().Select(GetSpellSource).Where(PassesGates);

    /// <summary>
    /// The two values are summed, so the overall gate can make up for a weak source or hold back a
    /// good one. A sum of exactly WeakPositive passes.
    /// </summary>
    private bool PassesGates(ActionSource source) => source.GateValue + _overallGate.Value >= ActionGate.WeakPositive;

    /// <summary>False for a buffered action that has gone stale: it waits for the next cycle.</summary>
    private bool TryResolveBuffered(ActionSource source, out BotAction action, out ActionScore score)
    {
        if (_actionBuffer.TryGetAction(source, out action, out score))
            return action.IsValid();
        // True here doesn't promise an action: the result may be None, which AddActionToRun
        // filters out.
        action = ResolveToCompare(source, out score);
        return true;
    }

    private BotAction Resolve(ActionSource source, out ActionScore score) =>
        _actionResolver.ResolveToBotAction(source, _targetHierarchy, _visibleRect, _player, _customRules, out score);

    /// <summary>Also scores a spell that the player cannot pay for yet, if the bot could save for it.</summary>
    private BotAction ResolveToCompare(ActionSource source, out ActionScore score) =>
        source.Spell is not null && _actionSaver.IsEnabled
            ? _actionResolver.ResolveInternal(source, _targetHierarchy, _visibleRect, _player, _customRules, out score)
            : Resolve(source, out score);
}
