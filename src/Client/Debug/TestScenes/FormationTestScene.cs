/*
 * Draws the formations from the "World/formations" resource, so that changes to it can be checked
 * by eye. Reset does all the work: it removes the old templates, loads and parses the data, and
 * places one FormationTemplate for each formation. It runs once at the start and again on each
 * press of the button. The templates are children of this object, which is how the next Reset
 * finds them.
 */
using CharacterAssets;
using static Proto.CharacterTypeId;

/// <summary>Lays out every formation of heroes in a grid.</summary>
public sealed class FormationTestScene : Component
{
    private const int Columns = 5;

    /// <summary>In hundreds of world units.</summary>
    public Vec2 Spacing = new(5.5f, 6.5f);

    public string Errors { get; private set; } = "";

    public static void Open()
    {
        var controls = TestStage.Open(new Vec2(1100, -2100), 2900);
        controls.DevButton("Reset", New("Formation test").Add<FormationTestScene>().Reset);
    }

    public void Reset()
    {
        // The loop ends only because DestroyNow removes the child at once; a deferred destroy
        // would leave ChildCount as it is and loop forever.
        while (Transform.ChildCount > 0)
            DestroyNow(Transform.Child(0).Object);
        Errors = "";
        try
        {
            World.LoadJsonTextResource("World/formations", out FormationsRoot root);
            var formations = new Formations(root.Configurations, root.Patterns);
            Errors = formations.Errors;
            // A single parse error is enough to leave the grid empty; the messages stay readable
            // in Errors.
            if (Errors != "")
            {
                Log.Squad.Error($"Errors parsing hero formation setup, some formations ignored:\n{Errors}");
                return;
            }
            // Fills rows from left to right and goes down by negative y. With the default spacing,
            // index 7 is column 2 of row 1 and lands at (1100, -650).
            foreach (var (index, pattern) in formations.AllFormations.Index())
                Show(pattern, new Vec2(index % Columns * Spacing.x, -(index / Columns) * Spacing.y) * 100);
        }
        catch (Exception failure)
        {
            // Errors gets the innermost cause as a short message, while the log gets the whole
            // exception with its stack.
            Errors = failure.GetBaseException().Message;
            Log.Squad.Error(failure.ToString());
        }
    }

    protected override void OnStart() => Reset();

    private static Proto.CharacterTypeId[] SampleHeroes(Formations.SlotType type) =>
        type switch
        {
            Formations.SlotType.Front => [Otho, Lyang, Khaare],
            Formations.SlotType.Middle => [Dagmyr, Raebert, Carmyn],
            _ => [Raol, Adaline, Montez],
        };

    private void Show(Formations.PatternSetup pattern, Vec2 place)
    {
        var template = FormationTemplate.Create(pattern.Config, Transform);
        template.Transform.LocalPosition = place;
        template.Title.Text = $"{pattern.Config}\n<size=60%>{pattern.Pattern}</size>";
        // The index runs through all slots, but the ordinal starts again at 1 for each type. If
        // two Front slots come first, the next one, a Back slot, has index 2 and ordinal 1: it is
        // named "B1" and shows the third hero of its type, Montez.
        foreach (var (index, slot) in FormationSlot.AllOf(pattern).Index())
        {
            var heroes = SampleHeroes(slot.Type);
            template.ShowSlot(
                index,
                slot.Offset * HeroSquad.FormationSetupSpacing,
                $"{slot.Type.ToString()[0]}{slot.Ordinal}",
                slot.Color,
                NewCharacterAssets.Instance?.GetCharacterPortrait(heroes[index % heroes.Length], false)
            );
        }
    }
}
