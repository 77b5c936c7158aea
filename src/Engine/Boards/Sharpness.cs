using Nelvora.Engine.Hosting;

namespace Nelvora.Engine.Boards;

/// <summary>A machine that can't keep up draws a little coarser, and finer again as soon as it has time.</summary>
internal sealed class Sharpness
{
    private const float Due = 1 / 60f, Late = Due * 1.15f, Step = 0.85f;

    /// <summary>In frames: so many late ones, or nearly so, and how often somebody looks whether there is time again.</summary>
    private const int Patience = 15, Glance = 60;

    /// <summary>Calm glances in a row.</summary>
    private const int Trust = 3;

    private float _share = 1, _late;
    private int _frame, _calm;
    private bool _isMeasured;

    /// <summary>The share of the window's width for the next picture.</summary>
    public float Next(GameWindow window, float coarsest)
    {
        var seconds = window.FrameSeconds;
        if (_isMeasured)
            Loosen(seconds);
        // While a start is hurried, pictures are rare on purpose.
        else if (window.IsPaced)
            _late = MathF.Max(_late + (seconds > Late ? 1 : -0.25f), 0);
        if (_late > Patience)
            (_share, _late, _calm) = (_share * Step, 0, 0);
        _share = Math.Clamp(_share, coarsest, 1);
        _isMeasured = window.MeasuresNext = _share < 1 && ++_frame % Glance == 0;
        return window.SavesNext ? 1 : _share;
    }

    private void Loosen(float seconds)
    {
        // The finer picture has so many pixels more.
        _calm = seconds / (Step * Step) < Due * 0.9f ? _calm + 1 : 0;
        if (_calm >= Trust)
            (_share, _calm) = (_share > Step ? 1 : _share / Step, 0);
    }
}
