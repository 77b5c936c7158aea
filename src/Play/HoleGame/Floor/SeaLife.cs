/*
 * Counts down by frame time, then shows a ring and bubbles at a random angle around a randomly
 * picked swimming thing, if that spot is near the camera's target.
 */
using Nelvora.Engine.Boards;
using Nelvora.Game.HoleGame.Look;

namespace Nelvora.Game.HoleGame.Floor;

/// <summary>Now and then, there are bubbles beside one of the things that swim in the water.</summary>
public sealed class SeaLife(List<SceneObject> swimming) : Component, IEachFrame
{
    private const float Shortest = 0.5f, Longest = 1.4f, Aside = 1.3f, InSight = 13;

    private float _seconds = Longest;

    public void EachFrame()
    {
        _seconds -= GameHost.Current.Clock.Delta;
        // An empty list must stop here, as there would be nothing to index below.
        if (_seconds > 0 || swimming.Count == 0)
            return;
        var (random, board) = (Random.Shared, GameHost.Current.Part<BoardRenderer>());
        // The wait is renewed before the distance check, so a spot out of sight uses up its turn.
        // A random 0.5 gives 0.95 seconds.
        _seconds = Shortest + (Longest - Shortest) * random.NextSingle();
        var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
        var place = swimming[random.Next(swimming.Count)].Transform.Position + new Vector3(sin * Aside, SeaShapes.WaterLine, cos * Aside);
        if (Vector3.Distance(place, board.Camera.Target) > InSight)
            return;
        board.Effects.Burst(place, Bursts.Ring);
        board.Effects.Burst(place, Bursts.Bubbles);
    }
}
