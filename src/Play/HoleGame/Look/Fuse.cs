/*
 * Counts down by the clock's delta each frame and bursts sparks at the fuse's end, which is scaled
 * like the bomb and then carried into the world.
 */
using Nelvora.Engine.Boards;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>The burning fuse of a bomb.</summary>
public sealed class Fuse : Component, IEachFrame
{
    private const float SecondsBetweenSparks = 0.08f;

    /// <summary>The position in the bomb's drawing.</summary>
    internal static readonly Vector3 End = new(0.44f, 1.13f, 0);

    private readonly Vector3 _end = End * ItemShapes.Find("bomb").Scale;
    private float _nextSpark;

    public void EachFrame()
    {
        _nextSpark -= GameHost.Current.Clock.Delta;
        if (_nextSpark > 0)
            return;
        // Set anew, not added to, so a long frame still gives one burst.
        _nextSpark = SecondsBetweenSparks;
        GameHost.Current.Part<BoardRenderer>().Effects.Burst(Transform.ToWorld(_end), Bursts.Fuse);
    }
}
