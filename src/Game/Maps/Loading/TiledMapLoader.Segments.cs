namespace LevelData.Tiled;

public sealed partial class TiledMapLoader
{
    /// <summary>A template from which no map can be built is played as it was drawn.</summary>
    private void AssembleSegments()
    {
        try
        {
            UseDocument(BuildMapFromSegments.Test1(_tiledMap, _config, new RandomStream(_config.Seed), Warn, null, _budget));
            IsSegmented = true;
        }
        catch (BuildMapFromSegments.Error exception)
        {
            Warn(exception.Message);
        }

        void Warn(string message) => AddWarning("{0}", message);
    }
}
