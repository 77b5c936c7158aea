/*
 * Reports zooming as factors relative to the step before, so a listener has to multiply them up.
 */
using System.Numerics;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Canvases;

/// <summary>Zooming by two fingers, or by the mouse wheel.</summary>
public sealed class PinchArea : Component, IWheelTarget, IEachFrame
{
    private float _distance;

    /// <summary>How much larger, and about which point of the screen.</summary>
    public event Action<float, Vector2>? Pinched;

    /// <summary>
    /// Two turns give 1.21, and one turn back gives about 0.91.
    /// </summary>
    public void OnWheel(float turns) => Pinched?.Invoke(MathF.Pow(1.1f, turns), GameHost.Current.Part<CanvasRenderer>().ScreenSize / 2);

    public void EachFrame()
    {
        var touches = GameHost.Current.Part<TouchInput>().Touches;
        if (touches.Count < 2)
        {
            // Forgets the old distance, so the next pinch only records its first one and doesn't
            // jump.
            _distance = 0;
            return;
        }
        var distance = Vector2.Distance(touches[0].Position, touches[1].Position);
        // Distances up to one pixel are no base for a ratio, which would explode.
        if (_distance > 1 && distance != _distance)
            Pinched?.Invoke(distance / _distance, (touches[0].Position + touches[1].Position) / 2);
        _distance = distance;
    }
}
