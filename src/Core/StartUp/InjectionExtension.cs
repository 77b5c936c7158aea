using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Core.StartUp;

/// <summary>The two objects below which the container puts components of its services; they outlive scenes.</summary>
public static class InjectionExtension
{
    private static SceneObject? _nelvoraRoot, _boardEngineRoot;

    public static void RebuildInjectionRoots()
    {
        _nelvoraRoot = Rebuild(_nelvoraRoot, "");
        _boardEngineRoot = Rebuild(_boardEngineRoot, "Board Engine Entities");
    }

    /// <summary>Binds a component that is made on an object of its own name below the shared root.</summary>
    public static Binding BindUnderSharedNelvoraRoot<T>(this Container container) where T : Component, new() =>
        container.BindMethod(_ => NewBelow<T>(_nelvoraRoot!));

    private static T NewBelow<T>(SceneObject root) where T : Component, new()
    {
        var holder = new SceneObject(typeof(T).Name);
        root.Add(holder);
        return holder.Add<T>();
    }

    private static SceneObject Rebuild(SceneObject? old, string name)
    {
        if (old.Alive())
            old.DestroyNow();
        return GameHost.Current.World.Add(new SceneObject(name) { SurvivesLoads = true });
    }
}
