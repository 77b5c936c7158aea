using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Core;

/// <summary>A manager of which a scene holds one. It is only looked up: the namesake in Ostrel.Patterns.Singleton also makes one.</summary>
public abstract class SceneSingleton<T> : GameView where T : SceneSingleton<T>
{
    private static readonly PerRun<T?> Known = new(static () => null);

    /// <summary>When there was none. Some scenes do without it, and are asked for it many times in each frame.</summary>
    private static readonly PerRun<int> Missed = new(static () => -1);

    /// <summary>Nothing while no scene has an active one.</summary>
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

    /// <summary>The next one who asks looks it up again.</summary>
    public static void Reset() => (Known.Value, Missed.Value) = (null, -1);
}
