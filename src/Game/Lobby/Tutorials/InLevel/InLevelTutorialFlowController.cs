/*
 * Turns an in-level tutorial that is due into an action in a sequence. The controller asks the
 * flow service for one, marks it as shown and queues the action. When that runs, it creates the
 * popup from its template and completes once the view closes. If the template or its view is
 * missing, the action logs an error and completes at once, so it doesn't stay open for a popup
 * that can't appear.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Tutorials;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Tutorial;

namespace Modules.InLevelTutorialFlow;

public sealed partial class InLevelTutorialFlowController(
    InLevelTutorialFlowService inlevelTutorialFlowService, IActionSequencerService actionSequencerService)
    : IInLevelTutorialFlowController
{
    /// <summary>
    /// Counts from zero; the service adds one before comparing it with the configuration.
    /// </summary>
    private int _currentSplitNumber;

    public bool TryAddInLevelTutorialGameAction(int triggerCount, IActionSequence? actionSequence)
    {
        if (!inlevelTutorialFlowService.CanShowTutorial(_currentSplitNumber, triggerCount, out var data))
            return false;
        var action = new StartInLevelTutorialGameAction(data, -1);
        // Marked when queued rather than when opened, so another call before the action runs can't
        // queue the same tutorial again.
        inlevelTutorialFlowService.SetTutorialShown(data!.FeatureToggleName);
        if (actionSequence != null)
            actionSequence.AddAction(action);
        else
            actionSequencerService.AddAction(SequenceKind.Level, action);
        return true;
    }
}

/// <summary>Shows the tutorial and waits until it closes.</summary>
public sealed class StartInLevelTutorialGameAction(InLevelTutorialGameActionData? _data, int priority) : GameAction(priority)
{
    public override void Run()
    {
        base.Run();
        if (_data?.TutorialViewPrefab is not { } template)
        {
            Fail("Could not start in level tutorial, data or tutorial view prefab is null");
            return;
        }
        var made = Templates.Create(template);
        if (made.Get<TutorialView>() is not { } view)
        {
            Fail($"Could not start in level tutorial, tutorial prefab named {made.Name} does not contain TutorialView component!");
            made.Destroy();
            return;
        }
        // Subscribed before the popup joins the scene, so even a very early close completes the
        // action.
        view.OnClosed += Complete;
        UIContainer.Instance!.SceneObject.Add(made);
        made.Get<LobbyTutorialCanvas>()?.ShowTutorialCanvas();
    }

    private void Fail(string message)
    {
        Logger?.Error(message, "InLevelTutorial");
        Complete();
    }
}

[RootInstaller]
public sealed class InLevelTutorialFlowInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<InLevelTutorialSettings>().Single();
        // Bound as itself too, because the controller asks for the concrete class. It must stay
        // single, since it holds the list of shown tutorials.
        container.Bind<InLevelTutorialFlowService>().AsInterfaces().AsSelf().Single();
        container.Bind<InLevelTutorialFlowController>().AsInterfaces().Single();
    }
}
