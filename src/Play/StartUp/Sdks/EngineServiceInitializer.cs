/*
 * Asks the outside services to start the engine services when the component wakes. An exception
 * from the call is logged and goes no further, so the start continues without them.
 */
using Nelvora.Game.Outside;

namespace Nelvora.Game.StartUp.Sdks;

/// <summary>Starts the engine's online services. Nothing depends on them.</summary>
public sealed class EngineServiceInitializer : Component
{
    /// <summary>
    /// Its name counts as well: the anonymous object in OnWake takes it over as the property name.
    /// </summary>
    private const string environment = "production";

    private OutsideServices _outside = null!;

    [Inject]
    public void Construct(OutsideServices outside) => _outside = outside;

    protected override void OnWake()
    {
        try
        {
            _outside.Call("engine services", "start", new { environment });
        }
        catch (Exception error)
        {
            Log.Error($"failed to initialize services: {error}");
        }
    }
}
