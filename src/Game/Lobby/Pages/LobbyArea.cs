using Data.DataBaseNS;
using Levels;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;

namespace Nelvora.Game.Lobby.Pages;

/// <summary>The levels come in areas of ten, each with a name and a scenery. After the last one the first comes again.</summary>
public sealed record LobbyArea(string Name, string Background)
{
    private const int Levels = 10;

    private static readonly LobbyArea[] All =
        [new("Sunny Garden", "DefaultBackground"), new("Candy Beach", "BeachBackground"), new("Toy Town", "ToyTownBackground")];

    public static int CurrentNumber => PlayerData.Progress / Levels + 1;
    public static LobbyArea Current => All[(CurrentNumber - 1) % All.Length];
}

/// <summary>Keeps the scenery while the player stays in its area.</summary>
public sealed class AreaBackgroundController : IContentBlockBackgroundController
{
    private (LobbyArea Area, SceneObject View)? _shown;

    public Task<SceneObject> LoadBackgroundView(CancellationToken cancellation)
    {
        if (_shown is { } shown && shown.Area == LobbyArea.Current && shown.View.Alive())
            return Task.FromResult(shown.View);
        _shown?.View.Destroy();
        _shown = (LobbyArea.Current, Templates.Create(LobbyArea.Current.Background));
        return Task.FromResult(_shown.Value.View);
    }
}

[RootInstaller]
public sealed class LobbyInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<AreaBackgroundController>().AsInterfaces().Single();
}
