using Data.DataBaseNS;
using Nelvora.Core.Signals;
using Nelvora.Game.ContentPacks;

namespace Nelvora.Game.Returning;

/// <summary>Knows how often news may be shown, and how often they were. While there is no page of news, nothing shows them.</summary>
public sealed partial class NelvoInboxService : GameService
{
    private static InboxDataModel Data => InboxData.Instance.model;

    public override Task InitializeAsync()
    {
        Listen<NelvoMasterBlockUpdatedSignal>((bool isDone) =>
        {
            if (isDone)
                ClearPreviousShows();
        });
        return Task.CompletedTask;
    }

    /// <summary>New levels may bring other news.</summary>
    public void ClearPreviousShows() => Keep(0, 0);

    private static void Keep(int atStarts, int atReturns)
    {
        (Data.sessionStartShowCount, Data.lobbyReturnShowCount) = (atStarts, atReturns);
        InboxData.SaveData();
    }
}
