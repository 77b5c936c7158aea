/*
 * Reports whether a graphic other than the detector's own object lies at the detector's position
 * on the screen. Callers ask the provider, which passes the question to the one registered
 * detector and answers false without one. The detector needs Initialize first, since it answers
 * false as long as it has no camera.
 */
using Nelvora.Engine.Drawing;

namespace Nelvora.Game.Levels;

/// <summary>Tells whether anything covers the board.</summary>
public interface ILevelRaycastDetectorController
{
    void Register(LevelRaycastDetector detector);
    void Unregister(LevelRaycastDetector detector);
    bool IsBlocked();
}

public sealed class LevelRaycastDetectorProvider : ILevelRaycastDetectorController
{
    private LevelRaycastDetector? _detector;

    public void Register(LevelRaycastDetector detector) => _detector = detector;

    public void Unregister(LevelRaycastDetector detector)
    {
        // A detector that leaves after its successor has registered must not remove that
        // successor.
        if (_detector == detector)
            _detector = null;
    }

    public bool IsBlocked() => _detector.Alive() && _detector.IsBlocked();
}

/// <summary>Checks once a frame what covers the middle of the board.</summary>
public sealed class LevelRaycastDetector : Component
{
    private readonly List<Graphic> _hits = [];
    private ViewCamera? _camera;
    private long _frame = -1;
    private bool _isBlocked;

    public void Initialize() => _camera = GameHost.Current.Part<CanvasRenderer>().ScreenCamera;

    public bool IsBlocked()
    {
        if (!_camera.Alive())
            return false;
        if (ShouldUseCachedResult())
            return _isBlocked;
        _frame = GameHost.Current.Clock.Frame;
        return _isBlocked = PerformRaycast();
    }

    public bool ShouldUseCachedResult() => _frame == GameHost.Current.Clock.Frame;

    /// <summary>The window may have another size than a moment ago.</summary>
    public bool PerformRaycast()
    {
        HitTest.FindAll(_camera!.ToScreen(Transform.Position), _hits);
        foreach (var hit in _hits)
        {
            // A hit on the detector's own object doesn't count; the first other hit settles it.
            if (hit.SceneObject != SceneObject)
                return true;
        }
        return false;
    }
}
