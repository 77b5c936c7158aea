namespace Nelvora.Game.Levels;

/// <summary>The time that the running level has left, as it counts and as it is shown.</summary>
public partial interface ITimeBaseLevelDataController
{
    float GetRemainingTime();

    /// <summary>Added seconds come to it little by little.</summary>
    float GetRemainingTimeView();

    /// <summary>By the level's name: "Level_12". Nothing for a level that has none.</summary>
    TimeBaseLevelConfigData? GetLevelConfigData(bool isInNelvoMasters, string levelId);
}
