using Brightoak;
using Brightoak.UI;
using Proto;
using Proto.Player;

public abstract partial class PressTest
{
    /// <summary>A question has so few buttons. What has more has a sample of its own.</summary>
    private const int MaxAnswers = 6;
    private const int MaxDepth = 2;
    private const int MaxToastFrames = 50;
    private const int FramesOfFade = 6;

    private readonly HashSet<string> _pressed = [];
    private readonly HashSet<string> _answered = [];
    private readonly HashSet<string> _held = [];
    private readonly HashSet<string> _reconsidered = [];
    private HashSet<string> _kindsAtFirst = [];

    /// <summary>The buttons of all samples so far, and those that only a press brings to the same screen.</summary>
    private readonly HashSet<string> _seen = [];
    private readonly OrderedDictionary<
        string,
        ((string Name, string Account, Action Open) Sample, Target Opener, Target Target)
    > _appeared = [];
    private DbPlayer _storedAtFirst = new();
    private SaveGame _savedAtFirst = new();
    private Sight _atFirst = null!;

    private static HeadlessPlatform Browser => (HeadlessPlatform)App.Platform;

    private void PressAll()
    {
        _ids.Clear();
        OpenAfresh();
        _atFirst = Look();
        NoteLayout($"# {_sample.Name}", _atFirst);
        _lines.AddRange([.. _atFirst.Texts.Select(static text => "  " + text), ""]);
        _told.UnionWith(_atFirst.Texts);
        var targets = FindTargets(_atFirst);
        _kindsAtFirst = [.. targets.Select(static target => target.Kind)];
        _seen.UnionWith(targets.Select(target => $"{_atFirst.Place} {target.Kind} {target.Place}"));
        if (_atFirst.IsInMenu)
            GoHome();
        _home = _atFirst.IsInMenu ? Look() : new("", null, []);
        OpenAgain();
        // Similar samples share most of their buttons.
        List<Target> callers = [];
        foreach (
            var target in targets.Where(target =>
                _pressed.Add($"{_atFirst.Place} {_atFirst.Tabs} {(IsHome ? target with { Name = "", State = "" } : target)}")
            )
        )
        {
            Return();
            if (Find(target) is { } widget)
            {
                if (PressTwice(target with { Name = NameOf(widget) }, widget).Count > 0)
                    callers.Add(target);
                if (widget is ButtonBase { OnHold: var hold } && Listeners(hold).Length > 0 && _held.Add($"{_atFirst.Place} {target.Kind}"))
                    PressLong(target with { Name = $"{NameOf(widget)} held", IsHeld = true });
            }
            else if (target.Name[0] is '[' or '<')
                _lines.Add($"{target.Name}: out of reach");
        }
        ScrollToEnds();
        Return();
        _lines.AddRange(Do("Escape", () => Mouse.Tap(Key.Escape)).Lines);
        _plain[_sample.Name] = (_atFirst, callers);
        LetTimePass();
    }

    /// <summary>The second time a screen should look like the first.</summary>
    private void OpenAgain()
    {
        if (!_atFirst.IsInMenu || !IsUntouched())
            return;
        _sample.Open();
        Settle();
        var again = Look();
        List<string> changes = again.Place == _atFirst.Place ? [.. Differences(_atFirst.Texts, again.Texts)] : [$"> {again.Place}"];
        if (changes.Count > 0)
            _lines.AddRange(["opened again", .. changes.Select(static change => "    " + change)]);
    }

    private bool IsHome => _atFirst.Place == nameof(GameModePanel);

    /// <summary>Scrolls each list to its end, and then shows another tab, whose list should begin at the top.</summary>
    private void ScrollToEnds()
    {
        for (var place = 0; ; place++)
        {
            Return();
            if (LongLists(Look()).ElementAtOrDefault(place) is not { } list)
                return;
            _lines.AddRange(Do("end of the list", () => Mouse.Scroll(list, -100)).Lines);
            if (
                Widgets(Look())
                    .OfType<UiTab>()
                    .FirstOrDefault(static tab => TestMouse.CanReach(tab) && !NameOf(tab).Contains("tab_active")) is
                { } tab
            )
                _lines.AddRange(Do($"    {NameOf(tab)}", () => Use(tab)).Lines.Select(static line => "    " + line));
        }
    }

    /// <summary>Returns the calls that the first press has made.</summary>
    private List<string> PressTwice(Target target, Component widget)
    {
        _random.Begin($"{_sample.Name} {target.Name}");
        List<Button> buttons = [];
        FindAll(buttons);
        var first = Do(target.Name, () => Use(widget));
        _lines.AddRange(first.Lines);
        if (widget is DropDown)
            ChooseEach(target, buttons);
        List<Target> answers = [];
        if (first.After.Place == first.Before.Place)
        {
            if (widget is not DropDown)
                NoteAppeared(target, first.After);
            PressAgain(target, first);
            if (first.Lines.Count > 1)
                ThinkBetterOfIt(target);
        }
        else if (first.After.IsAbove(first.Before))
        {
            answers = Answers(first.After);
            if (Leave(first))
                PressAgain(target, first);
        }
        foreach (var answer in answers)
            Answer([target, answer], 1);
        TryWithTrouble([target], first.Calls);
        return first.Calls;
    }

    private void PressLong(Target target)
    {
        if (Reach([target]) is not { } widget)
            return;
        var deed = Do(target.Name, () => Hold(widget));
        if (deed.Lines.Count == 1)
            return;
        _lines.AddRange(deed.Lines);
        if (deed.After.Place == deed.Before.Place)
            NoteAppeared(target, deed.After);
    }

    private void NoteAppeared(Target opener, Sight after)
    {
        foreach (var target in FindTargets(after).Where(target => !_kindsAtFirst.Contains(target.Kind)))
            _appeared.TryAdd($"{after.Place} {target.Kind} {target.Place}{(opener.IsHeld ? opener.Kind : "")}", (_sample, opener, target));
    }

    /// <summary>Presses what appeared only after another press, unless it is on a sample of its own.</summary>
    private void PressAppeared()
    {
        foreach (
            var group in _appeared
                .Where(entry => !_seen.Contains(entry.Key))
                .Select(static entry => entry.Value)
                .GroupBy(static entry => entry.Sample)
                .ToList()
        )
        {
            _sample = group.Key;
            _lines.Add($"# {_sample.Name}, after a press");
            _ids.Clear();
            OpenAfresh();
            _atFirst = Look();
            foreach (var (_, opener, target) in group)
                Answer([opener, target], MaxDepth);
            _lines.Add("");
        }
    }

    /// <summary>Chooses each option of a list that has just opened.</summary>
    private void ChooseEach(Target target, List<Button> buttonsBefore)
    {
        for (var place = 0; Options().ElementAtOrDefault(place) is { } option && BringIntoView(option); place++)
        {
            _lines.AddRange(Do($"    {NameOf(option)}", () => Use(option)).Lines.Select(static line => "    " + line));
            if (Find(target) is not { } widget)
                return;
            Use(widget);
            Settle();
        }
        Mouse.Tap(Key.Escape);
        Settle();

        List<Button> Options()
        {
            List<Button> buttons = [];
            FindAll(buttons);
            return [.. buttons.Except(buttonsBefore).Where(static row => row.Object.GetInParents<ScrollView>() is not null)];
        }
    }

    /// <summary>Presses another of the same kind after the first.</summary>
    private void ThinkBetterOfIt(Target target)
    {
        if (
            !_reconsidered.Add($"{_atFirst.Place} {target.Kind}")
            || Find(target with { Place = target.Place == 0 ? 1 : 0 }) is not { } other
        )
            return;
        var name = NameOf(other);
        _lines.AddRange(Do($"then {name}", () => Use(other)).Lines.Select(static line => "    " + line));
    }

    /// <summary>Presses a second time, and a button that says something new after each press until it repeats itself.</summary>
    private void PressAgain(Target target, Deed first)
    {
        HashSet<string> names = [target.Name];
        while (names.Count <= MaxStates && Find(target) is { } widget)
        {
            var isSecond = names.Count == 1;
            var isNew = names.Add(NameOf(widget));
            if (!isNew && !isSecond)
                return;
            var second = Do("again", () => Use(widget));
            var lines = second.Lines.Count == 1 ? ["again: nothing"] : second.Lines;
            if (first.Lines.Count > 1 && !second.Outcome.SequenceEqual(first.Outcome))
                _lines.AddRange(lines.Select(static line => "    " + line));
            if (!isNew)
                return;
        }
    }

    /// <summary>Closes what a press has opened. Returns false if Escape doesn't lead back.</summary>
    private bool Leave(Deed opening)
    {
        Mouse.Tap(Key.Escape);
        Settle();
        var back = Look();
        if (back.Place == opening.Before.Place)
            _lines.AddRange(Differences(opening.Before.Texts, back.Texts).Select(static line => "    back: " + line));
        else
            _lines.Add(back.Place == opening.After.Place ? "    Escape doesn't close it" : $"    Escape leads to {back.Place}");
        return back.Place == opening.Before.Place;
    }

    /// <summary>The buttons of a question that hasn't been answered yet.</summary>
    private List<Target> Answers(Sight question)
    {
        if (question.Root is not (Modal or SystemSheet) || !_answered.Add(string.Join('\n', question.Texts)))
            return [];
        var answers = FindTargets(question).Where(static target => target.Name != "[<icon_close>]").ToList();
        // What a battle is started with shows only in its call.
        if (question.Root is LoadoutV2Modal)
            // Nobody waits behind a sample's invitation, which the server tells when it likes.
            return _sample.Name == "clan-chat-shares" ? [] : answers.FindAll(static target => target.Name.StartsWith("[Play"));
        return answers.Count <= MaxAnswers ? answers : [];
    }

    /// <param name="path">What leads to the question, and the answer.</param>
    private void Answer(List<Target> path, int depth)
    {
        if (Reach(path) is not { } button)
            return;
        var deed = Do(string.Join(" > ", path.Select(static step => step.Name)), () => Use(button));
        _lines.AddRange(deed.Lines);
        if (depth < MaxDepth && deed.After.IsAbove(deed.Before))
        {
            foreach (var next in Answers(deed.After))
                Answer([.. path, next], depth + 1);
        }
        TryWithTrouble(path, deed.Calls);
    }

    /// <summary>Opens the sample anew and presses all but the last, which is returned.</summary>
    private Component? Reach(List<Target> path)
    {
        Return();
        _random.Begin($"{_sample.Name} {path[0].Name}");
        foreach (var step in path.SkipLast(1))
        {
            if (Find(step) is not { } widget)
                return null;
            Use(step, widget);
            Settle();
        }
        return Find(path[^1]);
    }

    /// <summary>Does something, and describes what came of it.</summary>
    private Deed Do(string name, Action act)
    {
        // A text that still hangs there would hide its repetition.
        for (var frame = 0; frame < MaxToastFrames && Toasts().Any(); frame++)
            Frames();
        var before = Look();
        var save = Saved();
        _calls.Clear();
        _toasts.Clear();
        _sound.Posts.Clear();
        Browser.OpenedUrls.Clear();
        act();
        Settle();
        var after = Look();
        var calls = _calls.ToList();
        List<string> lines = [name + Sounds()];
        lines.AddRange(calls.Select(static call => "    call " + call));
        lines.AddRange(Browser.OpenedUrls.Select(static url => $"    opens {url.PathAndQuery}"));
        lines.AddRange(_toasts.Select(static toast => $"    says \"{toast}\""));
        lines.AddRange(Words.Changes(save, Saved()).Select(static change => "    saves " + change));
        if (after.Place != before.Place)
            lines.Add($"    > {after.Place}{after.Below}");
        var (gone, come) = after.Place == before.Place ? Compare(before.Texts, after.Texts) : ([], after.Texts);
        List<string> outcome = [.. lines.Skip(1), "gone", .. gone, "come", .. come];
        lines.AddRange(
            after.Place == before.Place ? Differences(before.Texts, after.Texts).Select(static line => "    " + line)
            : after.Place == _home.Place ? Differences(Purse(_home), Purse(after)).Select(static line => "    " + line)
            : after.Place == _atFirst.Place ? Differences(_atFirst.Texts, after.Texts).Select(static line => "    " + line)
            // A menu that has just been loaded is still filling.
            : after.Place == nameof(GameModePanel) ? []
            : Shorten(after.Texts, "      ", MaxTexts)
        );
        return new(before, after, calls, lines, outcome);
    }

    private static List<string> Purse(Sight sight) => sight.Texts.FindAll(Wallet.IsMatch);

    /// <summary>Makes the screen as it was at first.</summary>
    private void Return()
    {
        if (IsUntouched() && IsAsAtFirst())
            return;
        if (IsCalm() && GoHomeUntouched())
        {
            _sample.Open();
            Settle();
            if (!IsAsAtFirst() && IsUntouched())
                OpenInNewMenu();
            if (IsAsAtFirst() && IsUntouched())
                return;
        }
        OpenAfresh();
    }

    private bool GoHomeUntouched()
    {
        GoHome();
        return IsUntouched() || RestoreInPlace();
    }

    /// <summary>Opens the sample in a new main menu, because panels remember what was chosen on them.</summary>
    private void OpenInNewMenu()
    {
        _random.Begin(_sample.Name);
        Rng.Seed(1);
        var menu = MainMenuScene.Instance;
        Root.LoadMainMenuScene();
        Until(() => MainMenuScene.Instance != menu && Exists(MainMenuScene.Instance));
        WaitForMenu();
        WaitUntilIdle();
        HoldBanners();
        _sample.Open();
        Settle();
    }

    private bool IsAsAtFirst() => Look() is var sight && sight.Place == _atFirst.Place && sight.Texts.SequenceEqual(_atFirst.Texts);

    private bool IsUntouched() => IsCalm() && Saved().Equals(_savedAtFirst) && Server.Player().Equals(_storedAtFirst);

    /// <summary>Whether the game is in the menu and waits for the player.</summary>
    private bool IsCalm() =>
        !_isServerSpent
        && Scenes.Active.Path == Globals.MAINMENU_SCENE_PATH
        && !SystemSheet.IsShowing
        && !Root.IsLoadingScene()
        && !Root.LoadingScreen.IsVisible
        && !Root.GameActions.IsRunning
        && Player.SessionClient.GetQueueSize() == 0;

    private void GoHome()
    {
        for (var tries = 0; tries < 5 && Root.GetTopModal(true) is { } modal; tries++)
        {
            modal.Close();
            Settle();
        }
        var menu = MainMenuScene.Instance!;
        menu.ResetCurrentPanelStack();
        menu.ResetOtherPanelStacks();
        menu.SetStateFocusPanel((int)MenuColumn.Home);
        HoldBanners();
        Settle();
    }

    /// <summary>Shows the home page's first banner, and keeps the others from coming by themselves.</summary>
    private static void HoldBanners()
    {
        FindFirst<MainMenuBanner>()?.SetAutoPlayLockCarousel(true);
        FindFirst<Carousel>()?.SetFocusToSlide(0, false);
    }

    private void Settle()
    {
        var quiet = 0;
        Until(() =>
        {
            NoteToasts();
            // The store's dialog leaves the spinner on.
            var isBusy =
                Init.Instance is not { } root
                || Player.SessionClient.GetQueueSize() > 0
                || (root.BusySpinner.IsBusy && !SystemSheet.IsShowing)
                // It closes with the answer to its last poll, which isn't in the queue.
                || (root.GetTopModal(true) is MatchMakingModal search && ScreenReader.Read(search).Contains("Stopping the search..."));
            quiet = isBusy ? 0 : quiet + 1;
            if (quiet == FramesToSettle && !IsChatComplete())
                quiet = 0;
            return quiet > FramesToSettle
                || Init.Instance is { LoadingScreen.IsVisible: true }
                || Scenes.Active.Path == Globals.SWW_SCENE_PATH;
        });
        // Badges look only now and then whether they are up to date, and take a moment to fade.
        List<ZQBadge> badges = [];
        FindAll(badges);
        // Some add up others.
        for (var round = 0; round < 2; round++)
            badges.ForEach(static badge => badge.ForceCheckConditions());
        Frames(FramesOfFade);
        if (Init.Instance?.GetTopModal(true) is OpenChestModal chest)
            WaitForNumbers(chest);
    }

    /// <summary>Waits until what the player owns now has run up.</summary>
    private static void WaitForNumbers(Modal reward)
    {
        List<string> before,
            now = [];
        var tries = 0;
        do
        {
            before = now;
            Frames(FramesToSettle);
            now = [.. PartsOf<Label>(reward).Select(static label => label.Text)];
        } while (++tries < 20 && !now.SequenceEqual(before));
    }

    private static SaveGame Saved()
    {
        var save = SaveGame.Load().Clone();
        save.PlayTime = null;
        save.Analytics = null;
        return save;
    }

    /// <param name="Outcome">The same for two presses with which the same happens.</param>
    private sealed record Deed(Sight Before, Sight After, List<string> Calls, List<string> Lines, List<string> Outcome);
}
