using Data;
using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;

namespace Modules.WelcomeBack.Scripts.Data;

public sealed class WelcomeBackConfigDataModel : DataModel
{
    public bool isActive;

    /// <summary>Twenty days, and a minute more.</summary>
    public int churnedForNMinutes = 28_800;
    public List<GiftData> giftDataList = [];
}

[LoadedAtStart(66), Configured("WelcomeBackConfigDataModel")]
public sealed class WelcomeBackConfigData : ConfigurationData<WelcomeBackConfigDataModel, WelcomeBackConfigData>;

/// <summary>
/// When the player was last here: who comes back after long gets a present. It doesn't lie in Returning, where it is used, since replication stands
/// below that and carries it to other devices.
/// </summary>
public sealed class WelcomeBackDataModel : DataModel
{
    public DateTime lastLocalSessionDateTime;
}

[LoadedAtStart(67)]
public sealed class WelcomeBackData : BaseData<WelcomeBackDataModel, WelcomeBackData>, RemoteDataParser;
