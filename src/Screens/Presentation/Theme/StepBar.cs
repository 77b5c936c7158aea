using Nelvora.Engine;
using Quillfen.Nelvora.Common;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>A bar in equal steps, with "2/3" in it. How many there are is known only when it is shown.</summary>
public sealed class StepBar : Component
{
    private const float LineWidth = 6;

    private readonly CommonProgressBar _bar;
    private readonly SceneObject _lines;
    private readonly float _width, _height;
    private int _steps;

    public StepBar(float width, float height, Look? look = null)
    {
        _width = width;
        _height = height;
        _bar = Pieces.ProgressBar(width, height, look);
        _bar.SceneObject.Add(_lines = Pieces.Group(width, height));
        _lines.SiblingIndex = 1;
        _bar.SceneObject.With(this);
    }

    public void Show(int current, int steps)
    {
        Divide(steps);
        _bar.SetRatio(current, steps);
    }

    /// <summary>Moves the bar from one step to another. Completes when it has arrived.</summary>
    public Task Move(int from, int to, int steps, float seconds)
    {
        Divide(steps);
        return _bar.PlayAnimation(from, to, steps, seconds);
    }

    private void Divide(int steps)
    {
        if (steps == _steps)
            return;
        _steps = steps;
        while (_lines.ChildCount > 0)
            _lines.Child(0).DestroyNow();
        for (var i = 1; i < steps; i++)
        {
            var line = Pieces.Group(LineWidth, _height - 14).At(_width * i / steps - _width / 2, 0);
            line.Add(new Image { Tint = Color.White.Fade(0.4f) });
            _lines.Add(line);
        }
    }
}
