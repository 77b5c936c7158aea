using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;

namespace Modules.FBCommunity.Scripts.Data;

public sealed class CommunityConfigDataModel : DataModel
{
    public bool enabled = true;

    /// <summary>How often it may appear there, ever.</summary>
    public int showAtSessionStartCount, showAtLobbyReturnCount;
    public int firstLevelToShow = 30;

    /// <summary>The page of the players' group, with its number in it. There is none yet, so players aren't invited.</summary>
    public string communitylink = "";

    /// <summary>The number of game starts between two appearances of the popup.</summary>
    public int popupShownCooldown = 10;
    public bool showIfClickedJoin;
}

[LoadedAtStart(76), Configured("CommunityPopUpConfigDataModel")]
public sealed class CommunityConfigData : ConfigurationData<CommunityConfigDataModel, CommunityConfigData>;

public sealed class CommunityDataModel : DataModel
{
    public int popupShownCooldown;
    public bool isPlayerClickedJoin;
    public int numberOfTimeCommunityPopupAppearAtSessionStart, numberOfTimeCommunityPopupAppearAtLobbyReturn;
}

[LoadedAtStart(77)]
public sealed class CommunityData : BaseData<CommunityDataModel, CommunityData>, RemoteDataParser;
