using Data.DataBaseNS;

namespace Nelvora.Game.Levels;

/// <summary>The time that the running level has left, as it counts and as it is shown.</summary>
public interface ITimeBaseLevelDataController
{
    /// <summary>Price and seconds for playing on after this number of revives; null if the configuration says nothing.</summary>
    AreYouSureOutOfTimeData? GetOutOfTimeData(int reviveCount);
    TimeBaseLevelConfigData? GetCurrentLevelConfigData();
    void SetCurrentLevelConfig(TimeBaseLevelConfigData? config);

    /// <summary>Finds the limit by the level's name: "Level_12". Nothing for a level that has none.</summary>
    TimeBaseLevelConfigData? GetLevelConfigData(bool isInNelvoMasters, string levelId);
    TimeBaseLevelConfigData? GetLevelConfigData(int levelId);
    float GetRemainingTime();

    /// <summary>Added seconds come to it little by little.</summary>
    float GetRemainingTimeView();

    /// <summary>How long before its end the clock warns.</summary>
    int GetAlertDuration();
    void IncreaseRemainingTime(float value);
    void DecreaseRemainingTimeView(float value);

    /// <summary>Lets the shown time catch up.</summary>
    void ApplyRemainingTimeToView(float duration);
    void SetRemainingTime(float remainingTime);
    void ClearData();
}
