using Nelvora.Game.Levels.Recovery;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.Levels;

/// <summary>The clock's part of a level that was broken off.</summary>
public sealed class TimeBaseLevelRecoveryData
{
    public TimeBaseLevelConfigData? levelConfig;
    public float remainingTime;
}

public sealed class TimeBaseLevelRecoveryStateHandler(ITimeBaseLevelDataController data) : ILevelRecoveryStateCustomData
{
    public string LevelRecoveryDomain => TimeBaseLevelConst.TimeBaseLevelRecoveryDomain;

    public JToken Serialize() =>
        JObject.FromObject(new TimeBaseLevelRecoveryData { levelConfig = data.GetCurrentLevelConfigData(), remainingTime = data.GetRemainingTime() });
}
