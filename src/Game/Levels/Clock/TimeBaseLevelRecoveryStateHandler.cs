using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Game.Levels.Recovery;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.Levels;

/// <summary>The clock's part of an interrupted level.</summary>
public sealed class TimeBaseLevelRecoveryData
{
    public TimeBaseLevelConfigData? levelConfig;
    public float remainingTime;
}

/// <summary>Implemented by the code that saves the board of a running level.</summary>
public interface IKeptBoard
{
    /// <summary>True if the board couldn't be described this time, so that its older description is kept.</summary>
    bool IsOutdated { get; }
}

public sealed class TimeBaseLevelRecoveryStateHandler(
    ITimeBaseLevelDataController data, IHoleGameBoosterController boosters, IKeptBoard? board = null)
    : ILevelRecoveryStateCustomData
{
    private float _remainingTime;

    public string LevelRecoveryDomain => TimeBaseLevelConst.TimeBaseLevelRecoveryDomain;

    /// <summary>
    /// Things that were swallowed since the board was last saved must be swallowed again, so the player gets that time back. Frozen time is saved as
    /// normal time: restoring the freeze would add its extra seconds twice.
    /// </summary>
    public JToken Serialize()
    {
        var left = data.GetRemainingTime() + boosters.FrozenSeconds;
        _remainingTime = board?.IsOutdated == true ? Math.Max(_remainingTime, left) : left;
        return JObject.FromObject(new TimeBaseLevelRecoveryData { levelConfig = data.GetCurrentLevelConfigData(), remainingTime = _remainingTime });
    }
}
