using Nelvora.Engine.Hosting;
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
    private static ContentResources Content => GameHost.Current.Part<ContentResources>();

    public string GetLevelAssetPath(int index) => $"LevelData/Level_{index}";

    public Task<string?> GetLevel(int index)
    {
        var path = GetLevelAssetPath(index);
        var text = Content.Load<string>(path) ?? throw new FileNotFoundException($"the game has no level {index}", path);
        Content.Release(path, typeof(string));
        return Task.FromResult<string?>(text);
    }
}
