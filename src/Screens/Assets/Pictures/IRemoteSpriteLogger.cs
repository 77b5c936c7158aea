namespace RemoteSprites.Scripts.Runtime;

/// <summary>Hears of each attempt to download a picture. The flow id joins the attempts of one download.</summary>
public interface IRemoteSpriteLogger
{
    void DownloadStarted(string url, string contentName, int retryCount, string flowId);

    /// <param name="url">The picture's address.</param>
    /// <param name="contentName">The file's name without its ending.</param>
    /// <param name="sizeInBytes">The number of bytes received.</param>
    /// <param name="retryCount">The number of earlier attempts.</param>
    /// <param name="startTime">The start by the device's clock.</param>
    /// <param name="startTimeInSeconds">The start by the game's own clock.</param>
    /// <param name="errorMessage">Empty after a success.</param>
    /// <param name="flowId">The id of this download.</param>
    void DownloadFinished(
        string url, string contentName, ulong sizeInBytes, int retryCount,
        DateTime startTime, float startTimeInSeconds, string errorMessage, string flowId);
}
