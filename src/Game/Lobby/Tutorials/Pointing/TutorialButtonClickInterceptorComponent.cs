using Nelvora.Game.Screens.Widgets;

namespace Nelvora.Game.Lobby.Tutorials.Pointing;

/// <summary>Takes a button's click away from it, so that the tutorial decides when it counts.</summary>
public sealed class TutorialButtonClickInterceptorComponent(string tutorialObjectId, TutorialObject? tutorialObject = null)
    : TutorialComponentBase(tutorialObjectId, tutorialObject)
{
    // The button is still in its click: what waits must not give it the old handlers back before that has ended.
    private readonly TaskCompletionSource<bool> _functionalityExecutionCompletionSource = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private ILogger _logger = null!;
    private Button? _button;
    private Action? _originalInvocation;
    private bool _isClickActivated = true;

    [Inject]
    public void Receive(ILogger logger) => _logger = logger;

    /// <summary>Done with the first tap since the component woke.</summary>
    public Task AwaitClick()
    {
        ActivateClick();
        return _functionalityExecutionCompletionSource.Task;
    }

    public void ActivateClick() => SetActive(true, nameof(ActivateClick));
    public void DisableClick() => SetActive(false, nameof(DisableClick));

    /// <summary>From now on, the tap does what it usually does.</summary>
    public void ExecuteTutorialButtonEvent()
    {
        if (_button == null)
            ReportMissingButton(nameof(ExecuteTutorialButtonEvent));
        if (!_isClickActivated || _originalInvocation is not { } original)
            return;
        GiveBack();
        original();
    }

    protected override void OnWake()
    {
        base.OnWake();
        if (Marked is not { WithButtonLogic: true })
            return;
        _button = Marked.TutorialButton;
        if (_button == null)
        {
            ReportMissingButton("Awake");
            return;
        }
        _originalInvocation = _button.TakeHandler();
        _button.OnClickBypassInteractiveStateEvent += OnClicked;
    }

    protected override void OnDestroy()
    {
        if (_button == null)
            return;
        _button.OnClickBypassInteractiveStateEvent -= OnClicked;
        GiveBack();
    }

    private void GiveBack()
    {
        if (_originalInvocation != null)
            _button?.SetHandler(_originalInvocation);
        _originalInvocation = null;
    }

    private void OnClicked()
    {
        if (_button?.CanInteract == false)
            _logger.Error($"TutorialButton is not active or not interactable on TutorialObject with ID: {TutorialObjectId}", "Tutorial");
        _functionalityExecutionCompletionSource.TrySetResult(true);
    }

    private void SetActive(bool isActive, string operation)
    {
        if (_button == null)
        {
            ReportMissingButton(operation);
            return;
        }
        _button.Interactable = _isClickActivated = isActive;
    }
}
