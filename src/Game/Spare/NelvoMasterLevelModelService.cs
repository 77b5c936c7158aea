using Core.GameLoop;
using Modules.NelvoMaster.Scripts.Data;
using Nelvora.Game.Masters;

namespace Levels;

/// <summary>The masters' level that comes next, by the order that is kept on the device.</summary>
public sealed class NelvoMasterLevelModelService(NelvoMasterLevelOrderGroupsSaveLoad order)
{
    private INelvoMasterProgressService? _nelvoMasterProgress;

    public void SetNelvoMasterProgress(INelvoMasterProgressService service) => _nelvoMasterProgress = service;

    public UniqTileCountLevelModel GetLevelModel()
    {
        var kept = order.Load();
        return new MastersLevelOrder(kept.levelOrders, kept.loopingLevelOrder).LevelAt(_nelvoMasterProgress?.GetProgress() ?? 0);
    }
}
