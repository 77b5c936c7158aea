/*
 * Finds the marked thing that a tutorial component works on, and gives subclasses a common way to
 * report trouble. The injector has to arrive before OnWake, which fills Marked once; subclasses
 * that override OnWake call this one first and then read Marked. Reports go out as
 * TutorialExceptionSignal.
 */
using Core.Signal;
using Nelvora.Game.Screens.Widgets;

namespace Nelvora.Game.Lobby.Tutorials.Pointing;

/// <summary>Does something with a marked thing, known by its id or given directly. The id comes first.</summary>
public abstract class TutorialComponentBase(string tutorialObjectId, TutorialObject? tutorialObject) : Component
{
    private TutorialInjector _injector = null!;

    public string TutorialObjectId => tutorialObjectId;
    /// <summary>
    /// Null until OnWake, and afterwards too if nothing was found, so subclasses check it before
    /// use.
    /// </summary>
    protected TutorialObject? Marked { get; private set; }

    [Inject]
    public void Receive(TutorialInjector injector) => _injector = injector;

    public bool IsTutorialObjectIdEmpty() => string.IsNullOrEmpty(tutorialObjectId);

    protected override void OnWake()
    {
        // An id wins over an object given directly: if the lookup finds nothing, the object isn't
        // tried instead.
        Marked = IsTutorialObjectIdEmpty() ? tutorialObject : _injector.GetTutorialObjectById(tutorialObjectId);
        if (Marked != null)
            return;
        if (IsTutorialObjectIdEmpty())
            Report($"The tutorial id of {Name} is null or empty - {nameof(TutorialComponentBase)}:Awake method!");
        Report($"TutorialObject cannot resolved with ID: {tutorialObjectId} on {GetType().Name}:Awake method!");
    }

    /// <summary>
    /// Only sends the report; the caller still has to return by itself.
    /// </summary>
    protected void ReportMissingButton(string operation) =>
        Report($"TutorialButton is null on TutorialObject with ID: {tutorialObjectId} - {GetType().Name}:{operation} method!");

    protected void ReportMissingThing() => Report($"TutorialObject is null with ID: {tutorialObjectId} on {GetType().Name}:Highlight method!");

    /// <summary>Ends the tutorial that runs.</summary>
    protected static void Report(string reason) => SignalBus.Get<TutorialExceptionSignal>().Invoke(reason);
}
