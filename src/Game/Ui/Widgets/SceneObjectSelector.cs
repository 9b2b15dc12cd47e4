/// <summary>Shows exactly one of several objects.</summary>
public class SceneObjectSelector : Component
{
    public SceneObject? _defaultObject;
    public List<SceneObject> _sceneObjects = [];

    private SceneObject? _currentObject;

    /// <summary>An index outside the list changes nothing.</summary>
    public void SelectObjectByIndex(int idx)
    {
        // Selecting the object already shown ends here too, so it is not switched off and on
        // again.
        if (idx < 0 || idx >= _sceneObjects.Count || _sceneObjects[idx] == _currentObject)
            return;
        _currentObject?.SetActive(false);
        _currentObject = _sceneObjects[idx];
        _currentObject.SetActive(true);
    }

    protected override void OnWake()
    {
        // A selection made before waking wins over the default. With neither, the loop hides all
        // listed objects.
        _currentObject ??= _defaultObject;
        foreach (var option in _sceneObjects)
            option.SetActive(option == _currentObject);
    }
}
