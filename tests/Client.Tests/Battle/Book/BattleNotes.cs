using System.Globalization;
using System.Numerics;
using static CombatMaths;

/// <summary>
/// Writes down what happens to the characters of a battle on the server, a line for each kind of event: who is hit when and for how much,
/// and how long everybody is in an unusual state. What never ends shows as such.
/// </summary>
internal sealed class BattleNotes
{
    /// <summary>Who is left out while the line is written, so that those who share an event share its line.</summary>
    private sealed record Line(string Before, string Who, string Verb)
    {
        public List<(float Time, float Amount)> Events { get; } = [];
    }

    private sealed class State(float start, Vec2 position)
    {
        public float Start { get; } = start;
        public Vec2 Position { get; } = position;
        public float Peak { get; set; }

        /// <summary>Part of the scene from the start.</summary>
        public bool IsGiven { get; init; }
    }

    private const float MinJump = 0.04f;
    private const string Forced = " is moved";

    private readonly TestBattle _battle;
    private readonly List<Line> _lines = [];
    private readonly Dictionary<CharacterGo, string> _names = [];
    private readonly Dictionary<(CharacterGo Who, string What), State> _states = [];
    private readonly Dictionary<CharacterGo, float> _charges = [];
    private readonly List<CharacterGo> _helpers = [];
    private readonly HashSet<CharacterGo> _hit = [];
    private float _mana;
    private int _steps;

    /// <param name="names">The characters that the scene starts with.</param>
    public BattleNotes(TestBattle battle, params (CharacterGo Who, string Name)[] names)
    {
        _battle = battle;
        foreach (var (who, name) in names)
            _names[who] = name;
        foreach (var (who, _) in names)
        {
            foreach (var (what, _) in StatesOf(who))
                _states[(who, what)] = new State(0, who.Position) { IsGiven = true };
        }
        ForgetPoints();
        var events = battle.Server.GameplayEvents;
        events.AddOnTakeDamage(
            (parcel, target, before, after, killed) =>
            {
                _hit.Add(target);
                var tags = parcel.PowerTags;
                var how =
                    tags.HasFlag(Combat.PowerTags.Reflected) ? "'s revenge"
                    : tags.HasFlag(Combat.PowerTags.Passive) ? "'s skill"
                    : tags.HasFlag(Combat.PowerTags.SpecialAbility) ? "'s power"
                    : "";
                var critically = tags.HasFlag(Combat.PowerTags.CriticalAttack) ? " critically" : "";
                var lost = (before - after) * target.MaxHitpoints;
                var isWhole = killed || lost > parcel.Damage.TotalDamage - 1;
                Add(
                    $"{NameOf(parcel.SourceCharacter)}{how} hits ",
                    target,
                    $"{critically}{(isWhole ? "" : " through armour")} for",
                    isWhole ? parcel.Damage.TotalDamage : lost
                );
            }
        );
        events.AddOnHealed((source, target, amount, _, _, _) => Add(NameOf(source) + " heals ", target, " by", amount));
        events.AddOnCharacterSpawned(target =>
        {
            _names[target] = target.TypeId.ToString();
            if (IsOpen)
                _helpers.Add(target);
            var side = CombatMaths.IsTeamInMask(target.Team, TeamId.AllPlayerA) ? "friend" : "foe";
            Add($"{side} of level {target.Level}: ", target, " comes with health", target.MaxHitpoints);
        });
        events.AddOnCharacterDied(
            (target, source, _) =>
            {
                if (IsOpen || _helpers.Contains(target))
                    Add("", NameOf(target), source is null || source == target ? " dies" : $" dies by {NameOf(source)}", Now, -1);
            }
        );
        events.AddOnCharacterRevived(target => Add("", target, " is revived with health", target.Hitpoints));
    }

    /// <summary>While false, only the ends of what has been seen are written down.</summary>
    public bool IsOpen { get; set; } = true;

    /// <summary>All abilities that somebody has begun to use.</summary>
    public HashSet<AbilityDef> Used { get; } = [];

    private float Now => _steps / 35f;

    public void Run(float seconds)
    {
        for (var step = 0; step < TestBattle.StepsFor(seconds); step++)
        {
            _battle.Step();
            _steps++;
            Observe();
        }
    }

    /// <summary>Takes the foes away, and waits until all states and helpers that will ever end have done so.</summary>
    public void RunOut(float maxSeconds = 40)
    {
        IsOpen = false;
        foreach (var foe in _battle.Server.Registry.GetAllServerControlled().Where(static who => !who.IsPlayerSummon()).ToList())
        {
            if (!foe.IsDead())
                foe.DieOnServer(null, TeamId.None, "test", false);
        }
        for (var end = _steps + TestBattle.StepsFor(maxSeconds); _steps < end && (_states.Count > 0 || _helpers.Exists(IsAlive)); )
            Run(0.02f);
        IsOpen = true;

        static bool IsAlive(CharacterGo who) => Exists(who) && !who.IsDead();
    }

    /// <summary>Call after setting charge or mana by hand.</summary>
    public void ForgetPoints()
    {
        _mana = _battle.Player.ManaCharge;
        foreach (var who in _battle.Server.Registry.AllCharacters)
            _charges[who] = who.ChargeNormalised;
    }

    public void Write(string text) => Add(text, "", "", Now, -1);

    /// <summary>Ends the notes and returns their lines.</summary>
    public List<string> Finish()
    {
        foreach (var ((who, what), state) in _states)
        {
            if (!state.IsGiven)
                Add(what, who, state, " until the end");
        }
        _states.Clear();
        return
        [
            .. _lines
                .GroupBy(line => (Time: Round(line.Events[0].Time, 1), line.Before, End: line.Verb + Summary(line)))
                .OrderBy(static group => group.Key.Time)
                .Select(static group =>
                    FormattableString.Invariant(
                        $"{group.Key.Time, 4:0.0} {group.Key.Before}{string.Join(", ", group.Select(static line => line.Who))}{group.Key.End}"
                    )
                ),
        ];
    }

    private static string Summary(Line line)
    {
        var amounts = line.Events.Select(static e => MathF.Round(e.Amount, MathF.Abs(e.Amount) < 10 ? 1 : 0)).ToList();
        var (low, high) = (amounts.Min(), amounts.Max());
        var text =
            low < 0 ? ""
            : low == high ? Invariant($" {low}")
            : Invariant($" {low} to {high}");
        if (amounts.Count == 1)
            return text;
        var last = Round(line.Events[^1].Time, 1);
        return text + Invariant($", {amounts.Count} times") + (last == Round(line.Events[0].Time, 1) ? "" : Invariant($" until {last}"));
    }

    private static string Invariant(FormattableString text) => text.ToString(CultureInfo.InvariantCulture);

    /// <summary>This kind has a second name, for what is unique about it.</summary>
    private static string NameOf(SideEffectId kind) => kind == SideEffectId.SummonCurse ? nameof(SideEffectId.SummonCurse) : $"{kind}";

    private static double Round(float value, int digits) => Math.Round(value, digits);

    private string NameOf(CharacterGo? who) => who is null ? "spell" : _names.GetValueOrDefault(who) ?? who.TypeId.ToString();

    /// <param name="amount">Negative for none.</param>
    private void Add(string before, CharacterGo who, string verb, float amount = -1)
    {
        if (IsOpen)
            Add(before, NameOf(who), verb, Now, amount);
    }

    private void Add(string before, string who, string verb, float time, float amount)
    {
        var line = _lines.Find(line => line.Before == before && line.Who == who && line.Verb == verb);
        if (line is null)
            _lines.Add(line = new Line(before, who, verb));
        line.Events.Add((time, amount));
    }

    private void Add(string what, CharacterGo who, State state, string end)
    {
        if (state.IsGiven)
        {
            if (IsOpen && !who.IsDead())
                Add("", NameOf(who), what.Replace(" is ", " is no longer "), Now, -1);
            return;
        }
        var peak = state.Peak > 0 ? Invariant($" {state.Peak:0}") : "";
        if (what == Forced)
        {
            var by = who.Position - state.Position;
            peak = Invariant($" by {10 * (int)MathF.Round(by.x / 10)}, {10 * (int)MathF.Round(by.y / 10)}");
        }
        Add("", NameOf(who), what + peak + (end == "" ? " for" : end), state.Start, end == "" ? Now - state.Start : -1);
    }

    private void Observe()
    {
        foreach (var (who, what) in _states.Keys.Where(static key => !Exists(key.Who)).ToList())
            _states.Remove((who, what));
        foreach (var who in _battle.Server.Registry.AllCharacters.Where(static who => Exists(who)).ToList())
        {
            var charge = who.ChargeNormalised;
            var gain = charge - _charges.GetValueOrDefault(who, charge);
            // Whoever is hit gains a little.
            if (MathF.Abs(gain) > MinJump && !(gain > 0 && _hit.Contains(who)))
                Add("", who, gain > 0 ? " gains charge %" : " pays charge %", 100 * MathF.Abs(gain));
            _charges[who] = charge;

            if (who.CurrentAct is AttackActBase { Def: { } ability })
                Used.Add(ability);

            var now = who.IsDead() ? [] : StatesOf(who).ToList();
            foreach (var (what, amount) in now)
            {
                if (!_states.TryGetValue((who, what), out var state) && !IsOpen)
                    continue;
                if (state is null)
                    _states[(who, what)] = state = new State(Now, who.Position);
                state.Peak = MathF.Max(state.Peak, amount);
            }
            foreach (
                var (key, state) in _states.Where(entry => entry.Key.Who == who && !now.Exists(s => s.What == entry.Key.What)).ToList()
            )
            {
                Add(key.What, who, state, "");
                _states.Remove(key);
            }
        }
        _hit.Clear();
        var mana = _battle.Player.ManaCharge - _mana;
        if (IsOpen && MathF.Abs(mana) > 0.3f)
            Add("", "player", mana > 0 ? " gains mana" : " pays mana", Now, MathF.Abs(mana));
        _mana = _battle.Player.ManaCharge;
    }

    private IEnumerable<(string What, float Amount)> StatesOf(CharacterGo who)
    {
        for (var kinds = (uint)who.SideEffectComponent.ActiveSideEffects; kinds != 0; kinds &= kinds - 1)
            yield return ($" is {NameOf((SideEffectId)(1u << BitOperations.TrailingZeroCount(kinds)))}", 0);
        if (who.Armor > 0)
            yield return (" has armour", who.Armor);
        if (who.Impacts.HasImpacts || who.Pulls.HasPullsLeft || who.RemoteControl.IsRemoteControlled)
            yield return (Forced, 0);
        if (who.CurrentAct is GhostHoverAroundTargetAct drift && !drift.IsDone())
            yield return (" drifts as a ghost", 0);
        if (who.IsElevated)
            yield return (" stands elevated", 0);
        if (who.PriorityType != who.Def.PriorityTargetingType)
            yield return (
                who.PriorityType == CharacterDef.PriorityType.None ? " can't be targeted" : $" is a {who.PriorityType} target",
                0
            );
        if (who.GetCurVariation() is { Id: not "default" } form)
            yield return ($" has the form {form.Id}", 0);
        if (who.IsActive() && who.ArcheType == ArcheType.Character && !_battle.Level.Collision.Contains(who.CollisionObject))
            yield return (" passes through others", 0);
        if (who.SizeComponent.GetRenderedScale() is var scale && MathF.Abs(scale - who.Def.Scale * who.SizeComponent.InstanceScale) > 0.01f)
            yield return (" has another size", 0);
    }
}
