using Core.Event;
using Levels.Difficulty;
using Nelvora.Core;
using Nelvora.Engine.Containers;
using Nelvora.Game.Masters;
using Quillfen.Nelvora.Perks.Runtime;

namespace Modules.LiveEvent.Scripts;

/// <summary>Gives the masters mode to those who wait for it, as soon as the game itself stands.</summary>
public sealed class LiveEventManager : SceneSingleton<LiveEventManager>
{
    public INelvoMasterProgressService? NelvoMasterController { get; private set; }
    public IPerksService? PerksService { get; private set; }

    [Inject]
    public void Construct(INelvoMasterProgressService masters, ILevelDifficultyService levelDifficulty, IPerksService perks)
    {
        (NelvoMasterController, PerksService) = (masters, perks);
        levelDifficulty.SetINelvoMasterProgress(masters);
    }

    protected override void OnStart() => EventManager.InvokeOnStartupFunnelStepOpened(2);
}
