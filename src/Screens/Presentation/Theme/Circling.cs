using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>
/// Goes round and round on the ground, seen from above at a slant, and looks where it goes: the drawing looks right. Far away it is
/// smaller. It turns round at once: slowly it would look like a card.
/// </summary>
/// <param name="radius">Of its way.</param>
/// <param name="seconds">For one round.</param>
/// <param name="phase">Of the round, from the nearest point on.</param>
/// <param name="lean">So many degrees the drawing leans back already.</param>
public sealed class Circling(Vector2 radius, float seconds, float phase = 0, float lean = 0) : Component, IEachFrame
{
    private const float Narrowest = 0.86f, Turn = 0.05f, Shrinks = 0.0008f, Tilt = 0.8f;

    public void EachFrame()
    {
        var (sin, cos) = MathF.SinCos((float)(GameHost.Current.Clock.Now / seconds % 1 + phase) * MathF.Tau);
        var (rect, way, size) = ((RectTransform)Transform, cos < 0 ? -1 : 1, 1 - radius.Y * Shrinks * (1 - cos));
        rect.MotionOffset = new Vector2(sin * radius.X, -cos * radius.Y);
        rect.LocalScale = new Vector3(size * Math.Clamp(cos / Turn, -1, 1) * MathF.Max(MathF.Sqrt(MathF.Abs(cos)), Narrowest), size, 1);
        var slope = MathF.Atan2(sin * radius.Y, MathF.Abs(cos) * radius.X) * 180 / MathF.PI;
        rect.LocalAngles = new Vector3(0, 0, way * (slope * MathF.Abs(cos) * Tilt - lean));
    }
}
