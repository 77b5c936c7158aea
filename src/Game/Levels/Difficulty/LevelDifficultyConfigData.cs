using Nelvora.Engine.Devices;
using Newtonsoft.Json;

namespace Data.DataBaseNS;

/// <summary>The hard levels, by the number of levels that the player has won before them.</summary>
public sealed class LevelDifficultyConfigDataModel : DataModel
{
    public bool enabled;
    public List<int> hardProgressList = [], superHardProgressList = [], hardNelvoMasterProgressList = [], superHardNelvoMasterProgressList = [];
    public int hardCoinGift, superHardCoinGift;
}

[LoadedAtStart(69), Configured("LevelDifficultyConfigDataModel")]
public sealed class LevelDifficultyConfigData : ConfigurationData<LevelDifficultyConfigDataModel, LevelDifficultyConfigData>
{
    /// <summary>Adds some levels to each list, as an example of the format.</summary>
    public static new void GenerateMyString() =>
        GameHost.Current.Part<DeviceServices>().Clipboard = JsonConvert.SerializeObject(new LevelDifficultyConfigDataModel
        {
            hardProgressList = [1],
            superHardProgressList = [2, 3],
            hardNelvoMasterProgressList = [4, 5],
            superHardNelvoMasterProgressList = [6],
        });
}
