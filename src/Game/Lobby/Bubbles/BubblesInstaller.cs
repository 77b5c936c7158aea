/*
 * Creates one manager for each of the three families of bubbles when the service is initialized,
 * and adds them to the game's world, where they listen for requests.
 */
namespace Nelvora.Game.Lobby.Bubbles;

/// <summary>Makes sure that every scene has a manager for the bubbles.</summary>
public sealed class BubbleManagers : IService
{
    public Task InitializeAsync()
    {
        SceneObject[] managers = [new TextBubbleDisplayerManager(), new DynamicX2TextBubbleDisplayerManager(), new BubbleChestDisplayerManager()];
        foreach (var manager in managers)
        {
            // Set before the manager enters the world, so that loading another scene doesn't
            // remove it.
            manager.SurvivesLoads = true;
            GameHost.Current.World.Add(manager);
        }
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync() => Task.CompletedTask;
}

[RootInstaller]
public sealed class BubblesInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<BubbleManagers>().As<IService>().Single();
}
