namespace Quillfen.Nelvora.AssetManagement.Data
{
    /// <summary>Names an asset that can be loaded; its text is what logs and metrics call it.</summary>
    public interface IAsset;

    /// <summary>An entry of the game's own catalogue.</summary>
    public class AddressableAsset(string guid) : IAsset
    {
        public string AssetGUID => guid;
        public override string ToString() => guid;
    }

    public sealed class AddressableAsset<TObject>(string guid) : AddressableAsset(guid);

    /// <summary>Who loads, for the log lines of a failure.</summary>
    public readonly record struct LogOptions(string Context, bool LogEnabled, string Tag);

    /// <summary>How much had to come over the network.</summary>
    public readonly record struct DownloadStatus(long TotalBytes, long DownloadedBytes, bool IsDone);

    public readonly record struct LoadResult<T>(bool IsSuccessful, T? Result, DownloadStatus DownloadStatus, Exception? Exception)
    {
        public static LoadResult<T> Fail => default;
        public static LoadResult<T> Success(T asset, DownloadStatus status) => new(true, asset, status, null);
    }

    public readonly record struct DownloadOperationResult(bool IsSuccess, Exception? Exception);
}

namespace Quillfen.Nelvora.AssetManagement
{
    using Data;

    /// <summary>What is shipped with the game, by path.</summary>
    public sealed class ResourceAsset(string resourcesPath = "") : IAsset
    {
        public string ResourcesPath => resourcesPath;
        public override string ToString() => $"(Resources Path:{resourcesPath})";
    }
}
