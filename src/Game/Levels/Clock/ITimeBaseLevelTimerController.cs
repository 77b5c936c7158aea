using Quillfen.Nelvora.Common.Common;

namespace Nelvora.Game.Levels;

/// <summary>The level's clock. Several reasons can hold it at once.</summary>
public interface ITimeBaseLevelTimerController
{
    /// <summary>False before the first movement and while something covers the board; a held clock is still active.</summary>
    BindableProperty<bool> IsTimerActive { get; }
    bool IsTimeUp { get; }
    void Initialize(float totalSeconds);
    Task AddTime(float seconds, float duration);
    void Deinitialize();
    void StartLevel();
    void FreezeTimer();
    void ReleaseFreeze();
}
