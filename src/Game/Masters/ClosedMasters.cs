/*
 * Answers questions about the masters mode as for a player who isn't in it: progress is the
 * regular round, there are no blocks, and nothing is asked of the backend. Only the join decision
 * and the conversion flag come from saved data, through the shared model of
 * NelvoMasterPlayersBlocksData. The installer binds one ClosedMasters to the interfaces it
 * implements.
 */
using Data.DataBaseNS;
using Modules.NelvoMaster.Scripts.Data;
using Nelvora.Engine.Containers;
using Quillfen.Nelvora.Network;

namespace Nelvora.Game.Masters;

public interface INelvoMasterService
{
    /// <summary>What the player has decided.</summary>
    NelvoMasterJoinState GetNelvoMasterJoinState();
}

/// <summary>The masters mode isn't open yet: all levels are regular ones.</summary>
public sealed class ClosedMasters : INelvoMasterProgressService, INelvoMasterService, INelvoMasterBlocks
{
    public bool IsConversionBlockFixed
    {
        get => NelvoMasterPlayersBlocksData.Instance.model.isConversionBlockFixed;
        set
        {
            NelvoMasterPlayersBlocksData.Instance.model.isConversionBlockFixed = value;
            // SaveData takes no value, so the model has to be changed before this call.
            NelvoMasterPlayersBlocksData.SaveData();
        }
    }

    public NelvoMasterJoinState GetNelvoMasterJoinState() => NelvoMasterPlayersBlocksData.Instance.model.nelvoMasterJoinState;
    public int GetProgress() => PlayerData.Round;
    public bool HasJoined() => false;
    public string GetNelvoMastersId() => "";
    public LobbyButtonState GetLobbyButtonState() => LobbyButtonState.Normal;
    /// <summary>
    /// With no blocks, TrySendConversionBlockFixCommand reports a level count of 0.
    /// </summary>
    public IReadOnlyList<NelvoMasterBlock> GetAllBlocks() => [];
    /// <summary>
    /// The error is NotEnrolled, while TrySendConversionBlockFixCommand lowers its flag only on
    /// AlreadyEnrolled. So this answer leaves the flag as it is.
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
