using System.Runtime.CompilerServices;
using Brightoak;
using Brightoak.Server;
using Proto;
using GameMode = Proto.LevelProgress.Types.GameMode;

/// <summary>Where the button "Show me" of a quest leads, compared with Goals.txt.</summary>
public sealed class GoalTests : AppTest
{
    [Fact]
    public void Each_goal_leads_to_its_place_or_is_explained()
    {
        DebugGlobals.EnableTutorials = false;
        Start(SampleAccount.Veteran);
        WaitUntilIdle();
        var (hero, spell) = (Player.Inventory.Heroes[1].Id, Player.Inventory.Spells[1].TypeId);
        var (missingHero, missingSpell) = (Player.Inventory.Heroes[^1].Id, Player.Inventory.Spells[^1].TypeId);
        Player.Inventory.Heroes.RemoveAt(Player.Inventory.Heroes.Count - 1);
        Player.Inventory.Spells.RemoveAt(Player.Inventory.Spells.Count - 1);
        var plain = new QuestGoal
        {
            PoiCompleted = new() { Difficulty = 2 },
            SpecificHeroUpgraded = new() { CharacterId = missingHero, TargetLevel = 5 },
            SpecificSpellUpgraded = new() { SpellId = missingSpell, TargetLevel = 5 },
        };
        List<(string Name, QuestGoal Goal)> goals =
        [
            .. Enum.GetValues<QuestType>().Select(type => ($"{type}", new QuestGoal(plain) { Type = type })),
            .. Enum.GetValues<GameMode>()
                .Select(static mode =>
                    (
                        $"{mode} played",
                        new QuestGoal
                        {
                            Type = QuestType.LevelProgress,
                            LevelProgress = new() { GameMode = mode },
                        }
                    )
                ),
            (
                "an owned hero",
                new()
                {
                    Type = QuestType.SpecificHeroUpgraded,
                    SpecificHeroUpgraded = new() { CharacterId = hero },
                }
            ),
            (
                "an owned spell",
                new()
                {
                    Type = QuestType.SpecificSpellUpgraded,
                    SpecificSpellUpgraded = new() { SpellId = spell },
                }
            ),
        ];
        var menu = MainMenuScene.Instance!;
        List<string> lines = [];
        foreach (var (name, goal) in goals)
        {
            ShowWhereToProgress(null, goal);
            Frames(60);
            WaitUntilIdle();
            var modal = Root.GetTopModal(true);
            var panel = menu.GetCurrentPanel();
            var tab = ScreenReader.Read(panel).FirstOrDefault(static text => text.Contains("<tab_active>"));
            lines.Add(
                $"{name}: "
                    + string.Join(
                        " / ",
                        modal is null
                            ? [panel.GetType().Name, tab?.Split(" | <dot")[0] ?? ""]
                            : ScreenReader.Read(modal).Where(static text => text[0] is not '[' and not '{').Take(3)
                    )
            );
            while (Root.GetTopModal(true) is { } open)
            {
                open.Close();
                Frames(20);
            }
            menu.ResetCurrentPanelStack();
            menu.ResetOtherPanelStacks();
            menu.SetStateFocusPanel((int)MenuColumn.Home);
            Frames(40);
        }
        AcceptedText.Check("Goals.txt", lines);
    }

    [UnsafeAccessor(UnsafeAccessorKind.StaticMethod)]
    private static extern void ShowWhereToProgress(QuestBar? bar, QuestGoal goal);
}
