/// <summary>
/// Kills the program again and again while it is played on one data folder. <c>BRIGHTOAK_KILLS=kills,seed</c> sets up a longer run,
/// which also starts with empty art caches; 30 kills take about an hour of game time.
/// </summary>
public sealed class PullThePlugTests : EngineTest
{
    private enum Moment
    {
        WhileStarting,
        InAChest,
        DuringACall,
        DuringAPurchase,
        InABattle,
        WhileSavingAReply,
        AnyTime,
    }

    private const int MaxStartSeconds = 600;
    private const int MaxWaitForMoment = 200;

    private static readonly int[]? s_setting = Environment
        .GetEnvironmentVariable("BRIGHTOAK_KILLS")
        ?.Split(',')
        .Select(int.Parse)
        .ToArray();

    private readonly Random _random = new(s_setting?[1] ?? 1);
    private readonly Dictionary<string, string> _confirmed = [];

    // A call that was cut off may or may not have been stored, and so may have spent or paid something.
    private bool _isCallOpen;

    // Until the game has taken in the reply of its very first login, it has no account to lose.
    private bool _hasAccount;

    [Fact]
    public void Each_start_after_a_kill_has_the_same_player_and_all_that_was_confirmed()
    {
        using var display = new VirtualDisplay();
        for (var kill = 0; kill < (s_setting?[0] ?? 3); kill++)
            PlayAndKill(display, (Moment)(kill % ((int)Moment.AnyTime + 1)), _random.Next(10, 100));
        PlayAndKill(display, Moment.AnyTime, 10);

        Assert.True(_hasAccount);
    }

    /// <param name="seconds">The game time after the login from which on the moment is awaited.</param>
    private void PlayAndKill(VirtualDisplay display, Moment moment, int seconds)
    {
        var script = $"{nameof(ScriptedPlayer.PlayOn)} {_random.Next()}";
        using var game = new GameProcess(display, script, s_setting is null ? null : App.DataFolder, "--data", App.DataFolder);
        var (now, place) = (0, "Starting");
        int? loginTime = null;
        // With empty caches the first start draws for longer.
        var maxStartDelay = s_setting is null || _hasAccount ? 4000 : 40_000;
        var delay = TimeSpan.FromMilliseconds(_random.Next(moment == Moment.WhileStarting ? maxStartDelay : 10));
        var kill = moment == Moment.WhileStarting ? Task.Delay(delay).ContinueWith(_ => game.Kill()) : null;

        foreach (var report in game.Reports())
        {
            switch (report)
            {
                case ["time", var time, var where]:
                    (now, place) = (int.Parse(time), where);
                    _hasAccount |= now > loginTime + 1;
                    game.AssertNoErrors();
                    Assert.True(loginTime is not null || now < MaxStartSeconds, $"The game does not log in; it shows {place}");
                    break;
                case ["sent", var path]:
                    _isCallOpen |= path != "login";
                    place += $", calling {path}";
                    break;
                case ["facts", var path, .. var facts]:
                    loginTime ??= now;
                    Confirm(path, facts.Select(static fact => fact.Split('=', 2)).ToLookup(static pair => pair[0], static pair => pair[1]));
                    break;
            }
            var hasCome = moment switch
            {
                Moment.InAChest => place.StartsWith(nameof(OpenChestModal)),
                Moment.DuringACall => report is ["sent", _],
                Moment.DuringAPurchase => report is ["sent", "purchase_product"],
                Moment.InABattle => place is "Level" or "Level+tutorial",
                Moment.WhileSavingAReply => report is ["facts", ..],
                _ => true,
            };
            if (now - loginTime >= seconds + (hasCome ? 0 : MaxWaitForMoment))
                kill ??= Task.Delay(delay).ContinueWith(_ => game.Kill());
        }

        game.AssertNoErrors();
        Assert.True(kill is not null, $"The game ended by itself in {place}");
        if (s_setting is not null)
            Console.WriteLine(
                $"Killed after {now} s in {place}: {string.Join(' ', _confirmed.Where(static fact => !fact.Key.Contains('.')))}"
            );
    }

    private void Confirm(string path, ILookup<string, string> facts)
    {
        if (path == "login" && _hasAccount)
        {
            foreach (var (name, before) in _confirmed)
            {
                var after = facts[name].LastOrDefault();
                var isKept = name.StartsWith('+')
                    ? long.Parse(after ?? "-1") >= long.Parse(before)
                    : after == before || _isCallOpen && name != "guest";
                Assert.True(isKept, $"{name} was {before} before the kill, and is {after} after it");
            }
        }
        foreach (var fact in facts)
            _confirmed[fact.Key] = fact.Last();
        _isCallOpen = false;
    }
}
