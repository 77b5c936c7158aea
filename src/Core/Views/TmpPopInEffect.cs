using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;

namespace Nelvora.Core.Views;

/// <summary>Lets the letters of the text beside it pop up one after the other, on a line that may be bent.</summary>
public sealed class TmpPopInEffect : Component
{
    private Text? _textMesh;
    private Movement? _popInTween;
    private bool _isCurved, _spansBox;

    /// <summary>The size of a letter at rest, as a multiple of the text's own.</summary>
    public float initalSize { get; set; } = 3;

    /// <summary>A letter's size from 0 to 1 while it pops up.</summary>
    public AnimationCurve letterPopUpCurve { get; set; } = new(new CurveKey(0, 0, 3, 3), new CurveKey(0.65f, 1.2f), new CurveKey(1, 1));
    public float letterPopUpTime { get; set; } = 0.2f;

    /// <summary>The time between the starts of two letters.</summary>
    public float letterChangeTime { get; set; } = 0.3f;

    /// <summary>The height of the line, from the left edge (0) to the right edge (1).</summary>
    public AnimationCurve VertexCurve { get; set; } = new();
    public float CurveScale { get; set; } = 1;

    /// <summary>Bends the text like the ribbon below it.</summary>
    public static TmpPopInEffect OnRibbon(float height) => new()
    {
        initalSize = 1,
        letterChangeTime = 0.06f,
        VertexCurve = new AnimationCurve(new CurveKey(0, 0, 4, 4), new CurveKey(0.5f, 1), new CurveKey(1, 0, -4, -4)),
        CurveScale = height * 0.07f,
        _isCurved = true,
        _spansBox = true,
    };

    public Text GetText() => _textMesh ??= SceneObject.Get<Text>() ?? throw new InvalidOperationException($"{SceneObject} has no text to pop up");

    public void StartWithString(string animationString)
    {
        GetText().Value = animationString;
        InitializeVerticesForCurved();
        PlayPopInAnimation();
    }

    public void Clear()
    {
        GetText().Value = "";
        InitializeVerticesForCurved();
    }

    /// <summary>The letters stand on a straight line.</summary>
    public void InitializeVertices() => _isCurved = false;

    /// <summary>The letters follow the curve.</summary>
    public void InitializeVerticesForCurved() => _isCurved = true;

    public float GetAnimationDuration(string animationString) => letterChangeTime * animationString.Length + letterPopUpTime;

    public void PlayPopInAnimation()
    {
        _popInTween?.Kill();
        ShowLetters(0);
        var total = GetAnimationDuration(GetText().ShownText);
        _popInTween = Move.Value(0, total, total, ShowLetters).Ease(Ease.Linear).For(SceneObject);
    }

    public float CalculateLetterSize(float currentTime, int index)
    {
        var start = letterChangeTime * index;
        return currentTime <= start ? 0
            : currentTime > start + letterPopUpTime ? 1
            : letterPopUpCurve.Evaluate((currentTime - start) / letterPopUpTime);
    }

    public static Vector2 GetDirectionVector(Vector2 startPoint, Vector2 endPoint) => startPoint - endPoint;

    protected override void OnStart() => GetText();

    private void ShowLetters(float time)
    {
        var layout = GetText().Layout;
        var (left, right) = _spansBox ? (0, GetText().TextBox.Width) : EdgesOf(layout);
        foreach (var glyph in layout.Glyphs)
        {
            if (!char.IsWhiteSpace(layout.Text[glyph.Character]))
                GetText().SetPose(
                    glyph.Character,
                    PoseOf(glyph, layout.BoxOf(glyph.Character), left, right, CalculateLetterSize(time, glyph.Character) * initalSize));
        }
    }

    /// <summary>A letter turns about the middle of its foot and grows about its own middle.</summary>
    private CharacterPose PoseOf(PlacedGlyph glyph, Rect box, float left, float right, float size)
    {
        var middle = box.Center;
        var foot = new Vector2(middle.X, glyph.Place.Y);
        var (height, angle) = _isCurved && right > left ? BendAt((middle.X - left) / (right - left), right - left) : (0, 0);
        var turn = Matrix3x2.CreateRotation(angle);
        var newMiddle = foot + new Vector2(0, height) + Vector2.Transform(GetDirectionVector(middle, foot), turn);
        var newPlace = newMiddle + Vector2.Transform(GetDirectionVector(glyph.Place, middle), turn) * size;
        return new CharacterPose(newPlace - glyph.Place, size, Angle: angle);
    }

    private (float Height, float Angle) BendAt(float place, float width)
    {
        const float step = 0.0001f;
        var height = VertexCurve.Evaluate(place) * CurveScale;
        var rise = VertexCurve.Evaluate(place + step) * CurveScale - height;
        return (height, MathF.Atan2(rise, step * width));
    }

    private static (float Left, float Right) EdgesOf(TextLayout layout)
    {
        var (left, right) = (float.MaxValue, float.MinValue);
        foreach (var line in layout.Lines)
        {
            left = MathF.Min(left, line.Left);
            right = MathF.Max(right, line.Left + line.Width);
        }
        return (left, right);
    }
}
