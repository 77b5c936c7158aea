using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Core;

/// <summary>A manager of which a scene holds one. It is only looked up: the namesake in Ostrel.Patterns.Singleton also makes one.</summary>
public abstract class SceneSingleton<T> : GameView where T : SceneSingleton<T>
{
    private static readonly PerRun<T?> Known = new(static () => null);

    /// <summary>Nothing while no scene has an active one.</summary>
    public static T? Instance => Known.Value.Alive() ? Known.Value : Known.Value = GameHost.Current.World.Find<T>();

    /// <summary>The next one who asks looks it up again.</summary>
    public static void Reset() => Known.Value = null;
}
