using Core.NewInitializationFlow;
using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;
using FeatureToggles.Runtime;

namespace Modules.LevelChest.Scripts.ImprovedLevelChest.Data;

/// <summary>The level chests, in the order of their levels. The last ones repeat.</summary>
public sealed class ImprovedLevelChestConfigDataModel : DataModel
{
    public bool improvedLevelChestEnabled;
    public int loopingLastChestCount;
    public List<LevelChestReward> levelChestRewards = [];
}

[LoadedAtStart(49)]
public sealed class ImprovedLevelChestConfigData : BaseData<ImprovedLevelChestConfigDataModel, ImprovedLevelChestConfigData>
{
    private const string Toggle = "new_levelchest_on";

    /// <summary>A configuration without chests changes nothing.</summary>
    public static void InitializeConfig(GameConfig? gameConfig, IConfigDefaultsService configDefaults)
    {
        if (gameConfig?.ImprovedLevelChestConfig is not { LevelChestRewards: { Count: > 0 } rewards } config)
            return;
        var model = Instance.model;
        model.improvedLevelChestEnabled = configDefaults.GetToggle(Toggle);
        model.loopingLastChestCount = config.LoopingLastChestCount;
        model.levelChestRewards = rewards;
        SaveData();
    }
}

/// <summary>The chest that is being filled, and when the last one was opened.</summary>
public sealed class ImprovedLevelChestDataModel : DataModel
{
    public LevelChestReward? nextReward;
    public int previousChestClaimedLevel;
}

[LoadedAtStart(48)]
public sealed class ImprovedLevelChestData : BaseData<ImprovedLevelChestDataModel, ImprovedLevelChestData>, RemoteDataParser;
