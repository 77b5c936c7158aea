using System.Numerics;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.HoleGame.Hole;

/// <summary>The rim comes to a point where the finger leads the hole. Its object is turned that way.</summary>
public sealed class HoleBeak(PlayerTouchMovement movement) : Component, IAfterFrame
{
    private const float Length = 0.25f, LengthsPerSecond = 7;

    private float _share;

    public bool IsShown { get; set; }

    public void AfterFrame()
    {
        // A finger that rests leads nowhere.
        var goal = IsShown && movement.MovementAmount.Length() > movement.movementThreshold ? 1 : 0;
        var step = GameHost.Current.Clock.Delta * LengthsPerSecond;
        _share += Math.Clamp(goal - _share, -step, step);
        var way = Vector3.Transform(Vector3.UnitZ, Transform.Rotation);
        GameHost.Current.Part<BoardRenderer>().Beak = new Vector2(way.X, way.Z) * (Length * _share);
    }

    protected override void OnDisable() => GameHost.Current.Part<BoardRenderer>().Beak = Vector2.Zero;
}
