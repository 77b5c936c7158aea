using System.Numerics;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.HoleGame.Cameras;

/// <summary>
/// What the camera looks at instead of the hole itself: a little ahead, since the near half of the screen is the larger one,
/// and towards the board's middle, so that less water is seen beside it.
/// </summary>
public sealed class CameraTarget(Transform hole) : Component, IEachFrame
{
    private const float Ahead = 0.285f, Inwards = 0.4f, MostInwards = 0.27f;

    public CameraFollow? Camera { get; set; }

    /// <summary>The board's middle, from left to right.</summary>
    public float Middle { get; set; }

    public void EachFrame()
    {
        var zoom = Camera?.Zoom ?? 0;
        var inwards = Math.Clamp((Middle - hole.Position.X) * Inwards, -MostInwards * zoom, MostInwards * zoom);
        Transform.Position = hole.Position + new Vector3(inwards, 0, Ahead * zoom);
    }
}
