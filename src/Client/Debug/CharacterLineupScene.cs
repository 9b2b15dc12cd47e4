/*
 * Lays out the playable characters that have an asset in a grid, smallest first. BuildScene loads
 * the assets, sets up a camera that fits the grid's width and adds the component; OnStart then
 * creates the puppets, sorts them and places them.
 */
using Brightoak;
using CharacterAssets;
using Proto;

/// <summary>For developers: all playable characters side by side, sorted by size.</summary>
public sealed class CharacterLineupScene : Component
{
    public const string Address = "Assets/Scenes/CharacterLineup.scene";
    private const int FirstPlayableId = 2000,
        Columns = 10,
        Spacing = 400;

    public Template PuppetTemplate = new("Puppet", BuildPuppet);

    internal static void BuildScene()
    {
        InitScene.LoadCharacterAssets?.Invoke().Init();
        var camera = Init.MakeMainCamera();
        camera.Clear = Color.FromHex("98C859");
        // Half the grid's width divided by the aspect gives half the height: 10 * 400 / 2 = 2000,
        // so 1000 at an aspect of 2. The view is then exactly ten columns wide.
        camera.OrthoSize = Columns * Spacing / 2f / camera.Aspect;
        camera.Transform.LocalPosition = new Vec3((Columns - 1) * Spacing / 2f, camera.OrthoSize - Spacing, -100);
        New("Lineup").Add<CharacterLineupScene>();
    }

    protected override void OnStart()
    {
        var puppets = Enum.GetValues<CharacterTypeId>()
            .Where(static id => (int)id >= FirstPlayableId && NewCharacterAssets.Instance?.GetCharacterAsset(id, false) is not null)
            .Select(CreatePuppet)
            .OrderBy(static puppet => puppet.GetSize());
        // Sorting needs the sizes, so all puppets exist before the first is placed. Index 23 goes
        // to column 3, row 2, at (1200, 800).
        foreach (var (index, puppet) in puppets.Index())
            puppet.Transform.LocalPosition = new Vec3(index % Columns * Spacing, index / Columns * Spacing, 0);
    }

    private CharacterPuppetSingle CreatePuppet(CharacterTypeId id)
    {
        var puppet = Instantiate(PuppetTemplate, Transform).Get<CharacterPuppetSingle>()!;
        puppet.Setup(id);
        puppet.Transform.LocalScale *= 2.5f;
        return puppet;
    }

    private static void BuildPuppet(SceneObject root)
    {
        var drawer = root.Add<SpriteDrawer>();
        drawer.SortingLayer = "Characters";
        root.Add<CharacterPuppetSingle>().shadowrender = CharacterShadow.Make(drawer);
    }
}
