/*
 * Defines what can be asked about the masters mode and its lobby button, and gives the answers for
 * a closed mode. ClosedMasters takes its progress from PlayerData.Round and answers the rest with
 * fixed values, without calling a backend. The installer makes it available by its interfaces,
 * next to the popups.
 */
using Data.DataBaseNS;
using Nelvora.Engine.Containers;
using Quillfen.Nelvora.Network;

namespace Nelvora.Game.Masters;

/// <summary>
/// The numbers are written out, so a new name put in between doesn't shift the others.
/// </summary>
public enum LobbyButtonState
{
    Tutorial = 0,
    Normal = 1,
    Final = 2,
    JoinMaster = 3,
    LevelOnly = 4,
    ForceUpdate = 5,
    ComingSoon = 6,
    FailedToLoadContent = 7,
}

public interface INelvoMasterProgressService
{
    /// <summary>How many of the masters' levels are won.</summary>
    int GetProgress();

    /// <summary>Whether the player has entered the masters mode.</summary>
    bool HasJoined();
    LobbyButtonState GetLobbyButtonState();
}

/// <summary>The masters mode isn't open yet: all levels are regular ones.</summary>
public sealed class ClosedMasters : INelvoMasterProgressService, INelvoMasterBlocks
{
    /// <summary>
    /// Begins as false, and TrySendConversionBlockFixCommand then returns before it reports or asks
    /// anything.
    /// </summary>
    public bool IsConversionBlockFixed { get; set; }

    public int GetProgress() => PlayerData.Round;
    public bool HasJoined() => false;
    public LobbyButtonState GetLobbyButtonState() => LobbyButtonState.Normal;
    public IReadOnlyList<NelvoMasterBlock> GetAllBlocks() => [];
    /// <summary>
    /// The task is already completed, so awaiting it doesn't wait.
    /// </summary>
    public Task<ClearCorruptedNelvoMasterDataHttpResponse> ClearCorruptedNelvoMasterDataAsync() =>
        Task.FromResult(new ClearCorruptedNelvoMasterDataHttpResponse(false, ErrorType.NotEnrolled, "the masters mode is not available"));
}

[RootInstaller]
public sealed class MastersInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<ClosedMasters>().AsInterfaces().Single();
        container.Bind<NelvoMasterViews>().As<INelvoMasterViews>().Single();
    }
}
