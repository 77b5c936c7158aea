using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>Closes the eyes of a picture for a moment, now and then.</summary>
public sealed class Blinking(float phase) : Component, IEachFrame
{
    private const float Seconds = 3.4f, ClosedSeconds = 0.13f;

    /// <summary>The picture with open ones, and with closed ones.</summary>
    public (Sprite? Open, Sprite? Closed) Eyes { get; set; }

    public void EachFrame()
    {
        var isClosed = (GameHost.Current.Clock.Now + phase * Seconds) % Seconds < ClosedSeconds;
        SceneObject.Get<Image>()!.Sprite = isClosed ? Eyes.Closed : Eyes.Open;
    }
}
