using System.Collections;
using Brightoak.UI;

namespace Brightoak;

/// <summary>The panels that features hang into the main menu. Add them from a feature's <c>Register()</c>.</summary>
public static class MenuPanels
{
    private static readonly List<(MenuColumn Column, bool IsRoot, Func<UiRect, MainMenuPanelBase> Build)> s_panels = [];

    static MenuPanels() => EngineHost.OnReset(s_panels.Clear);

    /// <summary>Adds the panel at the bottom of a column's stack.</summary>
    public static void AddRoot<T>(MenuColumn column)
        where T : MainMenuPanelBase, ITemplate, new() => Add<T>(column, true);

    /// <summary>Adds a panel that can be pushed on a column's stack.</summary>
    public static void Add<T>(MenuColumn column)
        where T : MainMenuPanelBase, ITemplate, new() => Add<T>(column, false);

    /// <summary>Focuses the panel's column and pushes it unless it is the root. For sample states and tests.</summary>
    public static T Show<T>()
        where T : MainMenuPanelBase
    {
        var menu = MainMenuScene.Instance!;
        var panel = menu.Object.GetInChildren<T>(true)!;
        menu.SetStateFocusPanel(panel.MenuRootIndex);
        if (menu.GetCurrentPanel() != panel)
            menu.PushStack(panel.MenuRootIndex, panel);
        return panel;
    }

    /// <summary>Builds a column's panels and returns its root.</summary>
    internal static MainMenuPanelBase Build(MenuColumn column, UiRect parent)
    {
        MainMenuPanelBase? root = null;
        foreach (var entry in s_panels.Where(entry => entry.Column == column))
        {
            var panel = entry.Build(parent).Stretch();
            if (entry.IsRoot)
                root = panel;
        }

        return root ?? throw new InvalidOperationException($"No feature has added a root panel to the {column} column");
    }

    /// <summary>Builds and drops one panel after another. The first time takes longest, because of the code.</summary>
    internal static IEnumerator Rehearse(Transform parent)
    {
        // Nothing wakes below an inactive object.
        var stage = NewUi("Rehearsal", parent);
        stage.SetActive(false);
        foreach (var entry in s_panels)
        {
            var panel = entry.Build(stage.Rect);
            yield return null;
            panel.Rehearse();
            DestroyNow(panel.Object);
        }
        DestroyNow(stage);
    }

    private static void Add<T>(MenuColumn column, bool isRoot)
        where T : MainMenuPanelBase, ITemplate, new()
    {
        s_panels.Add((column, isRoot, static parent => parent.Widget<T>()));

        // Nothing loads this address, but it lets the template check see the panel.
        UiTemplates.Add<T>("UI/MainMenu/Panels/" + typeof(T).Name);
    }
}
