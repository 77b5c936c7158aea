/*
 * Gives scene code access to the masters progress and the perks service through one singleton.
 * Injection calls Construct, which fills both properties and passes the masters service on to the
 * level difficulty service; before that, both properties are null despite their non-nullable
 * types.
 */
using Core.Event;
using Levels.Difficulty;
using Nelvora.Core;
using Nelvora.Game.Masters;
using Quillfen.Nelvora.Perks.Runtime;

namespace Modules.LiveEvent.Scripts;

/// <summary>Provides the masters mode to its users, as soon as the game is ready.</summary>
public sealed class LiveEventManager : SceneSingleton<LiveEventManager>
{
    public INelvoMasterProgressService NelvoMasterController { get; private set; } = null!;
    public IPerksService PerksService { get; private set; } = null!;

    [Inject]
    public void Construct(INelvoMasterProgressService masters, ILevelDifficultyService levelDifficulty, IPerksService perks)
    {
        NelvoMasterController = masters;
        PerksService = perks;
        levelDifficulty.SetINelvoMasterProgress(masters);
    }

    protected override void OnStart() => EventManager.InvokeOnStartupFunnelStepOpened(2);
}
