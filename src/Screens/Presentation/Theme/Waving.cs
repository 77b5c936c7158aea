using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>An arm that waves for a moment, and then rests. It turns about the shoulder that all animals have at the same place.</summary>
public sealed class Waving(float phase) : Component, IEachFrame
{
    private const float Seconds = 4.6f, Share = 0.42f, Degrees = 17, Waves = 4, ShoulderX = 0.68f, ShoulderY = 0.4f;

    public void EachFrame()
    {
        var time = (float)(GameHost.Current.Clock.Now / Seconds + phase) % 1 / Share;
        ((RectTransform)Transform).LocalAngles = new(0, 0, time < 1 ? Degrees * MathF.Sin(time * Waves * MathF.Tau) * MathF.Sin(time * MathF.PI) : 0);
    }

    protected override void OnWake() => ((RectTransform)Transform).Pivot = new(ShoulderX, ShoulderY);
}
