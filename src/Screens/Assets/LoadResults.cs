namespace Quillfen.Nelvora.AssetManagement.Data;

/// <summary>Names the loading code in the log lines of a failure.</summary>
public readonly record struct LogOptions(string Context, bool LogEnabled, string Tag);

/// <summary>How much had to come over the network.</summary>
public readonly record struct DownloadStatus(long TotalBytes, long DownloadedBytes, bool IsDone);

/// <summary>A lost connection is a failure without an exception.</summary>
public readonly record struct LoadResult<T>(bool IsSuccessful, T? Result, DownloadStatus DownloadStatus, Exception? Exception)
{
    public static LoadResult<T> Fail => default;
    public static LoadResult<T> Success(T asset, DownloadStatus status) => new(IsSuccessful: true, asset, status, Exception: null);
}

public readonly record struct DownloadOperationResult(bool IsSuccess, Exception? Exception);
