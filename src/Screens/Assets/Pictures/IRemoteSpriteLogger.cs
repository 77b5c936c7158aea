namespace RemoteSprites.Scripts.Runtime;

/// <summary>Hears of each attempt to download a picture. The flow id joins the attempts of one download.</summary>
public interface IRemoteSpriteLogger
{
    void DownloadStarted(string url, string contentName, int retryCount, string flowId);

    /// <param name="url">Where it lies.</param>
    /// <param name="contentName">The file's name without its ending.</param>
    /// <param name="sizeInBytes">What has come.</param>
    /// <param name="retryCount">Attempts before this one.</param>
    /// <param name="startTime">By the device's clock.</param>
    /// <param name="startTimeInSeconds">By the game's own clock.</param>
    /// <param name="errorMessage">Empty after a success.</param>
    /// <param name="flowId">The download's own.</param>
    void DownloadFinished(
        string url, string contentName, ulong sizeInBytes, int retryCount, DateTime startTime, float startTimeInSeconds, string errorMessage, string flowId);
}
