using Quillfen.Nelvora.Common.Common;

namespace Nelvora.Game.Levels;

/// <summary>The level's clock. Several reasons can hold it at once.</summary>
public interface ITimeBaseLevelTimerController
{
    /// <summary>False before the first movement and while something covers the board; a held clock is still active.</summary>
    BindableProperty<bool> IsTimerActive { get; }
    bool IsTimeUp { get; }

    /// <summary>How much of this frame was played: nothing while something covers the board.</summary>
    float SecondsPlayed => IsTimerActive.Value ? GameHost.Current.Clock.Delta : 0;
    void Initialize(float totalSeconds);
    Task AddTime(float seconds, float duration);
    void Deinitialize();
    void StartLevel();
    void FreezeTimer();
    void ReleaseFreeze();
}
