using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Hosting;

/// <summary>One of the game's few scenes. Preparing it may take long; building happens at once when the scene becomes active.</summary>
public sealed record SceneDefinition(string Name, Func<SceneObject> Build, Func<Task>? Prepare = null);

/// <summary>The scenes by build index. Each load replaces all that doesn't survive loads.</summary>
public sealed class SceneSwitcher : IHostPart
{
    private readonly List<SceneDefinition> _scenes = [];
    private GameHost _host = null!;

    /// <summary>-1 before the first scene.</summary>
    public int ActiveIndex { get; private set; } = -1;
    public string? ActiveName => ActiveIndex < 0 ? null : _scenes[ActiveIndex].Name;

    public void Attach(GameHost host) => _host = host;

    public void Define(params IEnumerable<SceneDefinition> scenes)
    {
        _scenes.Clear();
        _scenes.AddRange(scenes);
    }

    public int IndexOf(string name)
    {
        var index = _scenes.FindIndex(scene => scene.Name == name);
        return index >= 0 ? index : throw new ArgumentException($"there is no scene named \"{name}\"");
    }

    /// <summary>Starts loading. With <paramref name="holds"/> the scene waits until it is let go.</summary>
    public SceneLoad Load(int index, bool holds = false)
    {
        var load = new SceneLoad { HoldsActivation = holds };
        load.Done = Run(_scenes[index], index, load);
        return load;
    }

    public SceneLoad Load(string name, bool holds = false) => Load(IndexOf(name), holds);

    private async Task Run(SceneDefinition scene, int index, SceneLoad load)
    {
        var run = _host.RunToken;
        if (scene.Prepare is { } prepare)
            await prepare();
        run.ThrowIfCancellationRequested();
        load.IsReady = true;
        await Wait.Until(() => !load.HoldsActivation);
        Replace(scene, index);
    }

    private void Replace(SceneDefinition scene, int index)
    {
        for (var i = _host.World.RootCount - 1; i >= 0; i--)
        {
            if (i < _host.World.RootCount && !_host.World.Root(i).SurvivesLoads)
                _host.World.Root(i).DestroyNow();
        }
        ActiveIndex = index;
        _host.World.Add(scene.Build());
    }

    internal void Forget() => ActiveIndex = -1;
}

/// <summary>A scene that is being loaded.</summary>
public sealed class SceneLoad
{
    /// <summary>True if the scene is loaded and only waits until <see cref="HoldsActivation"/> is false.</summary>
    public bool IsReady { get; internal set; }
    public bool HoldsActivation { get; set; }
    public Task Done { get; internal set; } = Task.CompletedTask;
}
