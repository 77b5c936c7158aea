using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>Somebody who stands and waits: breathes, and now and then hops.</summary>
/// <param name="phase">Two beside each other don't move alike.</param>
/// <param name="hops">Not who is sad, or asleep.</param>
public sealed class Breathing(float phase, bool hops = true) : Component, IEachFrame
{
    private const float Seconds = 6.5f, Hop = 0.09f, Height = 0.13f;

    public void EachFrame()
    {
        var time = (float)(GameHost.Current.Clock.Now / Seconds + phase) % 1;
        var (rect, hop) = ((RectTransform)Transform, hops && time < Hop ? MathF.Sin(time / Hop * MathF.PI) : 0);
        var stretch = 0.018f * MathF.Sin(time * 3 * MathF.Tau) + 0.07f * hop;
        rect.MotionScale = new Vector2(1 - stretch / 2, 1 + stretch);
        // The feet stay where they are, unless it hops.
        rect.MotionOffset = new Vector2(0, (stretch / 2 + hop * Height) * rect.Size.Y);
    }
}
