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
/// The time of the player's last visit, for presents after a long absence. It is defined here and not in Returning, where it is used, because
/// replication is a lower layer and carries it to other devices.
/// </summary>
public sealed class WelcomeBackDataModel : DataModel
{
    public DateTime lastLocalSessionDateTime;
}

[LoadedAtStart(67)]
public sealed class WelcomeBackData : BaseData<WelcomeBackDataModel, WelcomeBackData>, RemoteDataParser;
