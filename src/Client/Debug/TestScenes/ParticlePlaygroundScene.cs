/*
 * Lets a developer preload and play pooled effects and watch the pool statistics. Open builds the
 * controls, but the lists stay empty until NewCharacterAssets exists and OnUpdate calls
 * Initialize. The first drop-down picks a source, the second an effect from it, and one button
 * either preloads or plays the chosen effect, depending on whether its id is in _preloadedIds.
 * ShowState brings the caption and the statistics up to date after each step.
 */
using Brightoak.UI;
using Brightoak.ZelPooling;
using CharacterAssets;
using Effects;

/// <summary>Preloads and plays pooled effects one at a time, and shows what that does to the pools.</summary>
public sealed class ParticlePlaygroundScene : Component
{
    /// <summary>
    /// Has to match the entries of the effect drop-down one for one, because SelectedId uses the
    /// drop-down's value as an index into it.
    /// </summary>
    private readonly List<string> _vfxOptions = [];
    private readonly HashSet<string> _preloadedIds = [];
    private ScalingButton _spawnVfxButton = null!;
    private DropDown _vfxDropdown = null!;
    private DropDown _vfxSourceDropdown = null!;
    private Label _preloadedListLabel = null!;
    private Transform _vfxParent = null!;
    private bool _hasInit;

    /// <summary>
    /// Null when the list is empty or the index lies outside it, so callers test it first.
    /// </summary>
    private string? SelectedId => _vfxOptions.ElementAtOrDefault(_vfxDropdown.Value);

    public static void Open()
    {
        var controls = TestStage.Open(Vec2.Zero, 900);
        var scene = New("Effect playground").Add<ParticlePlaygroundScene>();
        scene._vfxParent = New("Effects").Transform;
        scene._vfxSourceDropdown = controls.DropDown(700);
        scene._vfxDropdown = controls.DropDown(700);
        scene._preloadedListLabel = controls.Literal(TextRole.Caption, "").Left();
        controls.Spacer();
        var row = controls.Row();
        scene._spawnVfxButton = row.DevButton("", scene.OnSpawnVfxClicked, ButtonRole.Confirm).Height(110);
        scene._spawnVfxButton.CaptionLabel().Fitted();
        row.DevButton("Destroy all", scene.OnDestroyAllVfxClicked, ButtonRole.Danger).Height(110);
    }

    public void Initialize()
    {
        // "All" takes option 0 and moves the characters up by one; ListEffects subtracts 1 to undo
        // that.
        _vfxSourceDropdown.AddOptions(
            NewCharacterAssets.Instance!.AllCharacterAssets.Select(static asset => $"{asset.typeId}").Prepend("All")
        );
        _vfxSourceDropdown.ValueChanged.Add(ListEffects);
        _vfxDropdown.ValueChanged.Add(_ => ShowState());
        // Fills the effect list for "All" right away, since the handler above only answers to
        // later changes.
        ListEffects(0);
        // Stops OnUpdate from adding the options and handlers a second time.
        _hasInit = true;
    }

    public void OnSpawnVfxClicked()
    {
        // The first press on an effect only preloads it; the next one plays it.
        if (SelectedId is not { } id || !_preloadedIds.Contains(id))
        {
            OnPreloadVfxClicked();
            return;
        }
        // The pool can return null, in which case nothing is played and only the display is
        // refreshed.
        if (ZQPoolManager.Get<RootVfx>(id) is { } effect)
        {
            effect.Object.SetActive(true);
            effect.Play();
        }
        ShowState();
    }

    public void OnPreloadVfxClicked()
    {
        // Add returns false for an id that is already in the set, so an effect is preloaded once
        // until "Destroy all" empties the set.
        if (SelectedId is not { } id || !_preloadedIds.Add(id))
            return;
        ZQPoolManager.Preload(id, _vfxParent);
        ShowState();
    }

    public void OnDestroyAllVfxClicked()
    {
        while (_vfxParent.ChildCount > 0)
            DestroyNow(_vfxParent.Child(0).Object);
        ZQPoolManager.Instance!.DevReset();
        // Goes together with the pool reset: an id left in here would make the button offer to
        // spawn an effect that is no longer preloaded.
        _preloadedIds.Clear();
        Init.FlushCaches();
        ShowState();
    }

    protected override void OnUpdate()
    {
        if (!_hasInit && NewCharacterAssets.Instance is not null)
            Initialize();
    }

    private void ListEffects(int source)
    {
        _vfxOptions.Clear();
        _vfxOptions.AddRange(
            source == 0
                ? ZQPoolManager.Instance!.DevGetPoolEntryCollection().Select(static entry => entry.Id)
                : NewCharacterAssets.Instance!.AllCharacterAssets[source - 1].UsedVfxPaths
        );
        _vfxDropdown.ClearOptions();
        _vfxDropdown.AddOptions(_vfxOptions);
        // An old index could point past the end of the new list, so the choice goes back to the
        // first entry. ShowState is called directly because the drop-down is set silently.
        _vfxDropdown.SetSilently(0);
        ShowState();
    }

    private void ShowState()
    {
        // With nothing selected the button keeps its last caption.
        if (SelectedId is { } id)
            _spawnVfxButton.SetCaption(_preloadedIds.Contains(id) ? "Spawn\nVfx" : "Preload\nVfx");
        _preloadedListLabel.Text = ZQPoolManager.Instance!.Stats.GetCsvDataDump();
    }
}
