using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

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
        if (_detector == detector)
            _detector = null;
    }

    public bool IsBlocked() => _detector.Alive() && _detector.IsBlocked();
}

/// <summary>Stands over the middle of the board and looks once a frame what lies above it.</summary>
public sealed class LevelRaycastDetector : Component
{
    private readonly List<Graphic> _hits = [];
    private Vector2? _place;
    private long _frame = -1;
    private bool _isBlocked;

    public void Initialize() => _place = GameHost.Current.Part<CanvasRenderer>().ScreenCamera.ToScreen(Transform.Position);

    public bool IsBlocked()
    {
        if (_place == null || ShouldUseCachedResult())
            return _place != null && _isBlocked;
        _frame = GameHost.Current.Clock.Frame;
        return _isBlocked = PerformRaycast();
    }

    public bool ShouldUseCachedResult() => _frame == GameHost.Current.Clock.Frame;

    public bool PerformRaycast()
    {
        HitTest.FindAll(_place!.Value, _hits);
        foreach (var hit in _hits)
        {
            if (hit.SceneObject != SceneObject)
                return true;
        }
        return false;
    }
}
