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

public sealed class TimeBaseLevelRecoveryStateHandler(ITimeBaseLevelDataController data, IHoleGameBoosterController boosters)
    : ILevelRecoveryStateCustomData
{
    public string LevelRecoveryDomain => TimeBaseLevelConst.TimeBaseLevelRecoveryDomain;

    /// <summary>Frozen time is saved as normal time: restoring the freeze would add its extra seconds twice.</summary>
    public JToken Serialize() => JObject.FromObject(new TimeBaseLevelRecoveryData
    {
        levelConfig = data.GetCurrentLevelConfigData(),
        remainingTime = data.GetRemainingTime() + boosters.FrozenSeconds,
    });
}
