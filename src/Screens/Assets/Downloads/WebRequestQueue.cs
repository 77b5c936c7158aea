namespace RemoteContent;

/// <summary>Limits how many downloads run at once. The others wait, sorted by priority and then by age.</summary>
public static class WebRequestQueue
{
    private const int MaxRequest = 50;

    private static readonly PerRun<State> Run = new(static () => new State());

    private sealed class State
    {
        public PriorityQueueOrdered<WebRequestQueueOperation> PriorityQueue { get; } = new();
        public List<ContentRequest> ActiveRequests { get; } = [];
        public Dictionary<string, int> UrlToPriority { get; } = [];
    }

    /// <summary>0 for those that aren't named. It counts when a request begins to wait.</summary>
    public static Dictionary<string, int> UrlToPriority => Run.Value.UrlToPriority;

    public static WebRequestQueueOperation QueueRequest(ContentRequest request)
    {
        var (state, operation) = (Run.Value, new WebRequestQueueOperation(request));
        if (state.ActiveRequests.Count < MaxRequest)
            Send(state, operation);
        else
            state.PriorityQueue.Enqueue(operation, state.UrlToPriority.GetValueOrDefault(request.Url));
        return operation;
    }

    private static void Send(State state, WebRequestQueueOperation operation)
    {
        var request = operation.Request;
        state.ActiveRequests.Add(request);
        request.Completed += ended => OnWebAsyncOpComplete(state, ended);
        operation.Complete(request);
        request.Send();
    }

    private static void OnWebAsyncOpComplete(State state, ContentRequest ended)
    {
        state.ActiveRequests.Remove(ended);
        if (state.PriorityQueue.TryDequeue(out var next))
            Send(state, next);
    }
}

/// <summary>A request from the moment it is queued.</summary>
public sealed class WebRequestQueueOperation(ContentRequest request)
{
    /// <summary>Null until the request is sent.</summary>
    public ContentRequest? Result { get; private set; }
    public bool IsDone => Result != null;

    internal ContentRequest Request => request;

    public event Action<ContentRequest>? OnComplete;

    internal void Complete(ContentRequest sent)
    {
        Result = sent;
        OnComplete?.Invoke(sent);
    }
}

/// <summary>The highest priority first; within one, in the order of coming.</summary>
public sealed class PriorityQueueOrdered<TElement>
{
    private readonly SortedDictionary<int, Queue<TElement>> _priorityQueues = new(Comparer<int>.Create(static (one, other) => other.CompareTo(one)));

    public void Enqueue(TElement element, int priority)
    {
        if (!_priorityQueues.TryGetValue(priority, out var queue))
            _priorityQueues.Add(priority, queue = new Queue<TElement>());
        queue.Enqueue(element);
    }

    public bool TryDequeue([System.Diagnostics.CodeAnalysis.MaybeNullWhen(false)] out TElement element)
    {
        foreach (var queue in _priorityQueues.Values)
        {
            if (queue.TryDequeue(out element))
                return true;
        }
        element = default;
        return false;
    }
}
