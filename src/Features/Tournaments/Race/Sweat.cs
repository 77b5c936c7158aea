/*
 * Draws three drops once and then moves them in a loop. EachFrame derives each drop's place, angle
 * and opacity from the clock alone, so no progress is stored between frames.
 */
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Game.Presentation.Theme;
using SkiaSharp;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Drops that fly off a head, to either side.</summary>
internal sealed class Sweat : Component, IEachFrame
{
    private const float Seconds = 1.1f;

    private readonly SceneObject[] _drops;
    private readonly float _scale;

    /// <param name="scale">1 for a head that is 100 wide.</param>
    public Sweat(float scale)
    {
        _scale = scale;
        _drops = [Drop(), Drop(), Drop()];
        Group(0, 0, _drops).At(0, 0).With(this);
    }

    public void EachFrame()
    {
        for (var i = 0; i < _drops.Length; i++)
        {
            // The drops are a third of a cycle apart, for example at 0, 0.33 and 0.67. The middle
            // one flies to the positive side, the others to the negative.
            var (time, side) = ((float)((GameHost.Current.Clock.Now / Seconds + i / 3f) % 1), i == 1 ? 1 : -1);
            var rect = Placing.RectOf(_drops[i]);
            // At scale 1, the height starts at 26, peaks near 35 at a time of 0.35 and ends at 4.
            rect.MotionOffset = _scale * new Vector2(side * (40 + 26 * time), 26 + 52 * time - 74 * time * time);
            rect.MotionAngle = -side * (50 + 70 * time);
            // Opaque until 0.75, then fading to 0 at 1, which hides the jump back to the start.
            rect.MotionAlpha = Math.Min(4 * (1 - time), 1);
        }
    }

    private SceneObject Drop()
    {
        var size = new Vector2(11, 16) * _scale;
        var drop = Group(size.X, size.Y).At(0, 0);
        drop.Add(new Image
        {
            Sprite = GameHost.Current.Part<SpriteAtlas>().Bake($"sweat {_scale:0.##}", size, 3, default, canvas =>
            {
                using var shape = SKPath.ParseSvgPathData("M5.5 0 C7 4 11 7 11 10.5 A5.5 5.5 0 0 1 0 10.5 C0 7 4 4 5.5 0Z");
                shape.Transform(SKMatrix.CreateScale(_scale, _scale));
                canvas.Shape(shape, Paints.Plain(Color.Hex("BFEBFF")));
                canvas.Shape(shape, Paints.Line(Color.Hex("2E7FD0"), 2 * _scale));
            }),
        });
        return drop;
    }
}
