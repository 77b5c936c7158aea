namespace RemoteSprites.Scripts.Runtime;

/// <summary>Whether an operation has ended, and how.</summary>
public class OperationHandle
{
    private bool _success;
    private Exception? _exception;

    public bool IsDone { get; private set; }
    public bool Success => IsDone ? _success : throw new NotSupportedException("Can't access Success when handle isn't done");
    public Exception? Exception => IsDone ? _exception : throw new NotSupportedException("Can't access Exception when handle isn't done");

    /// <summary>Called at the end, not afterwards.</summary>
    public Action? OnComplete { get; set; }

    public void Complete() => End(success: true, exception: null);
    public void Fail(Exception exception) => End(success: false, exception);

    /// <summary>Completes when the operation has ended. It never throws, even if the operation has failed.</summary>
    public Task WaitForComplete() => Wait.Until(() => IsDone);

    private void End(bool success, Exception? exception)
    {
        IsDone = true;
        _success = success;
        _exception = exception;
        OnComplete?.Invoke();
    }
}

/// <summary>The same with a result.</summary>
public sealed class OperationHandle<T>
{
    private readonly OperationHandle _handle = new();

    public OperationHandle()
    {
    }

    public OperationHandle(T result) => Complete(result);

    public bool IsDone => _handle.IsDone;
    public bool Success => _handle.Success;
    public Exception? Exception => _handle.Exception;
    public T? Result { get; private set; }

    public void Complete(T result)
    {
        Result = result;
        _handle.Complete();
    }

    public void Fail(Exception exception) => _handle.Fail(exception);
    public Task WaitForComplete() => _handle.WaitForComplete();
    public OperationHandle ToRawHandle() => _handle;

    /// <summary>Ends with whatever becomes of the work.</summary>
    internal async Task CompleteWith(Task<T> work)
    {
        try
        {
            Complete(await work);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Fail(error);
        }
    }

    /// <summary>Waits for the result, or throws the failure.</summary>
    internal async Task<T> GetResult()
    {
        await WaitForComplete();
        return Success ? Result! : throw Exception!;
    }
}
