namespace Nelvora.Game.Lobby.Tutorials.Flows;

/// <summary>What the popup before a level explains when it opens: one pre-booster at most.</summary>
public sealed class PreLevelTutorials(TutorialFlowController<PreBoosterTutorialFlowService> controller, PreBoosterTutorialFlowService preBoosters)
{
    private const int Priority = 10000;

    public void Queue() => _ = Array.Exists(preBoosters.GetTutorialIdList(), id => controller.TryTriggerTutorialAction(id, Priority));
}
