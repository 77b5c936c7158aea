/*
 * Answers null for the state, layout and analytics data, like a running level that has no board.
 */
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;

namespace Nelvora.Game.Tests.Calendar;

internal sealed class NoBoard : IRunningLevel
{
    public HoleGameLevelState? CurrentLevelState => null;
    public HoleGameLevelLayout? CurrentLevelLayout => null;
    public HoleGameCachedAnalyticsData? CurrentAnalyticsData => null;
}
