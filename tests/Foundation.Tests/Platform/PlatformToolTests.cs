/// <summary>
/// Checks path shortening, the expansion of environment variables and nested editor scopes against
/// fixed values.
/// </summary>
public sealed class PlatformToolTests : EngineTest
{
    [Fact]
    public void Paths_and_variables()
    {
        // The last path merely starts with the same letters as the root; it is a different folder
        // and stays whole.
        string[] paths = ["/data/x/y", "/data/", "/data2/x"];
        Assert.Equal(["x/y", "", "/data2/x"], paths.Select(path => PathTools.GetRelativePath(path, "/data")));

        // The value contains the variable's own name, so text that was inserted must not be
        // expanded again, or the expansion would not end.
        Environment.SetEnvironmentVariable("BRIGHTOAK_A", "%BRIGHTOAK_A%longer");
        Assert.Equal(
            ["%BRIGHTOAK_A%longer/%BRIGHTOAK_A%longer", "50%", "", "a%%b"],
            new[] { "%BRIGHTOAK_A%/%BRIGHTOAK_A%", "50%", "%BRIGHTOAK_NONE%", "a%%b" }.Select(EnvironmentTools.ExpandEnvironment)
        );
    }

    [Fact]
    public void Scopes_of_the_editor_restore_what_was_there()
    {
        using (new EditorTools.GUIEnabled(false))
        {
            // An inner scope cannot enable what an outer one disabled unless its second argument
            // is true. Disposing each scope brings back the state before it.
            using (new EditorTools.GUIEnabled(true))
                Assert.False(EditorTools.AreControlsEnabled);
            using (new EditorTools.GUIEnabled(true, true))
                Assert.True(EditorTools.AreControlsEnabled);
            Assert.False(EditorTools.AreControlsEnabled);
        }
        Assert.True(EditorTools.AreControlsEnabled);
    }
}
