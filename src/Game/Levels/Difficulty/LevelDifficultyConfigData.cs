namespace Data.DataBaseNS;

/// <summary>Which levels are hard, by how many levels the player has won before them.</summary>
public sealed class LevelDifficultyConfigDataModel : DataModel
{
    public bool enabled;
    public List<int> hardProgressList = [], superHardProgressList = [], hardNelvoMasterProgressList = [], superHardNelvoMasterProgressList = [];
    public int hardCoinGift, superHardCoinGift;
}

public sealed class LevelDifficultyConfigData : ConfigurationData<LevelDifficultyConfigDataModel, LevelDifficultyConfigData>;
