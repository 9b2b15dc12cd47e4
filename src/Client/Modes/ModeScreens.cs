using Proto;
using static LocalizationGlobals;

namespace Brightoak.UI;

/// <summary>What the screens of all game modes do alike.</summary>
internal static class ModeScreens
{
    public static LocalizedKey Text(string name) => AppTexts.General("modes:" + name);

    public static void StartBattle(GameplayConfig config, bool pickLoadout = true) =>
        Init.Instance.GameModeList.GetDescriptor(config.Mode)?.TriggerStartFlow(pickLoadout, config);

    /// <summary>Gives a battle the music and ambience of its level, or else of the area.</summary>
    public static void SetSound(this GameplayConfig config, Campaign.Types.Area area, Campaign.Types.Level level)
    {
        config.Music = FirstSet(level.Music, area.Music, Init.Instance.MetaGame.GetMainCampaign().Music);
        config.EnvAudio = FirstSet(level.EnvAudio, area.EnvAudio);

        static string FirstSet(params string[] choices) => Array.Find(choices, static choice => choice != "") ?? "";
    }

    /// <summary>What a dimmed row lies under.</summary>
    public static SceneObject DimmingVeil(this UiRect face) =>
        face.Background("panel_violet").Tinted(Color.White.WithAlpha(0.66f)).Hidden().Object;

    /// <summary>Where a vertical list's content has to be for a row to be centred, and whether all of the row is in view already.</summary>
    public static (Vec2 Position, bool IsInView) ScrollPositionOf(this UiRect content, UiRect row)
    {
        Layout.RebuildNow(content);
        var viewHeight = content.Parent!.Object.Rect.Size.y;
        var centre = new Vec2(0, (row.WorldBounds.Center.y - content.WorldBounds.yMax) / content.WorldBounds.height * content.Size.y);
        var offCentre = MathF.Abs(-centre.y - content.AnchoredPosition.y - viewHeight / 2);
        return (
            MathTools.GetScrollPosition(content.Size.y, viewHeight, centre, viewHeight / 2),
            offCentre <= (viewHeight - row.Size.y) / 2
        );
    }
}
