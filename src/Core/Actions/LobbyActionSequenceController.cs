/*
 * Holds the lobby's waiting actions in one list by priority and hands them out from the front.
 * Sort runs before the sequence starts and after each addition while it runs: Regroup brings
 * badges and popups with news together, then the sanitizer holds back actions whose identifier has
 * already shown something. The sanitizer works on the same list, not on a copy, so it also reaches
 * actions added later. It remembers identifiers until the queue runs dry or is cancelled.
 */
namespace Quillfen.Nelvora.ActionSequencer;

public enum HandlerKind
{
    Badge = 0,
    Popup = 1,
}

/// <summary>An action that shows a feature's badge or popup in the lobby.</summary>
public interface IBadgeAndPopupActionHandler
{
    HandlerKind HandlerKind { get; }
    string EventName { get; }
    /// <summary>
    /// Asked again at each sort, so the answer may change while the action waits. An exception
    /// counts as no news.
    /// </summary>
    bool HasNewVisualUpdate();
}

/// <summary>
/// Of several actions with the same identifier, only the first that shows something runs, once for each visit to the lobby. Only <see
/// cref="LobbyActionSequenceController"/> enforces this.
/// </summary>
public interface IRunnableOnce
{
    string Identifier { get; }
    Action<string>? OnActionSuccessfullyRun { get; set; }
    bool IsRunningPrevented { get; set; }
}

/// <summary>
/// Keeps the lobby's actions by priority, with each feature's badge right before its popup. A toggle, off as the game comes, puts it to work.
/// </summary>
public sealed class LobbyActionSequenceController(ILogger logger) : IActionProvider
{
    /// <summary>
    /// Decides no order here: Regroup overwrites it with the priority of the first action that has
    /// news.
    /// </summary>
    private const int DefaultPriority = 40;

    private readonly List<IAction> _actions = [];
    private readonly LowValueFirstAddStrategy _addStrategy = new();
    private readonly RunnableOnceGameActionSanitizer _runnableOnceSanitizer = new();

    public void OnActionSequencePreStart() => Sort();

    public void AddAction(IAction action, bool isSequenceStartedRunning)
    {
        _addStrategy.AddToSequence(_actions, action);
        if (isSequenceStartedRunning)
            Sort();
    }

    public bool TryGetAction(out IAction? action)
    {
        action = _actions.FirstOrDefault();
        if (action != null)
            _actions.RemoveAt(0);
        else
            _runnableOnceSanitizer.Clear();
        return action != null;
    }

    public bool Contains(IAction action) => _actions.Contains(action);
    public bool TryRemoveAction(IAction action) => _actions.RemoveAll(other => other == action) > 0;
    public bool HasAnyAction() => _actions.Count > 0;
    public void SingleActionCompleted(IAction action) => _runnableOnceSanitizer.OnActionCompleted(action);

    public void SingleActionCancelled(IAction action)
    {
        _actions.Remove(action);
        _runnableOnceSanitizer.OnActionCancelled(action);
    }

    public void Cancel()
    {
        var cancelled = _actions.ToArray();
        // Cleared before the calls, because each Cancel can lead back to SingleActionCancelled,
        // which changes the list.
        _actions.Clear();
        foreach (var action in cancelled.Reverse())
            action.Cancel();
        _runnableOnceSanitizer.Clear();
    }

    public bool HasAnyFlowBlockerActionExists() => _actions.Exists(action => action.ShouldBlockFlow);

    private void Sort()
    {
        Regroup();
        _runnableOnceSanitizer.Sanitize(_actions);
    }

    /// <summary>
    /// Groups all badges and popups with news at the place of the first of them: first pairs, then single badges, then single popups.
    /// </summary>
    private void Regroup()
    {
        var news = _actions.FindAll(HasNews);
        // No action with news stands before the first one, so this index still holds after the
        // removal below.
        var position = news.Count > 0 ? _actions.IndexOf(news[0]) : 0;
        // The list is ordered, so the whole block can take the first one's priority without
        // breaking the order that later insertions rely on. Priorities 10, 20 (badge), 30, 50 (its
        // popup) become 10, 20, 20, 30.
        var priority = news.Count > 0 ? news[0].Priority : DefaultPriority;
        // Must come before BlockOf, which empties news.
        _actions.RemoveAll(news.Contains);
        var block = BlockOf(news);
        foreach (var action in block)
            action.Priority = priority;
        _actions.InsertRange(position, block);
    }

    /// <summary>
    /// Takes actions out of news until none is left. Popup A, badge B, badge A, popup C become
    /// badge A, popup A, a group with badge B, popup C.
    /// </summary>
    private static List<IAction> BlockOf(List<IAction> news)
    {
        var (pairs, badges, popups) = (new List<IAction>(), new List<IAction>(), new List<IAction>());
        while (news.Count > 0)
        {
            var (action, own) = (news[0], (IBadgeAndPopupActionHandler)news[0]);
            news.RemoveAt(0);
            var partner = news.Find(other =>
                other is IBadgeAndPopupActionHandler handler && handler.EventName == own.EventName && handler.HandlerKind != own.HandlerKind);
            if (partner == null)
            {
                (own.HandlerKind == HandlerKind.Badge ? badges : popups).Add(action);
                continue;
            }
            news.Remove(partner);
            pairs.AddRange(own.HandlerKind == HandlerKind.Badge ? [action, partner] : [partner, action]);
        }
        // Even a single badge is wrapped. The group is no badge handler itself, so later sorts
        // treat it as a plain action.
        if (badges.Count > 0)
            pairs.Add(new ParallelRunningGameAction(badges, DefaultPriority));
        return [.. pairs, .. popups];
    }

    private bool HasNews(IAction action)
    {
        if (action is not IBadgeAndPopupActionHandler handler)
            return false;
        try
        {
            return handler.HasNewVisualUpdate();
        }
        catch (Exception error)
        {
            logger.Error(
                $"Attempted to call HasNewVisualUpdate on this action {action}, handled gracefully. Message: {error}",
                "IBadgeAndPopupActionHandler");
            // The action keeps its place in the list and still gets its turn, only outside the
            // block.
            return false;
        }
    }
}

public sealed class RunnableOnceGameActionSanitizer
{
    /// <summary>
    /// True once an action with that identifier has reported success; while it is false, the next
    /// one may still try.
    /// </summary>
    private readonly Dictionary<string, bool> _runnableOnceGameActionsById = [];
    private List<IAction> _actions = [];

    public void Sanitize(List<IAction> actions)
    {
        _actions = actions;
        foreach (var once in actions.OfType<IRunnableOnce>())
        {
            _runnableOnceGameActionsById.TryAdd(once.Identifier, false);
            // Detached first, because sorting repeats and the handler would otherwise be attached
            // twice.
            once.OnActionSuccessfullyRun -= OnActionRunSuccessfully;
            if (_runnableOnceGameActionsById[once.Identifier])
                once.IsRunningPrevented = true;
            else
                once.OnActionSuccessfullyRun += OnActionRunSuccessfully;
        }
    }

    public void OnActionRunSuccessfully(string identifier)
    {
        _runnableOnceGameActionsById[identifier] = true;
        // The running action has already left the list, so this reaches those that still wait.
        foreach (var once in _actions.OfType<IRunnableOnce>().Where(once => once.Identifier == identifier))
        {
            once.IsRunningPrevented = true;
            once.OnActionSuccessfullyRun -= OnActionRunSuccessfully;
        }
    }

    public void OnActionCompleted(IAction action)
    {
        if (action is IRunnableOnce once)
            once.OnActionSuccessfullyRun -= OnActionRunSuccessfully;
    }

    public void OnActionCancelled(IAction action) => OnActionCompleted(action);
    /// <summary>
    /// Forgets the identifiers only; IsRunningPrevented stays as it was set on the actions.
    /// </summary>
    public void Clear() => _runnableOnceGameActionsById.Clear();
}
