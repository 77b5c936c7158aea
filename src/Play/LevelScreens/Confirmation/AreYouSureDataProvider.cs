using Data.DataBaseNS;
using Levels;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Engine.Drawing;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.Masters;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

public interface IAreYouSureDataProvider
{
    bool HasLimitlessLife { get; }
    bool HasJoinedNelvoMaster { get; }

    /// <summary>The bomb was set off by a grenade.</summary>
    bool IsExplodedByDynamite { get; }

    /// <summary>Empty if there are no goals, or if one of them has no picture.</summary>
    List<MissingThing> Missing { get; }
}

public sealed class AreYouSureDataProvider(
    INelvoMasterProgressService masters, ILevelRecoveryModeStateProvider recovery, Lazy<IHoleGameController> game, Lazy<IHoleGameConfiguration> items,
    IHoleGameBombExemptionProvider? bombs = null) : IAreYouSureDataProvider
{
    public bool HasLimitlessLife => LifeSystemData.IsInLimitlessLife();
    public bool HasJoinedNelvoMaster => masters.HasJoined() || recovery.IsSnapshotFromExpiredEgt;
    public bool IsExplodedByDynamite => bombs?.IsExplodedByGrenade() == true;

    public List<MissingThing> Missing
    {
        get
        {
            if (game.Value.CurrentLevelState is not { IsBonusLevel: false, Goals: var goals })
                return [];
            List<(Sprite? Picture, int Count)> missing =
                [.. from goal in goals where goal.Value.Value > 0 select (items.Value.GetConfig(goal.Key)?.Thumbnail, goal.Value.Value)];
            return missing.Exists(static thing => thing.Picture == null)
                ? []
                : missing.ConvertAll(static thing => new MissingThing(thing.Picture!, thing.Count));
        }
    }
}
