using Data;
using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;

namespace Modules.UI.WinStreak.Scripts;

/// <summary>The streak without a calendar. Only used if <c>fortunePathKind</c> is 1.</summary>
public sealed class WinStreakConfigDataModel : DataModel
{
    public bool enabled;
    public int firstLevelToShow = 15;

    /// <summary>The periods follow each other without a gap.</summary>
    public int durationInHours = 48;

    /// <summary>By the number of wins.</summary>
    public Dictionary<int, List<GiftData>> streakRewards = [];
    public bool infoPopUpEnabled = true, isMaxStreakEnable, isLobbyIconOn = true;
}

[LoadedAtStart(37), Configured("WinStreakConfigData")]
public sealed class WinStreakConfigData : ConfigurationData<WinStreakConfigDataModel, WinStreakConfigData>;

public sealed class WinStreakDataModel : DataModel
{
    /// <summary>In UTC.</summary>
    public DateTime questStartedDateTime;
    public int currentWinCount;
    [RemoteDataIgnore] public bool shouldShowNotificationIcon = true;
    public int maxWinStreakRecord, currentStreak;
}

[LoadedAtStart(38)]
public sealed class WinStreakData : BaseData<WinStreakDataModel, WinStreakData>, RemoteDataParser;

public sealed class WinStreakConfigDataSaveLoad : HolderSaveLoad<WinStreakConfigDataModel, WinStreakConfigData>;
public sealed class WinStreakDataSaveLoad : HolderSaveLoad<WinStreakDataModel, WinStreakData>;
