using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;

namespace Modules.HoleGame.Runtime.Interfaces;

/// <summary>The running level. Everything is null between levels.</summary>
public interface IRunningLevel
{
    HoleGameLevelState? CurrentLevelState { get; }
    HoleGameLevelLayout? CurrentLevelLayout { get; }
    HoleGameCachedAnalyticsData? CurrentAnalyticsData { get; }
}
