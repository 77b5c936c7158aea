using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.GenericProgress.Runtime;

namespace Quillfen.Nelvora.GenericProgressLiveOp.Runtime;

/// <summary>Replays on the icon what has happened on the track.</summary>
public sealed class ShowGenericProgressBadgeGameAction(
    string eventName, GenericProgressLiveOpViewController viewController, Func<GenericProgressViewData?> getViewData, int priority)
    : GameAction(priority), IBadgeAndPopupActionHandler
{
    public HandlerKind HandlerKind => HandlerKind.Badge;
    public string EventName => eventName;

    public bool HasNewVisualUpdate() => getViewData() is { } viewData
        && viewController.CanShowIconProgress(viewData)
        && viewData.ProgressSteps.Exists(
            static step => step.OfType<GenericProgressAccumulationComponentData>().FirstOrDefault() is { AccumulationPoint: > 0 });

    public override void Run() => RunToTheEnd(() => viewController.HandleIconProgress(getViewData()));
}

/// <summary>Shows the whole track when it is its turn. Afterwards, the icon shows the same state.</summary>
/// <param name="show">Completes when the popup has closed.</param>
/// <param name="end">Runs afterwards if the event is over.</param>
public sealed class ShowGenericProgressPopupGameAction(string eventName, Func<Task> show, Func<Task> end, Action interrupted, int priority)
    : GameAction(priority), IBadgeAndPopupActionHandler
{
    public HandlerKind HandlerKind => HandlerKind.Popup;
    public string EventName => eventName;

    public bool HasNewVisualUpdate() => true;

    public override void Run() => RunToTheEnd(Show);

    public override void OnInterrupted()
    {
        base.OnInterrupted();
        interrupted();
    }

    private async Task Show()
    {
        await show();
        await end();
    }
}
