using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Canvases;

/// <summary>Has opened over other things, maybe unasked: a tap in its first moment was meant for them, and does nothing.</summary>
public sealed class JustOpened : Component
{
    public double Since { get; } = GameHost.Current.Clock.UnscaledNow;
}
