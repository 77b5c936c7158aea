/*
 * Counts how often news was shown at session start and on return to the lobby, and compares the
 * counts with the configured limits. The counts live in the saved inbox data, so they outlast a
 * session. They go back to 0 when the master block signal arrives with true.
 */
using Data.DataBaseNS;
using Nelvora.Game.ContentPacks;

namespace Nelvora.Game.Returning;

/// <summary>Knows how often news may be shown, and how often they were. The game has no page of news.</summary>
public sealed class NelvoInboxService : GameService
{
    private static InboxDataModel Data => InboxData.Instance.model;
    private static InboxConfigDataModel Config => InboxConfigData.Instance.model;

    public override Task InitializeAsync()
    {
        Listen<NelvoMasterBlockUpdatedSignal>((bool isDone) =>
        {
            if (isDone)
                ClearPreviousShows();
        });
        return Task.CompletedTask;
    }

    public bool IsActive() => false;
    /// <summary>
    /// The limit itself is excluded: with 2, shows are due at counts 0 and 1, and with 0 never.
    /// </summary>
    public bool ShouldShowAtSessionStart() => Data.sessionStartShowCount < Config.showAtSessionStartCount;
    public bool ShouldShowAtLobbyReturn() => Data.lobbyReturnShowCount < Config.showAtLobbyReturnCount;
    public void MarkShowAtSessionStart() => Keep(Data.sessionStartShowCount + 1, Data.lobbyReturnShowCount);
    public void MarkShowAtLobbyReturn() => Keep(Data.sessionStartShowCount, Data.lobbyReturnShowCount + 1);

    /// <summary>New levels may bring other news.</summary>
    public void ClearPreviousShows() => Keep(0, 0);

    /// <summary>
    /// Both counts are written and saved together, so a caller must pass on the one it does not
    /// change.
    /// </summary>
    private static void Keep(int atStarts, int atReturns)
    {
        Data.sessionStartShowCount = atStarts;
        Data.lobbyReturnShowCount = atReturns;
        InboxData.SaveData();
    }
}

[RootInstaller]
public sealed class NelvoInboxInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<NelvoInboxService>().Single();
}
