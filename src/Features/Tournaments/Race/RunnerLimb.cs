using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>An arm or a leg: two bones with a joint, in one outline. It hangs from its upper end.</summary>
internal sealed class RunnerLimb : Component
{
    private readonly float _bone;
    private readonly Image[] _upper, _lower;
    private readonly SceneObject? _end;

    /// <param name="bone">The length of each half.</param>
    /// <param name="end">A shoe.</param>
    public RunnerLimb(float bone, float thickness, float line, SceneObject? end = null)
    {
        _bone = bone;
        _end = end;
        // All outlines are drawn before the skin, so that no line crosses the joint.
        _upper = [Bone(thickness + 2 * line, Line), Bone(thickness, Skin)];
        _lower = [Bone(thickness + 2 * line, Line), Bone(thickness, Skin)];
        Group(0, 0, _upper[0], _lower[0], _upper[1], _lower[1]).With(this);
        if (end != null)
            SceneObject.Add(end);

        Image Bone(float width, Color color)
        {
            var size = new Vector2(width, bone + width);
            var image = new SceneObject("bone", new RectTransform { SizeDelta = size, Pivot = new Vector2(0.5f, 1 - width / 2 / size.Y) })
                .Add(new Image());
            image.Sprite = GameHost.Current.Part<SpriteAtlas>().Bake($"bone {size.X:0.#} {size.Y:0.#} {color}", size, 2, default, canvas =>
            {
                canvas.Round(0, 0, size.X, size.Y, size.X / 2, Paints.Plain(color == Skin ? Shade : color));
                if (color == Skin)
                    canvas.Round(0.06f * width, 0.1f * width, 0.68f * width, size.Y - 0.1f * width, 0.31f * width, Paints.Blur(Skin, 0.1f * width));
            });
            return image;
        }
    }

    /// <summary>The outline. Tinted with the fur's colour, it looks the same as the outline of the head.</summary>
    private static Color Line => Color.Hex("8A6A78");
    private static Color Skin => Color.White;

    /// <summary>The shade along both edges, which makes the limb look round.</summary>
    private static Color Shade => Color.Hex("D6B4C4");

    public void Tint(Color fur)
    {
        foreach (var bone in (ReadOnlySpan<Image>)[.. _upper, .. _lower])
            bone.Tint = fur;
    }

    /// <summary>In degrees from hanging straight down. Positive values point to the right.</summary>
    public void Bend(float upper, float lower)
    {
        var joint = Along(upper);
        foreach (var bone in _upper)
            Placing.RectOf(bone).MotionAngle = upper;
        foreach (var bone in _lower)
        {
            Placing.RectOf(bone).MotionOffset = joint;
            Placing.RectOf(bone).MotionAngle = lower;
        }
        if (_end != null)
        {
            Placing.RectOf(_end).MotionOffset = joint + Along(lower);
            Placing.RectOf(_end).MotionAngle = lower / 3;
        }
    }

    private Vector2 Along(float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        return _bone * new Vector2(sin, -cos);
    }
}
