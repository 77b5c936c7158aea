namespace Data.DataBaseNS;

public sealed class InboxConfigDataModel : DataModel
{
    public bool enabled;
    public int showAtSessionStartCount, showAtLobbyReturnCount, firstLevelToShow;
}

[Configured("InboxConfigDataModel")]
public sealed class InboxConfigData : ConfigurationData<InboxConfigDataModel, InboxConfigData>;

/// <summary>
/// How often the news have been shown, and up to which of the masters' blocks. The game has no page of news, and only keeps the numbers.
/// </summary>
public sealed class InboxDataModel : DataModel
{
    public int sessionStartShowCount, lobbyReturnShowCount;
    public string lastShownBlockName = "";
}

[LoadedAtStart(63)]
public sealed class InboxData : BaseData<InboxDataModel, InboxData>;
