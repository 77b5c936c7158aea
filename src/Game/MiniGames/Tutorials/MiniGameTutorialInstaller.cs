/*
 * Registers the tutorial controllers of two small games and the services around them, each as a
 * single instance.
 */
using Nelvora.Game.Lobby.Tutorials.Flows.MergeChain;
using Nelvora.Game.Lobby.Tutorials.Flows.Picking;
using Nelvora.Game.MiniGames;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;

namespace Nelvora.Game.Lobby.Tutorials.Flows;

/// <summary>
/// Adds nothing to its base. The type itself matters: it is the type argument of the
/// TutorialFlowController that the game's controller receives, which keeps the two games apart.
/// </summary>
public sealed class MergeChainGameTutorialFlowService() : FeatureKeepsCountFlowService;
public sealed class PickingGameTutorialFlowService() : FeatureKeepsCountFlowService;

[RootInstaller]
public sealed class MiniGameTutorialInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<MiniGameTutorialAssets>().Single();
        container.Bind<MiniGamePictures>().Single();
        container.Bind<PickingGameTutorialFlowService>().Single();
        container.Bind<MergeChainGameTutorialFlowService>().Single();
        container.Bind<PickingGameTutorialFlowController>().AsInterfaces().Single();
        container.Bind<MergeChainGameTutorialController>().AsInterfaces().Single();
    }
}
