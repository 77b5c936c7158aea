using Nelvora.Engine.Boards;

namespace Nelvora.Game.HoleGame.Hole;

/// <summary>Light before the rim shows where the finger leads the hole. Its object is turned that way.</summary>
public sealed class HoleHeading(PlayerTouchMovement movement) : Component, IAfterFrame
{
    private const float SharePerSecond = 6;

    private float _share;

    public bool IsShown { get; set; }

    public void AfterFrame()
    {
        // A finger that rests leads nowhere.
        var goal = IsShown && movement.MovementAmount.Length() > movement.movementThreshold ? 1 : 0;
        var step = GameHost.Current.Clock.Delta * SharePerSecond;
        _share += Math.Clamp(goal - _share, -step, step);
        var way = Vector3.Transform(Vector3.UnitZ, Transform.Rotation);
        GameHost.Current.Part<BoardRenderer>().RimGlow = new Vector2(way.X, way.Z) * _share;
    }

    protected override void OnDisable() => GameHost.Current.Part<BoardRenderer>().RimGlow = Vector2.Zero;
}
