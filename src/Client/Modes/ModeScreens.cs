using Google.Protobuf;
using Proto;
using static LocalizationGlobals;

namespace Brightoak.UI;

/// <summary>What the screens of all game modes do alike.</summary>
internal static class ModeScreens
{
    /// <summary>Takes the colour out of locked art.</summary>
    public static Material GreyOut { get; } = CreateGreyOut();

    public static LocalizedKey Text(string name) => AppTexts.General("modes:" + name);

    public static LocalizedKey MetaGameText(string entry) => new(LOC_METAGAME_TEXTS, entry);

    public static string Duration(long seconds) =>
        ToLocalizedTimeFormat(seconds, out var arguments).CopyWithArguments(arguments).GetLocalizedString();

    public static void StartBattle(GameplayConfig config, bool pickLoadout = true) =>
        Init.Instance.GameModeList.GetDescriptor(config.Mode)?.TriggerStartFlow(pickLoadout, config);

    public static void SetShown(this Component widget, bool shown) => widget.Object.SetActive(shown);

    public static void SetShown(this Transform widget, bool shown) => widget.Object.SetActive(shown);

    /// <summary>Shows one row for each item. Rows are copied from the template as needed, and surplus ones are hidden.</summary>
    public static void ShowRows<TRow, TItem>(this List<TRow> rows, TRow template, IEnumerable<TItem> items, Action<TRow, TItem> setUp)
        where TRow : Component
    {
        template.SetShown(false);
        var count = 0;
        foreach (var item in items)
        {
            if (count == rows.Count)
                rows.Add(Instantiate(template, template.Transform.Parent));
            rows[count].SetShown(true);
            setUp(rows[count++], item);
        }
        foreach (var surplus in rows.Skip(count))
            surplus.SetShown(false);
    }

    /// <summary>An icon button with a caption across its lower edge.</summary>
    public static ScalingButton CaptionedButton(
        this UiRect parent,
        string icon,
        LocalizedKey caption,
        Action onClick,
        ButtonRole role = ButtonRole.Neutral
    )
    {
        var button = parent.IconButton(icon, role, 96, onClick);
        button.Face().Text(TextRole.Number, caption).FontSize(24).Stretch(-14, 76, -14, -14);
        return button;
    }

    /// <summary>Replaces whatever the button did before.</summary>
    public static void SetOnClick(this ButtonBase button, Action action)
    {
        button.OnClick.Clear();
        button.OnClick.Add(action);
    }

    /// <summary>What a dimmed row lies under.</summary>
    public static SceneObject DimmingVeil(this UiRect face) =>
        face.Background("panel_violet").Tinted(Color.White.WithAlpha(0.66f)).Hidden().Object;

    public static void SetAvailable(this ScalingButton button, bool available)
    {
        button.Interactable = available;
        button.SetDimmed(!available);
    }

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

    /// <summary>Presents a prize while the call that collects it runs. If the server refuses, that is reported and the prize withdrawn.</summary>
    /// <param name="failed">Takes back what the caller has marked ahead of the reply.</param>
    public static void CollectPrize<TRequest, TResponse>(
        this IApplyRewardHandler handler,
        Prize prize,
        Session.ApiCall<TRequest, TResponse> call,
        Action<TResponse> apply,
        Action? failed = null
    )
        where TRequest : IMessage
        where TResponse : class, IMessage, new()
    {
        var wait = GameActionWaitForServer.New(
            call,
            (_, action) =>
            {
                if (ServerCall.ErrorOf(call.Response) is { } error)
                    action.QueueFront(new GameActionWaitForModal(ErrorBroker.ReportServerError(error, call)));
                else
                    apply(call.Response);
            }
        );
        wait.Failed += failed;
        RewardManager.Instance.ApplyReward(prize, handler, wait);
    }

    private static Material CreateGreyOut()
    {
        var material = new Material("Sprite") { Name = "Grey out" };
        material.SetKeyword("GREYSCALE", true);
        return material;
    }
}
