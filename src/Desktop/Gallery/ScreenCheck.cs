/*
 * Inspects the components of templates and screens and returns each mistake as a line of text that
 * starts with the object's path. CheckTemplates builds the templates under an inactive holder and
 * looks at structure, content and unset fields; CheckScreen looks at content and at what only a
 * laid-out screen can show, such as overflows, small text and covered buttons. The single checks
 * are lazy iterators, so they run when the two public methods gather their results, and the
 * objects must still exist then.
 */
using System.Reflection;
using Brightoak.Art;
using Brightoak.UI;

namespace Brightoak.Desktop;

/// <summary>Finds the mistakes in templates and screens that a machine can see.</summary>
public static class ScreenCheck
{
    /// <summary>
    /// Applies to a text's width; the height gets an allowance that grows with the font size.
    /// </summary>
    private const float Tolerance = 3;

    /// <summary>About eleven pixels in the default window.</summary>
    private const float MinTextSize = 15;

    /// <summary>Builds every registered template without waking it, and checks its fields, text keys and art.</summary>
    public static List<string> CheckTemplates()
    {
        var problems = new List<string>();
        var holder = NewUi("Templates");
        // Must come before the first Instantiate, or the components would wake up.
        holder.SetActive(false);
        // Union lists a template that has both labels once.
        foreach (var template in Labelled(UiTemplates.Label).Union(Labelled(Globals.ADDRESS_MODALS_LABEL)))
        {
            var root = Instantiate(template, holder.Transform);
            if (
                root.Get<Modal>() is not null
                && (root.Get<UiCanvas>() is null || root.Get<UiRaycaster>() is null || root.Transform.ChildCount == 0)
            )
                problems.Add($"{template.Name}: a modal needs a canvas, a raycaster and a panel");

            // Nothing under the holder is active, so inactive parts must be asked for. AddRange
            // runs the lazy checks here, before the holder is destroyed.
            var parts = root.AllInChildren<Component>(inactive: true);
            problems.AddRange(parts.SelectMany(static part => Located(part, CheckContent(part).Concat(UnsetFields(part)))));
        }
        DestroyNow(holder);
        return problems;
    }

    /// <summary>Checks what is on the screen now: the top sheet or modal, or without one everything. It needs the real fonts to judge overflows.</summary>
    public static List<string> CheckScreen()
    {
        var parts = new List<Component>();
        // A system sheet goes before a modal. What lies beneath either is left out, since it is
        // covered on purpose.
        if (((Component?)SystemSheet.Current ?? Init.Instance?.GetTopModal(true)) is { } top)
            top.Object.AllInChildren(parts);
        else
            FindAll(parts);
        // Distinct merges equal lines, which siblings of the same name can produce.
        return
        [
            .. parts
                .Where(static part => part.ActiveAndEnabled && part.Transform is UiRect)
                .SelectMany(static part => Located(part, CheckContent(part).Concat(CheckShown(part))))
                .Distinct(),
        ];
    }

    private static IReadOnlyList<Template> Labelled(string label)
    {
        // FinishNow completes the load on the spot, so Result can be read in the next step.
        var load = Assets.LoadByLabel<Template>(label);
        load.FinishNow();
        return load.Result!;
    }

    private static IEnumerable<string> CheckContent(Component part)
    {
        if (
            part is LocalizedRichText { StringReference: { IsEmpty: false } text }
            && !text.Entry.StartsWith("raw:")
            && LocalizationService.FindEntry(text.Table, text.Entry) is null
        )
            yield return $"no text for {text.Table}/{text.Entry}";
        // A name plate is recognised by its size alone, so a real drawing must not have exactly
        // these dimensions.
        if (part is UiImage { Sprite: { } sprite } && sprite.Rect.Size == new Vec2(SpriteArt.PlateWidth, SpriteArt.PlateHeight))
            yield return $"no drawing for \"{sprite.Name}\", only a name plate";
    }

    private static IEnumerable<string> UnsetFields(Component part)
    {
        if (part is not (ITemplate or Modal))
            yield break;

        var nullability = new NullabilityInfoContext();
        // DeclaredOnly gives the fields of one class, and private fields of a base class do not
        // show up in a derived one, so the loop climbs class by class. It stops at the first type
        // from the assembly of Component, at the latest at Component itself.
        for (var type = part.GetType(); type.Assembly != typeof(Component).Assembly; type = type.BaseType!)
        {
            foreach (
                var field in type.GetFields(
                    BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly
                )
            )
            {
                var isUi =
                    field.FieldType.IsAssignableTo(typeof(Component))
                    || field.FieldType.IsAssignableTo(typeof(Transform))
                    || field.FieldType == typeof(SceneObject);
                // A field may stay null if it is declared nullable or carries SetLater; any other
                // UI reference has to be filled by the template.
                if (
                    isUi
                    && field.GetValue(part) is null
                    && !field.IsDefined(typeof(SetLaterAttribute))
                    && nullability.Create(field).ReadState == NullabilityState.NotNull
                )
                    yield return $"{type.Name}.{field.Name} is not set";
            }
        }
    }

    private static IEnumerable<string> CheckShown(Component part)
    {
        if (part is Label { Text.Length: > 0 } label && label.Object.GetInParents<InputField>() is null && Overflows(label))
            yield return $"\"{label.Text}\" overflows its rectangle";
        // A size of 20 below a parent scaled to 0.5 is shown at 10 and reported. Text scaled to
        // zero is invisible and passes, as do texts of one or two characters.
        if (part is Label { Text.Length: > 2 } small && ShownSize(small) is > 0 and < MinTextSize and var size)
            yield return $"\"{small.Text}\" is only {size:0} units high";
        if (part is LocalizedRichText rich && LacksArguments(rich))
            yield return $"{rich.StringReference.Entry} is shown without its arguments";
        if (
            part is ScalingButton { Interactable: true, HitboxOverride.ActiveAndEnabled: true } button
            && CheckHitBox(button) is { } problem
        )
            yield return problem;
    }

    // The height of a line includes space above and below its letters, which may stick out.
    private static bool Overflows(Label label) =>
        label.RenderedSize.x > label.Object.Rect.Size.x + Tolerance
        || label.RenderedSize.y > label.Object.Rect.Size.y + label.FontSize * 0.4f;

    // A label's own scale belongs to an animation.
    private static float ShownSize(Label label) =>
        Path(label.Transform.Parent)
            .TakeWhile(static rect => rect.Object.Get<UiScaler>() is null)
            .Aggregate(label.UsedSize, static (size, rect) => size * rect.LocalScale.y);

    private static bool LacksArguments(LocalizedRichText label)
    {
        var text = label.StringReference;
        // A missing entry is already reported by CheckContent. If the label shows something other
        // than its localized string, its text was set in another way and the arguments do not
        // matter.
        if (LocalizationService.FindEntry(text.Table, text.Entry) is not { } pattern || label.Text != text.GetLocalizedString())
            return false;
        // The formatted text is dropped; only whether each placeholder found its argument counts.
        TextFormatter.Format(pattern, text.Arguments ?? [], LocalizationService.SelectedLocale!.Culture, out var isComplete);
        return !isComplete;
    }

    private static string? CheckHitBox(ScalingButton button)
    {
        // CheckShown calls this only for an active HitboxOverride, so it is not null. The half
        // unit below forgives rounding.
        var box = button.HitboxOverride!.Object.Rect;
        if (MathF.Min(box.Size.x, box.Size.y) < Theme.MinHitSize - 0.5f)
            return $"the hit box is only {box.Size.x:0} x {box.Size.y:0}";

        // What is in a list may be scrolled out of sight.
        if (button.Object.GetInParents<ScrollView>() is not null || button.Object.GetInParents<UiCanvas>()?.Camera is not { } camera)
            return null;
        Vec2 center = camera.WorldToScreen((Vec3)box.WorldBounds.Center);
        // A point off the screen cannot be tested for covers, so the check ends here either way;
        // only buttons that are not meant to slide away are reported.
        if (!new Rect(0, 0, Screen.Width, Screen.Height).Contains(center))
            return button.Object.GetInParents<SlidesOutOfView>() is null ? "the button is off the screen" : null;
        // Only the centre is probed, so a cover over the edge of the box goes unnoticed.
        var hit = Ui.Hit(center)?.Object;
        // A hit on the button or on anything inside it is right, because the path upwards from the
        // hit object then contains the button. If nothing is hit, the path is empty and the button
        // is reported.
        return IsDeliberateCover(hit, button) || Path(hit?.Transform).Contains(button.Transform)
            ? null
            : $"the button is covered by {hit?.Name ?? "nothing that takes input"}";
    }

    /// <summary>A dialogue or the loading screen over the menu, or an area that takes a tap anywhere.</summary>
    private static bool IsDeliberateCover(SceneObject? hit, ScalingButton button) =>
        hit?.Get<InvisibleButton>() is not null
        || (hit?.GetInParents<UiCanvas>()?.Object.Layer == Layers.UiModal && button.Object.Layer != Layers.UiModal);

    /// <summary>
    /// Path climbs from the part to the root, so it is reversed to read from the top, as in
    /// Menu/Panel/Button.
    /// </summary>
    private static IEnumerable<string> Located(Component part, IEnumerable<string> problems) =>
        problems.Select(problem =>
            $"{string.Join('/', Path(part.Transform).Reverse().Select(static step => step.Object.Name))}: {problem}"
        );

    /// <summary>
    /// Begins with the given transform itself. Null gives an empty sequence, which CheckHitBox
    /// relies on when nothing was hit.
    /// </summary>
    private static IEnumerable<Transform> Path(Transform? from)
    {
        for (; from is not null; from = from.Parent)
            yield return from;
    }
}
