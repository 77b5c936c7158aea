using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Common;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens;

/// <summary>Shows how long the streak's round lasts. A round without an end has no clock.</summary>
public sealed class WinStreakTimer : Component, IEachFrame
{
    private readonly TimerView _timer;
    private IWinStreakService? _streak;
    private int _shown = -1;

    /// <param name="width">The width of its plate.</param>
    public WinStreakTimer(float width)
    {
        const float height = 60;
        _timer = Timer(width, TimeFormatterKind.LegacyDurationFormatter, height, saysEnd: true, hugs: true);
        Group(width, height, Touchable(_timer.SceneObject).At(0, 0)).With(this);
    }

    [Inject]
    public void Inject(IWinStreakService? streak = null) => _streak = streak;

    public void EachFrame()
    {
        var seconds = 0;
        _timer.SceneObject.Active = _streak?.TryGetRemainingDurationAsSeconds(out seconds) == true;
        if (_timer.SceneObject.Active && seconds != _shown)
            _timer.UpdateTimerText(_shown = seconds);
    }
}
