/*
 * Registers the flow services and controllers of the two mini game tutorials in the container,
 * each as a single instance.
 */
using Nelvora.Engine.Containers;
using Nelvora.Game.Lobby.Tutorials.Flows.MergeChain;
using Nelvora.Game.Lobby.Tutorials.Flows.Picking;

namespace Nelvora.Game.Lobby.Tutorials.Flows;

/// <summary>
/// Both services take all their behaviour from the base; being separate types lets the container
/// bind and hand out each one by itself.
/// </summary>
public sealed class MergeChainGameTutorialFlowService() : FeatureKeepsCountFlowService;
public sealed class PickingGameTutorialFlowService() : FeatureKeepsCountFlowService;

/// <summary>Only makes them available: the game starts neither.</summary>
[RootInstaller]
public sealed class MiniGameTutorialInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<PickingGameTutorialFlowService>().Single();
        container.Bind<MergeChainGameTutorialFlowService>().Single();
        container.Bind<PickingGameTutorialFlowController>().Single();
        container.Bind<MergeChainGameTutorialController>().Single();
    }
}
