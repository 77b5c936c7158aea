using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Canvases;

/// <summary>Has opened over other things, maybe unasked: a tap in its first moment was meant for them, and does nothing.</summary>
public sealed class JustOpened : Component
{
    public double Since { get; private set; } = GameHost.Current.Clock.UnscaledNow;

    /// <summary>Something that is opened again has a first moment each time.</summary>
    public static void Mark(SceneObject opened) => opened.GetOrAdd<JustOpened>().Since = GameHost.Current.Clock.UnscaledNow;
}
