using Nelvora.Engine.Storage;

namespace Levels.FileSource;

/// <summary>The text of a level by the number of its board.</summary>
public interface ILevelFileSource
{
    Task<string?> GetLevel(int index);
    string? GetLevelAssetPath(int index);
}

/// <summary>The levels that are shipped with the game.</summary>
public sealed class LevelBuildInSource : ILevelFileSource
{
    /// <summary>Saved with interrupted levels. This isn't the place of the file.</summary>
    public string GetLevelAssetPath(int index) => $"LevelData/Level_{index}";

    public Task<string?> GetLevel(int index)
    {
        var path = Path.Combine(GameHost.Current.Part<GameFolders>().Content, "levels", $"Level_{index}.json");
        return Task.FromResult<string?>(
            File.Exists(path) ? File.ReadAllText(path) : throw new FileNotFoundException($"the game has no level {index}", path));
    }
}
