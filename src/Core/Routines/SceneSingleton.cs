using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Ostrel.Patterns.Singleton;

/// <summary>A component with a single instance, which is found in the loaded scenes or created when it is first needed.</summary>
public abstract class SceneSingleton<T> : Component where T : SceneSingleton<T>, new()
{
    private static T? _instance;

    public static T Instance
    {
        get
        {
            if (_instance.Alive())
                return _instance;
            _instance = GameHost.Current.World.Find<T>() ?? GameHost.Current.World.Add(new SceneObject("~" + typeof(T).Name)).Add<T>();
            _instance.Init();
            return _instance;
        }
    }

    /// <summary>Ends the one there is; the next request makes another.</summary>
    public static void Dispose()
    {
        if (_instance.Alive())
            _instance.SceneObject.Destroy();
        _instance = null;
    }

    /// <summary>Called once, when the instance is first found or made.</summary>
    protected virtual void Init() { }
}
