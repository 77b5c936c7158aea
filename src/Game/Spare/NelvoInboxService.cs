using Data.DataBaseNS;

namespace Nelvora.Game.Returning;

public partial class NelvoInboxService
{
    private static InboxConfigDataModel Config => InboxConfigData.Instance.model;
    public bool IsActive() => false;
    public bool ShouldShowAtSessionStart() => Data.sessionStartShowCount < Config.showAtSessionStartCount;
    public bool ShouldShowAtLobbyReturn() => Data.lobbyReturnShowCount < Config.showAtLobbyReturnCount;
    public void MarkShowAtSessionStart() => Keep(Data.sessionStartShowCount + 1, Data.lobbyReturnShowCount);
    public void MarkShowAtLobbyReturn() => Keep(Data.sessionStartShowCount, Data.lobbyReturnShowCount + 1);
}
