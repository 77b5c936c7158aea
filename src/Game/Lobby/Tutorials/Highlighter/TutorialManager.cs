/*
 * Gives other code one way to start and advance the two content-driven tutorials. Calls reach the
 * singleton manager directly or through an injected wrapper that forwards them, and the manager
 * hands them to a single full-screen module. A start passes the tutorial's id on, and the module
 * then keeps track of the current step by itself.
 */
using Nelvora.Engine.Views;
using Ostrel.Patterns.Singleton;
using Tutorial.UIHighlighter.Scripts;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Tutorial;

/// <summary>Starts the tutorials that are written in the content.</summary>
public sealed class TutorialManager : SceneSingleton<TutorialManager>
{
    private const int Room = 1, Booster = 2;

    private TutorialModule? _tutorialModule;

    /// <summary>
    /// Built on first use and added to the world, then built again whenever the last one is no
    /// longer alive. A fresh module has no running tutorial, so ActivateNextStep does nothing on it
    /// until one is started.
    /// </summary>
    private TutorialModule tutorialModule
    {
        get
        {
            if (!_tutorialModule.Alive())
                GameHost.Current.World.Add((_tutorialModule = new TutorialModule()).SceneObject);
            return _tutorialModule;
        }
    }

    /// <summary>The game goes on without it if something is missing.</summary>
    public void ActivateRoomTutorial()
    {
        try
        {
            tutorialModule.InitializeWithId(Room);
        }
        catch (Exception error)
        {
            Log.Error($"Exception activate room tutorial : {error.Message}");
        }
    }

    public void ActivateBoosterTutorial() => tutorialModule.InitializeWithId(Booster);
    public void ActivateNextStep() => tutorialModule.ActivateNextStep();

    [Sample("highlighterTutorial")]
    public static SceneObject Sample()
    {
        var page = Screen(DaySky(), Button("Play", Instance.ActivateBoosterTutorial).Bottom(400));
        page.Add(new Starter());
        return page;
    }

    private sealed class Starter : Component
    {
        /// <summary>
        /// Waiting for OnStart lets Sample finish and return its page before the tutorial starts
        /// over it.
        /// </summary>
        protected override void OnStart() => Instance.ActivateBoosterTutorial();
    }
}

/// <summary>For features, which don't know the managers.</summary>
public interface ITutorialManager
{
    void ActivateRoomTutorial();
    void ActivateBoosterTutorial();
    void ActivateNextStep();
}

public sealed class TutorialManagerWrapper : ITutorialManager
{
    public void ActivateRoomTutorial() => TutorialManager.Instance.ActivateRoomTutorial();
    public void ActivateBoosterTutorial() => TutorialManager.Instance.ActivateBoosterTutorial();
    public void ActivateNextStep() => TutorialManager.Instance.ActivateNextStep();
}

[RootInstaller]
public sealed class TutorialManagerInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        // The wrapper holds no state and looks up the singleton on each call, so it doesn't matter
        // how many copies are made.
        container.Bind<TutorialManagerWrapper>().AsInterfaces().Transient();
        container.Bind<FirstLossPresent>().AsInterfaces().Single();
    }
}
