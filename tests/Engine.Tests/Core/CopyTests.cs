using System.Reflection;

public sealed class CopyTests : EngineTest
{
    /// <summary>
    /// Looks at every property of all that is drawn or laid out, so one that is added later is covered too. Controls and skeletons keep
    /// the looks that their builder gives them.
    /// </summary>
    [Fact]
    public void A_copy_looks_like_the_live_object()
    {
        var lost = new List<string>();
        var canvas = UiCanvas.Make("canvas").Transform;
        foreach (var type in typeof(Component).Assembly.GetExportedTypes().Where(IsCopied))
        {
            var live = Build("live", canvas, made => made.Add(type), ui: true);
            var component = live.Components.Single(part => part.GetType() == type);
            var changed = type.GetProperties().Where(property => TryChange(component, property)).ToList();
            var copy = Instantiate(live, canvas).Components.Single(part => part.GetType() == type);
            lost.AddRange(
                changed
                    .Where(property => !Equals(property.GetValue(component), property.GetValue(copy)))
                    .Select(property => $"{type.Name}.{property.Name}")
            );
        }
        Assert.True(lost.Count == 0, string.Join(" ", lost));
    }

    private static bool IsCopied(Type type) =>
        type.IsSubclassOf(typeof(Component))
        && !type.IsAbstract
        && !type.IsAssignableTo(typeof(Control))
        && type != typeof(ScrollView)
        && type != typeof(SkeletonView)
        && type.GetMethod("TakeStateFrom", BindingFlags.Instance | BindingFlags.NonPublic)!.DeclaringType != typeof(Component);

    private static bool TryChange(Component component, PropertyInfo property)
    {
        if (property.SetMethod is not { IsPublic: true })
            return false;
        var old = property.GetValue(component);
        object? value = old switch
        {
            _ when property.Name == nameof(Drawer.SortingLayer) => "Characters",
            bool b => !b,
            int i => i + 1,
            float f => f + 0.5f,
            string s => s + "x",
            Vec2 v => v + Vec2.One,
            Color => new Color(0.25f, 0.5f, 0.75f, 0.5f),
            Enum e => Enum.GetValues(e.GetType()).Cast<object>().First(other => !other.Equals(e)),
            _ => null,
        };
        if (value is null)
            return false;
        property.SetValue(component, value);
        return !Equals(old, property.GetValue(component));
    }
}
