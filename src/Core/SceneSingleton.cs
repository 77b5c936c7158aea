using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Core;

/// <summary>A manager that exists once per scene. This class only finds it; Ostrel.Patterns.Singleton also creates one when it is missing.</summary>
public abstract class SceneSingleton<T> : GameView where T : SceneSingleton<T>
{
    private static readonly PerRun<T?> Known = new(static () => null);

    /// <summary>
    /// How many objects had joined the scene when a search last found no manager: until another one joins, there is no need to search again. Some
    /// scenes have no such manager, and are asked for it many times in each frame.
    /// </summary>
    private static readonly PerRun<int> Missed = new(static () => -1);

    /// <summary>Null while no scene has an active manager.</summary>
    public static T? Instance
    {
        get
        {
            if (Known.Value.Alive())
                return Known.Value;
            var world = GameHost.Current.World;
            if (Missed.Value == world.Arrivals)
                return null;
            Known.Value = world.Find<T>();
            Missed.Value = Known.Value == null ? world.Arrivals : -1;
            return Known.Value;
        }
    }

    /// <summary>Forgets the manager, so that the next caller searches again.</summary>
    public static void Reset()
    {
        Known.Value = null;
        Missed.Value = -1;
    }
}
