namespace Morrowen.DebugDraw;

public sealed partial class Drawer
{
    public int NativeFontSize => _textRenderer?.NativeFontSize ?? 0;
    public int NativeLineHeight => _textRenderer?.NativeLineHeight ?? 0;

    /// <summary>Adds a text whose upper left corner is (x, y), and returns its id.</summary>
    public uint AddText(float timeout, ReadOnlyString text, bool cacheString, float x, float y)
    {
        if (_textRenderer is null)
            return INVALID_DRAWER_ID;
        var entry = _textMeshPool.Take();
        entry.SetTimeout(timeout);
        BuildText(entry, text, cacheString, x, y);
        _textMeshDrawers.Add(_nextDrawerId, entry);
        return _nextDrawerId++;
    }

    public void AddOrUpdateText(ref uint id, ReadOnlyString text, bool cacheString, float x, float y) =>
        AddOrUpdateText(ref id, NO_TIMEOUT, text, cacheString, x, y);

    /// <summary>With caching an unchanged text is neither rebuilt nor moved. The cache holds the view, so a reused builder always looks unchanged.</summary>
    public void AddOrUpdateText(ref uint id, float timeout, ReadOnlyString text, bool cacheString, float x, float y)
    {
        if (_textRenderer is null)
            return;
        if (!_textMeshDrawers.TryGetValue(id, out var entry))
        {
            id = AddText(timeout, text, cacheString, x, y);
            return;
        }
        if (!cacheString || entry.LastText.IsEmpty() || !entry.LastText.Compare(text))
            BuildText(entry, text, cacheString, x, y);
        entry.SetTimeout(timeout);
    }

    public void RemoveText(uint id)
    {
        if (_textMeshDrawers.Remove(id, out var entry))
            _textMeshPool.Return(entry);
    }

    /// <summary>Texts that exist keep their size and colours until they are rebuilt.</summary>
    public void SetTextStyle(TextStyling styling)
    {
        _textStyling = styling;
        Destroy(_textMaterial);
        _textMaterial = null;
    }

    public Material? GetOrCreateTextMaterial() => _textMaterial ??= _textRenderer?.CreateMaterial(_textStyling);

    private void BuildText(TextMeshDrawer entry, ReadOnlyString text, bool cacheString, float x, float y)
    {
        _textRenderer!.GenerateMesh(text, _textStyling, (int)MathF.Floor(x), (int)MathF.Floor(y), 0, entry.Mesh);
        entry.SetLastString(cacheString ? text : ReadOnlyString.Empty);
    }
}
