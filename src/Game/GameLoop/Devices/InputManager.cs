/*
 * Polls the first touch once per frame and hands it on through static events, so listeners need no
 * reference to the manager. A touch that begins raises the "All" event first, and the plain one
 * only if the hit test finds no interface there. In between, EachStep keeps lastButtonPosition at
 * a finger that moves or rests.
 */
using Nelvora.Core;
using Nelvora.Engine.Inputs;

namespace Nelvora.Game.GameLoop;

/// <summary>Reports where the first finger touches and leaves the screen, in pixels. "All" includes parts above the game.</summary>
public sealed class InputManager : SceneSingleton<InputManager>, IEachFrame, IEachStep
{
    private readonly List<Graphic> _hits = [];

    public static event Action<Vector3>? UserButtonUp, UserButtonUpAll, UserButtonDown, UserButtonDownAll;

    /// <summary>When the game itself was touched last.</summary>
    public static double LastClickTime { get; private set; }
    public static Vector3 lastButtonPosition { get; private set; }

    private static TouchInput Input => GameHost.Current.Part<TouchInput>();
    private static double Now => GameHost.Current.Clock.Now;

    public static float GetLastClickDuration() => (float)(Now - LastClickTime);

    public void EachFrame()
    {
        if (Input.Touches is not [var touch, ..])
            return;
        var position = new Vector3(touch.Position, 0);
        if (touch.Phase == TouchPhase.Began)
            UserButtonDownAll?.Invoke(position);
        if (touch.Phase is TouchPhase.Ended or TouchPhase.Canceled)
        {
            UserButtonUpAll?.Invoke(position);
            // The release isn't tested against the interface, so a listener can get it for a touch
            // whose UserButtonDown never came.
            UserButtonUp?.Invoke(position);
            lastButtonPosition = position;
        }
        if (touch.Phase != TouchPhase.Began || IsOverInterface(touch.Position))
            return;
        UserButtonDown?.Invoke(position);
        // Set after the event, so a listener of UserButtonDown that asks for GetLastClickDuration
        // still measures from the touch before.
        LastClickTime = Now;
        lastButtonPosition = position;
    }

    public void EachStep()
    {
        if (Input.Touches is [{ Phase: TouchPhase.Moved or TouchPhase.Resting } touch, ..])
            lastButtonPosition = new Vector3(touch.Position, 0);
    }

    private bool IsOverInterface(Vector2 position)
    {
        HitTest.FindAll(position, _hits);
        return _hits.Count > 0;
    }
}
