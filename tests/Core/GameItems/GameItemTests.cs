/*
 * Tests how game items are read from JSON files and cached, misses included. The cache is static,
 * so it is emptied before and after the test, or items would leak into others.
 */
using Data.GameItems;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;

namespace Nelvora.Core.Tests.GameItems;

public sealed class GameItemTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly string _folder = Directory.CreateTempSubdirectory("items").FullName;

    public GameItemTests()
    {
        GameItemManager.ClearCache();
        _host.Part<GameFolders>().Content = _folder;
    }

    /// <summary>
    /// Content folder, "GameItems", type name, then the id as file name.
    /// </summary>
    private string File3 => Path.Combine(_folder, "GameItems", "Stone", "3.json");

    public void Dispose()
    {
        GameItemManager.ClearCache();
        _host.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void AnItemThatIsMissingStaysMissingUntilAllAreForgotten()
    {
        Assert.Null(GameItemManager.GetGameItem<Stone>("Stone", 3));
        Directory.CreateDirectory(Path.GetDirectoryName(File3)!);
        File.WriteAllText(File3, """{"id": 3, "weight": 7}""");
        // The miss itself was cached, so the new file isn't seen until ClearCache.
        Assert.Null(GameItemManager.GetGameItem<Stone>("Stone", 3));
        GameItemManager.ClearCache();
        Assert.Equal(7, GameItemManager.GetGameItem<Stone>("Stone", 3)?.weight);
        // An added item replaces the one loaded from the file.
        GameItemManager.AddItemToCache("Stone", new Stone { id = 3, weight = 1 });
        Assert.Equal(1, GameItemManager.GetGameItem<Stone>("Stone", 3)?.weight);
    }

    private sealed class Stone : GameItem
    {
        public int weight;
    }
}
