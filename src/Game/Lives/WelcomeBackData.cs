using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;

namespace Modules.WelcomeBack.Scripts.Data;

/// <summary>When the player was last here: who comes back after long gets a present.</summary>
public sealed class WelcomeBackDataModel : DataModel
{
    public DateTime lastLocalSessionDateTime;
}

[LoadedAtStart(67)]
public sealed class WelcomeBackData : BaseData<WelcomeBackDataModel, WelcomeBackData>, RemoteDataParser;
