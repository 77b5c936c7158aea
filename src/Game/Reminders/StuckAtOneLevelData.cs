using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;
using Modules.UI.Chest.Scripts;
using Quillfen.Nelvora.States;

namespace Modules.NotifyRewardSystem.Scripts;

/// <summary>The moment at which a flow asks for the reward, and the one at which it is given.</summary>
public enum NotifySystemRewardCondition
{
    NotInitialized = 0,
    OnLevelWinNormalSequence = 1,
    OnLevelWinDaily = 2,
    SessionStart = 3,
    InAppPurchase = 4,
}

public sealed class StuckAtOneLevelConfig
{
    public bool isActive;
    public int notifyTextId;
    public ChestData? chestInfo;

    /// <summary>One player never gets more than this.</summary>
    public int maxGivenRewardCount = 3;
    public NotifySystemRewardCondition notifySystemRewardCondition = NotifySystemRewardCondition.OnLevelWinNormalSequence;

    /// <summary>The player counts as stuck from this many attempts on, and the reward is due after this many days away.</summary>
    public int xAttemptAtOneLevel = 3, churnedForYDays = 1;
}

public sealed class StuckAtOneLevelData
{
    /// <summary>The reward is due.</summary>
    public bool isNotificationReceived;
    public int givenRewardCount;

    /// <summary>Won levels when it became due.</summary>
    public int stuckAtProgress;
}

public sealed class NotifyRewardSystemConfigDataModel : DataModel
{
    public StuckAtOneLevelConfig stuckAtOneLevelConfig = new();
}

[LoadedAtStart(64), Configured("NotifyRewardSystemConfigData")]
public sealed class NotifyRewardSystemConfigData : ConfigurationData<NotifyRewardSystemConfigDataModel, NotifyRewardSystemConfigData>;

public sealed class NotifyRewardSystemDataModel : DataModel
{
    public StuckAtOneLevelData stuckAtOneLevelData = new();
}

[LoadedAtStart(65)]
public sealed class NotifyRewardSystemData : BaseData<NotifyRewardSystemDataModel, NotifyRewardSystemData>, RemoteDataParser;

public sealed class StuckAtOneLevelState(ILogger logger) : WholeModelsState(logger, "stuckAtOneLevel", typeof(NotifyRewardSystemDataModel));

public sealed class StuckAtOneLevelNotifyRewardConfigSaveLoad : ISaveLoadData<StuckAtOneLevelConfig>
{
    public StuckAtOneLevelConfig Load() => NotifyRewardSystemConfigData.Instance.model.stuckAtOneLevelConfig;

    public void Save(StuckAtOneLevelConfig model)
    {
        NotifyRewardSystemConfigData.Instance.model.stuckAtOneLevelConfig = model;
        NotifyRewardSystemConfigData.SaveData();
    }
}

public sealed class StuckAtOneLevelNotifyRewardDataSaveLoad : ISaveLoadData<StuckAtOneLevelData>
{
    public StuckAtOneLevelData Load() => NotifyRewardSystemData.Instance.model.stuckAtOneLevelData;

    public void Save(StuckAtOneLevelData model)
    {
        NotifyRewardSystemData.Instance.model.stuckAtOneLevelData = model;
        NotifyRewardSystemData.SaveData();
    }
}
