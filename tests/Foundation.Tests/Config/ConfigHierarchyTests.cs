/*
 * Checks how layered config values are explained in a manifest and how a validator gathers errors.
 * Sections nest to give each field its dotted path, fields are registered with a helper in the
 * order they apply, and the manifest prints each step with the final value. The validator runs
 * check after check and hands out the collected messages at the end.
 */
using Morrowen;

public sealed class ConfigHierarchyTests
{
    [Fact]
    public void The_manifest_shows_how_layers_make_a_value()
    {
        var root = new ConfigSourceSubsection(new ConfigSource("Defaults"));
        var timers = new ConfigSourceSubsection(new ConfigSourceSubsection(root, "Rules"), "Timers");
        var duration = new ConfigVariable("Duration");
        var set = new ConfigField("Duration", timers);
        var helper = new ConfigHierarchyHelper();
        helper.RegisterField(set, 10, false);
        helper.RegisterField(new ConfigField("Extra", timers, duration, ConfigField.ModificationType.Addition, true), 5, false);
        helper.RegisterField(new ConfigField("Unset", timers, duration, ConfigField.ModificationType.Addition, true), null, false);
        helper.RegisterField(new ConfigField("Factor", timers, duration, ConfigField.ModificationType.Multiplication, true), 2, false);
        helper.RegisterField(new ConfigField("Quiet", timers), 1.5f, true);

        // 10 + 5 = 15, times 2 gives 30. The field with a null value and the one registered with
        // true leave no line.
        Assert.Equal(
            """
            Duration
            <size=50%>Defaults.Rules.Timers.Duration: 10</size>
            <size=50%>Defaults.Rules.Timers.Extra: +5</size>
            <size=50%>Defaults.Rules.Timers.Factor: x2</size>
            <size=75%>Final Value: 30</size>

            """,
            helper.BuildManifest(true, true).GetFormattedString()
        );

        // Registering the plain field again starts the value over, so the addition and the factor
        // no longer count.
        helper.RegisterField(set, 10, false);
        Assert.Contains("Final Value: 10<", helper.BuildManifest(true, false).GetFormattedString());
    }

    [Fact]
    public void The_validator_collects_what_is_wrong()
    {
        var validator = new DataValidator();
        validator.Gt("speed", 2, 1);
        // The result is null, not an empty list, as long as nothing has failed.
        Assert.Null(validator.GetErrors());
        validator.GtEq("speed", 0.5f, 1);
        // A wrong count does not stop the element checks, so this one call yields two errors.
        validator.Array("waves", [1, -1], 3, 9, wave => wave < 0 ? "negative" : null);
        validator.ArrayUnique("ids", ["a", "b", "a"], id => id);
        Assert.Equal(
            ["speed, 0.5 < 1", "waves count, 2 < 3", "waves[1] failed: negative", "ids[2] contained duplicate element 'a'"],
            validator.GetErrors()
        );
    }
}
