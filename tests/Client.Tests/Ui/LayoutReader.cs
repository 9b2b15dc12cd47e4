using System.Collections;
using System.Reflection;
using System.Text.RegularExpressions;
using Brightoak.UI;

/// <summary>
/// Reads how a screen is drawn, from back to front: a line for each part, with its place in the widget that it belongs to, in units of a
/// canvas. What a part shows is the business of <see cref="ScreenReader"/>, so sprites and texts are only named as such. Of like parts
/// beside each other the first two are enough.
/// </summary>
internal static partial class LayoutReader
{
    /// <summary>What turns or pulses from the start of the program on, so that its place differs from run to run.</summary>
    [GeneratedRegex("^(hud_sheen|autumn_leaf|cloud|spinner|Spinner|rays|arrow_up|clock_hand|puppet|Caret)")]
    private static partial Regex Restless { get; }

    /// <summary>What comes and goes with a moment.</summary>
    [GeneratedRegex("^fx_")]
    private static partial Regex Effect { get; }

    /// <summary>Sprites that are the same for all heroes, rewards and so on.</summary>
    [GeneratedRegex(
        "^(panel|bar|button|ribbon|bg|tile|tag|tab|card_blank|clock|scroll|puppet|rounded|outline|divider|purse|white|shade|rays|circle|slot|stud|frame|dot|icon|arrow|badge)"
    )]
    private static partial Regex Fixture { get; }

    [GeneratedRegex(@"( \d+|\(Clone\))+$")]
    private static partial Regex Numbering { get; }

    private static readonly FieldInfo s_sparks = typeof(UiSparks).GetField("_sparks", BindingFlags.Instance | BindingFlags.NonPublic)!;

    /// <param name="withEffects">Also reads what comes and goes with a moment.</param>
    public static List<string> Read(SceneObject root, bool withEffects = false)
    {
        // What pulses is read as it is at rest.
        var pulses = root.AllInChildren<TweenTarget>()
            .FindAll(static target => target._tween is PulseScaleTweenAsset or PulseRotateTweenAsset)
            .ConvertAll(static target => (target.Transform, target.Transform.LocalScale, target.Transform.LocalRotation));
        foreach (var (part, _, _) in pulses)
            (part.LocalScale, part.LocalRotation) = (Vec3.One, Rotation.None);
        List<string> lines = [.. ReadParts(root, withEffects)];
        foreach (var (part, scale, rotation) in pulses)
            (part.LocalScale, part.LocalRotation) = (scale, rotation);
        return lines;
    }

    private static IEnumerable<string> ReadParts(SceneObject root, bool withEffects)
    {
        var parts = new List<UiGraphic>();
        root.AllInChildren(parts);
        var widgets = new Dictionary<Transform, string>();
        var alike = new Dictionary<(Transform?, string), int>();
        foreach (var part in parts.OrderBy(static part => part.Object.GetInParents<UiCanvas>()?.SortingOrder ?? 0))
        {
            if (Look(part, withEffects) is not { } look || VisiblePart(part) is not { } visible)
                continue;
            var widget = WidgetOf(part.Transform);
            // The widget's own place comes before its first part.
            if (widget is not null && !widgets.ContainsKey(widget))
            {
                var line = Describe(widget, WidgetOf(widget.Parent), "");
                widgets.Add(widget, NameOf(widget));
                if (IsNeeded(widget.Parent, line.Split(':')[0]))
                    yield return line;
            }
            if (IsNeeded(part.Transform.Parent, $"{NameOf(part.Transform)}{look}"))
                yield return Describe(part.Transform, widget, look) + (withEffects ? "" : Cut(part, visible));
        }

        bool IsNeeded(Transform? parent, string kind)
        {
            var count = alike.GetValueOrDefault((parent, kind));
            alike[(parent, kind)] = count + 1;
            return count < 2;
        }
    }

    /// <summary>The innermost template that holds the part.</summary>
    private static Transform? WidgetOf(Transform? part)
    {
        while (part is not null && part.Object.Get<ITemplate>() is null && part.Object.Get<ButtonBase>() is null)
            part = part.Parent;
        return part;
    }

    private static string Describe(Transform part, Transform? widget, string look)
    {
        var rect = (UiRect)part;
        var (from, to) = (rect.WorldBounds.Min, rect.WorldBounds.Max);
        var unit = MathF.Abs((part.Object.GetInParents<UiCanvas>()?.Root.Transform ?? part).WorldScale.x);
        var origin = widget is UiRect outer ? outer.WorldBounds.Min : default;
        var name = widget is null || widget == part ? NameOf(part) : $"{NameOf(widget)}: {Path(part, widget)}";
        var turn = MathF.Atan2(rect.ToWorld.m10, rect.ToWorld.m00);
        var turned = MathF.Abs(turn) < 0.02f ? "" : $", turned {(360 + 5 * (int)MathF.Round(float.RadiansToDegrees(turn) / 5)) % 360}°";
        return FormattableString.Invariant(
            $"{name}{look} at {Round((from.x - origin.x) / unit)}, {Round((from.y - origin.y) / unit)}, {Round((to.x - from.x) / unit)} x {Round((to.y - from.y) / unit)}{turned}"
        );
    }

    private static string Path(Transform part, Transform widget) =>
        part.Parent is { } parent && parent != widget ? $"{NameOf(parent)}/{NameOf(part)}" : NameOf(part);

    private static string NameOf(Transform part) => Numbering.Replace(part.Object.Name, "");

    /// <summary>Null for what isn't seen.</summary>
    private static string? Look(UiGraphic part, bool withEffects)
    {
        // The trophy road fills slowly.
        if (!withEffects && part.Object.Name == "rounded" && part.Transform.Parent?.Object.Name == "bar_frame")
            return null;
        if (!part.ActiveAndEnabled || Restless.IsMatch(part.Object.Name) || (!withEffects && Effect.IsMatch(part.Object.Name)))
            return null;
        var alpha = part.Color.a * part.RenderAlpha;
        var pulses = false;
        for (var at = part.Transform; at is not null; at = at.Parent)
        {
            // Chests hop, and a text that is too long for its line runs through behind a mask.
            if (at.Object.Name is "Hop" or "Mask")
                return null;
            pulses |= at.Object.Get<TweenTarget>() is { _tween: PulseScaleTweenAsset or PulseRotateTweenAsset, IsPlaying: true };
            alpha *= at.Object.Get<UiGroup>() is { Enabled: true } group ? group.Alpha : 1;
        }
        if (alpha < 0.05f)
            return null;
        var look = part switch
        {
            Label { Text: "" } => null,
            Label label => FormattableString.Invariant($" (text {(label.AutoSize ? label.MaxSize : label.FontSize):0} {label.Align})"),
            UiImage { Sprite: null } => " (plain)",
            UiImage { Sprite.Name: var name } when Restless.IsMatch(name) || (!withEffects && Effect.IsMatch(name)) => null,
            UiImage { Sprite.Name: var name } => Fixture.IsMatch(name)
                ? name == part.Object.Name
                    ? ""
                    : $" ({name})"
                : " (picture)",
            UiSparks sparks => withEffects ? Swarm(sparks) : null,
            SkeletonView view => withEffects ? Layers(view) : null,
            HitBox => "",
            _ => $" ({part.GetType().Name})",
        };
        if (look is null)
            return null;
        if (part is UiImage { Type: ImageType.Filled } filled)
            look += $" {filled.FillKind} from {filled.FillOrigin}";
        if (part.Material?.HasKeyword("GREYSCALE") == true)
            look += " grey";
        if (pulses)
            look += " pulsing";
        if (part.Color is not { r: > 0.97f, g: > 0.97f, b: > 0.97f })
            look += FormattableString.Invariant($" {part.Color.r:0.0}/{part.Color.g:0.0}/{part.Color.b:0.0}");
        return alpha > 0.95f ? look : FormattableString.Invariant($"{look} {10 * MathF.Round(alpha * 10):0} %");
    }

    /// <summary>How many there are, and the place of their middle.</summary>
    private static string? Swarm(UiSparks sparks)
    {
        var places = ((IEnumerable)s_sparks.GetValue(sparks)!)
            .Cast<object>()
            .Select(static spark => (Vec2)spark.GetType().GetField("Position")!.GetValue(spark)!)
            .ToList();
        return places.Count == 0
            ? null
            : $" ({places.Count} around {Round(places.Average(static place => place.x))}, {Round(places.Average(static place => place.y))})";
    }

    /// <summary>The layers in sight, from back to front, and where their bones are.</summary>
    private static string Layers(SkeletonView view)
    {
        var layers =
            from slot in view.Slots
            where slot.Attachment is not null && slot.Color.a > 0.05f
            let place = slot.Bone.WorldPosition
            select $"{slot.Name} {Round(place.x)}, {Round(place.y)}";
        return $" ({string.Join("; ", layers)})";
    }

    /// <summary>What the screen and the masks around a part leave of it. Null for nothing.</summary>
    private static Rect? VisiblePart(UiGraphic part)
    {
        if (part.Object.GetInParents<UiCanvas>() is not { Camera: not null } canvas)
            return null;
        // Particles and skeletons have no area of their own.
        if (part is UiSparks or SkeletonView)
            return part.Object.Rect.WorldBounds;
        var visible = part.Object.Rect.WorldBounds.Intersect(canvas.Root.Object.Rect.WorldBounds);
        for (var at = part.Transform.Parent; at is not null; at = at.Parent)
        {
            if (at.Object.Get<ClipRect>() is { Enabled: true })
                visible = visible.Intersect(at.Object.Rect.WorldBounds);
        }
        // An edge that peeps in comes and goes with the least movement.
        const float Least = 0.05f;
        var whole = part.Object.Rect.WorldBounds;
        return visible.width > Least * whole.width && visible.height > Least * whole.height ? visible : null;
    }

    private static string Cut(UiGraphic part, Rect visible)
    {
        var whole = part.Object.Rect.WorldBounds;
        var (x, y) = (visible.width / whole.width, visible.height / whole.height);
        return (x > 0.9f && y > 0.9f) || part is HitBox ? "" : $", cut to {10 * MathF.Round(x * 10):0} x {10 * MathF.Round(y * 10):0} %";
    }

    /// <summary>To fives. The odd offset keeps the halves and quarters of layouts away from the limit between two of them.</summary>
    private static int Round(float value) => 5 * (int)MathF.Floor((value + 2.7f) / 5);
}
