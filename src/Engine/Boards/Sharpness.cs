using System.Numerics;
using Nelvora.Engine.Hosting;

namespace Nelvora.Engine.Boards;

/// <summary>
/// If a machine can't keep up, the board is drawn a little coarser while it moves, where nobody notices, and finer again as soon as there is time. A
/// board that stands still is always drawn at full resolution.
/// </summary>
internal sealed class Sharpness
{
    private const float Due = 1 / 60f, Late = Due * 1.15f, Step = 0.92f;

    /// <summary>In frames: the number of late ones before the quality falls, and the time between checks whether it can rise again.</summary>
    private const int Patience = 10, Glance = 60;

    /// <summary>The number of checks without late frames after which the quality may rise.</summary>
    private const int Trust = 3;

    /// <summary>The number of frames without movement, and the distance that the camera may still move in each, since it stops slowly.</summary>
    private const int Rest = 6;
    private const float Creep = 0.0002f;

    private float _share = 1, _late;
    private int _frame, _calm, _restFrames;
    private bool _isMeasured, _wasStill;
    private Vector3 _eye;

    /// <summary>The share of the window's width for the next picture.</summary>
    public float Next(GameWindow window, BoardCamera camera, float coarsest)
    {
        var seconds = window.FrameSeconds;
        if (_isMeasured)
            Loosen(seconds);
        // While a start is hurried, pictures are rare on purpose.
        else if (window.IsPaced && !_wasStill)
            _late = MathF.Max(_late + (seconds > Late ? 1 : -0.25f), 0);
        if (_late > Patience)
        {
            _share = _share * Step;
            _late = 0;
            _calm = 0;
        }
        _share = Math.Clamp(_share, coarsest, 1);
        _restFrames = Vector3.Distance(camera.Position, _eye) < camera.Width * Creep ? _restFrames + 1 : 0;
        _eye = camera.Position;
        _wasStill = _share < 1 && _restFrames > Rest;
        _isMeasured = window.MeasuresNext = _share < 1 && !_wasStill && ++_frame % Glance == 0;
        return _wasStill ? 1 : _share;
    }

    private void Loosen(float seconds)
    {
        // The finer picture has more pixels, by this factor.
        _calm = seconds / (Step * Step) < Due * 0.9f ? _calm + 1 : 0;
        if (_calm >= Trust)
        {
            _share = _share > Step ? 1 : _share / Step;
            _calm = 0;
        }
    }
}
