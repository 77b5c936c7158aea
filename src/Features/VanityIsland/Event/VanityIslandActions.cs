/*
 * Holds the steps that the action sequencer runs for the island: letting won tokens arrive at the
 * badge, showing a popup, and going to the island or back. A step reports its end through
 * Complete, so each path through it has to lead there or the sequence stands still. The two
 * passages share a base class that closes the clouds, calls Change for the actual switch and opens
 * the clouds again. Services come in through Construct, which must have run before Run.
 */
using Core.Signal;
using FeatureToggles.Runtime;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;
using UI.ScreenNS;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>Lets won tokens arrive at the badge.</summary>
public sealed class VanityIslandClaimLevelWinTokensAction(int priority, int queue) : GameAction(priority), IBadgeAndPopupActionHandler
{
    private readonly Listeners _signals = new();
    private IConfigDefaultsService _configDefaultsService = null!;

    public int Queue => queue;
    public override bool ShouldBlockFlow => false;
    public HandlerKind HandlerKind => HandlerKind.Badge;
    public string EventName => VanityIslandShowPopupAction.Event;

    [Inject]
    public void Construct(IConfigDefaultsService configDefaultsService) => _configDefaultsService = configDefaultsService;

    public bool HasNewVisualUpdate() => queue > 0;

    public override void Run()
    {
        base.Run();
        // Without tokens no animation starts and no signal would come, so the step may only wait
        // when queue is above zero. With the toggle off, the tokens still fly, but the step ends
        // at once.
        var waits = queue > 0 && _configDefaultsService.GetToggle("fast_accumulation_animations_385");
        // Listening starts before the collection does, so that an animation that ends immediately
        // is not missed.
        if (waits)
            _signals.Listen<VanityIslandTokensTextAnimationCompletedSignal>(Complete);
        if (queue > 0)
            SignalBus.Get<VanityIslandStartTokensCollectionSignal>().Invoke(queue);
        if (!waits)
            Complete();
    }

    /// <summary>
    /// Stops listening first, so that a later animation can't complete this step a second time.
    /// </summary>
    public override void Complete()
    {
        _signals.End();
        base.Complete();
    }

    /// <summary>
    /// An interrupted step only lets go of its signal. It doesn't report itself as complete.
    /// </summary>
    public override void OnInterrupted() => _signals.End();
}

/// <summary>One of the island's popups, in its turn.</summary>
public sealed class VanityIslandShowPopupAction(
    IAsset _popupAsset, VanityIslandViewData _viewData, CancellationToken _cancellationToken, int priority)
    : GameAction(priority), IBadgeAndPopupActionHandler
{
    internal const string Event = "VanityIsland";

    private IPopupService _popupService = null!;

    public HandlerKind HandlerKind => HandlerKind.Popup;
    public string EventName => Event;

    [Inject]
    public void Construct(IPopupService popupService) => _popupService = popupService;

    public override bool ShouldBlockFlow => true;

    public bool HasNewVisualUpdate() => true;

    public override void Run() => RunToTheEnd(Show);

    private async Task Show()
    {
        // A popup that couldn't be shown is null. The step then ends without waiting for a close
        // that would never come.
        if (await _popupService.ShowAsync(_popupAsset, _viewData, _cancellationToken) is { } popup)
            await popup.UntilClosed();
    }
}

/// <summary>Goes from the lobby to the island or back, behind clouds.</summary>
public abstract class VanityIslandPassage(
    IAsset _transitionPopupAsset, VanityIslandViewData _viewData, CancellationToken _cancellationToken, int priority)
    : GameAction(priority)
{
    protected VanityIslandViewData ViewData => _viewData;
    protected CancellationToken EventToken => _cancellationToken;
    protected IPopupService PopupService { get; private set; } = null!;
    protected IActionSequencerService ActionSequencer { get; private set; } = null!;

    [Inject]
    public void Construct(IPopupService popupService, IActionSequencerService actionSequencer) =>
        (PopupService, ActionSequencer) = (popupService, actionSequencer);

    public override void Run()
    {
        // Run returns while the passage is still under way. The sequencer learns of the end from
        // Complete, which Pass calls.
        base.Run();
        Pass().Forget();
    }

    /// <summary>
    /// Does the switch while the clouds are closed. They open as soon as the task ends, so
    /// everything that the player shouldn't see has to be done by then. isHidden is false if the
    /// clouds couldn't be shown.
    /// </summary>
    protected abstract Task Change(bool isHidden);

    protected static void ShowLobby(bool isShown)
    {
        // Touching with several fingers is allowed just while the lobby is hidden.
        SignalBus.Get<EnableUIMultiTouchSignal>().Invoke(!isShown);
        SignalBus.Get<ToggleGeneralCanvasesVisibilitySignal>().Invoke(isShown);
    }

    /// <summary>Even if something fails behind the clouds, they open again and the next step can run.</summary>
    private async Task Pass()
    {
        IPopupView? transition = null;
        try
        {
            transition = await PopupService.ShowAsync(_transitionPopupAsset, _viewData, _cancellationToken);
            await Change(isHidden: transition != null);
        }
        finally
        {
            // Complete waits until open clouds have gone. It is attached before Close, which may
            // raise OnClosed right away. If there are no clouds, or they are closed already, that
            // event won't come and Complete is called directly.
            if (transition is { IsClosed: false })
            {
                transition.OnClosed += Complete;
                transition.Close();
            }
            else
                Complete();
        }
    }
}

public sealed class VanityIslandEnterVanityAction(
    string _source, IAsset _islandPopupAsset, IAsset transitionPopupAsset, VanityIslandViewData viewData,
    CancellationToken cancellationToken, int priority, Action _stayedOutside)
    : VanityIslandPassage(transitionPopupAsset, viewData, cancellationToken, priority)
{
    protected override async Task Change(bool isHidden)
    {
        var isInside = false;
        try
        {
            // Without clouds the island isn't opened at all. The return still passes through the
            // finally block, which tells the caller that the player stayed outside.
            if (!isHidden)
                return;
            ShowLobby(false);
            ProcessMemory.GiveBack();
            isInside = await PopupService.ShowAsync(_islandPopupAsset, ViewData, EventToken) != null;
        }
        finally
        {
            // Reached by each failure: no clouds, no island popup, or an exception. The lobby
            // comes back before the callback runs.
            if (!isInside)
            {
                ShowLobby(true);
                _stayedOutside();
            }
        }
        if (!isInside)
            return;
        // The shop opens only on an island that is really there, and the sequencer turns to the
        // island's steps last.
        SignalBus.Get<VanityIslandOpenShopSignal>().Invoke(new(_source, lastItemClicked: null));
        ActionSequencer.ChangeSequenceKind(SequenceKind.Vanity);
    }
}

public sealed class VanityIslandExitVanityAction(
    IAsset transitionPopupAsset, VanityIslandViewData viewData, CancellationToken cancellationToken, int priority)
    : VanityIslandPassage(transitionPopupAsset, viewData, cancellationToken, priority)
{
    protected override Task Change(bool isHidden)
    {
        // isHidden is not asked here: the player gets back to the lobby even if the clouds failed
        // to appear.
        SignalBus.Get<VanityIslandCloseVanitySignal>().Invoke();
        ShowLobby(true);
        ProcessMemory.GiveBack();
        ActionSequencer.ChangeSequenceKind(SequenceKind.Lobby);
        return Task.CompletedTask;
    }
}
