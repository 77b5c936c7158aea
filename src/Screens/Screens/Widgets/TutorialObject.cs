namespace Nelvora.Game.Screens.Widgets;

/// <summary>Marks something to which a tutorial can point. Things that a tutorial explains have that tutorial's id.</summary>
public sealed class TutorialObject(string tutorialId, Button? tutorialButton = null) : Component
{
    private TutorialInjector _injector = null!;

    public string TutorialId => tutorialId;
    public Button? TutorialButton => tutorialButton;
    public bool WithButtonLogic { get; init; } = true;

    /// <summary>The place where a hand points instead of the middle.</summary>
    public SceneObject? ExtraAnchorTransform { get; init; }
    public bool WithExtraAnchor { get; init; }

    [Inject]
    public void Receive(TutorialInjector injector) => _injector = injector;

    protected override void OnWake()
    {
        if (tutorialId.Length > 0)
            _injector.InjectTutorialObject(this);
    }
}

/// <summary>Knows what tutorials may point at. Of several with one id the first counts while it lives.</summary>
public sealed class TutorialInjector
{
    private readonly Dictionary<string, TutorialObject> _tutorialObjectMap = [];

    public void InjectTutorialObject(TutorialObject tutorialObject)
    {
        if (GetTutorialObjectById(tutorialObject.TutorialId) == null)
            _tutorialObjectMap[tutorialObject.TutorialId] = tutorialObject;
    }

    public TutorialObject? GetTutorialObjectById(string tutorialObjectId) =>
        _tutorialObjectMap.GetValueOrDefault(tutorialObjectId) is { IsDestroyed: false } found ? found : null;
}
