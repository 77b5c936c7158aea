using System.Numerics;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Look;

namespace Nelvora.Game.HoleGame.Hole;

/// <summary>The flames that a fast hole leaves behind its rim.</summary>
public sealed class HoleTrail(IHoleGamePlayerView hole) : Component, IAfterFrame
{
    private const float SecondsBetween = 0.03f, Shortest = 0.02f;

    private Vector3 _last;
    private float _wait;

    public bool IsShown { get; set; }

    public void AfterFrame()
    {
        var way = hole.PlayerPosition - _last;
        _last = hole.PlayerPosition;
        _wait -= GameHost.Current.Clock.Delta;
        if (!IsShown || _wait > 0 || way.Length() < Shortest)
            return;
        _wait = SecondsBetween;
        GameHost.Current.Part<BoardRenderer>().Effects.Burst(_last - Vector3.Normalize(way) * hole.HoleRadius * 1.1f, Bursts.Flames, hole.HoleRadius);
    }
}
