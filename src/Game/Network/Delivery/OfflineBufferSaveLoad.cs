using System.Globalization;
using Nelvora.Engine.Storage;
using Quillfen.Nelvora.Login;
using RealtimeNotification.Runtime.Message;

namespace RealtimeNotification.Runtime.OfflineBuffer;

/// <summary>The unacknowledged messages on the disk, and the session in which they were numbered. Both are one player's.</summary>
public interface IOfflineBufferSaveLoad
{
    Task SaveBufferAsync(List<WebSocketRequestMessage> buffer);

    /// <summary>Keeps the id as that of the present player.</summary>
    void SaveSessionId(string id);

    /// <summary>Returns null when there is no file, and an empty list when it can't be read.</summary>
    Task<List<WebSocketRequestMessage>?> LoadBufferAsync();

    /// <summary>Empty when it is another player's.</summary>
    string? LoadSessionId();
    void ClearBuffer();
}

public sealed class OfflineBufferSaveLoad(IFileSystem fileSystem, IJsonSerializer serializer, Preferences preferences, IUserInfo user, ILogger logger)
    : IOfflineBufferSaveLoad
{
    private const string SessionIdPrefsKey = "WebSocketSessionId", SessionPlayerPrefsKey = "WebSocketSessionPlayer";
    private const string OfflineBufferRelativePath = "OfflineBuffer.json";
    private const TargetDirectory Folder = TargetDirectory.PersistentDataPath;

    public async Task SaveBufferAsync(List<WebSocketRequestMessage> buffer)
    {
        try
        {
            if (await Task.Run(() => serializer.Serialize(buffer)) is { } json)
                await fileSystem.SaveTextFileAsync(OfflineBufferRelativePath, Folder, json);
        }
        catch (Exception error)
        {
            logger.Error($"Error while trying to write web socket buffer to disk, Error: {error}", WebSocketConst.WebSocket);
        }
    }

    public async Task<List<WebSocketRequestMessage>?> LoadBufferAsync()
    {
        if (!fileSystem.FileExists(OfflineBufferRelativePath, Folder))
            return null;
        try
        {
            var json = await fileSystem.LoadTextFileAsync(OfflineBufferRelativePath, Folder) ?? "";
            var buffer = serializer.Deserialize<List<WebSocketRequestMessage>>(json) ?? throw new InvalidDataException("the file holds no messages");
            foreach (var message in buffer)
                message.MessageIndex = int.Parse(
                    (message?.MetaData ?? throw new InvalidDataException("a message has no place in the row"))[WebSocketRequestMessage.IndexKey],
                    CultureInfo.InvariantCulture);
            return buffer;
        }
        catch (Exception error)
        {
            logger.Error($"Error while trying to load offline buffer from disk\n{error}", WebSocketConst.WebSocket);
            return [];
        }
    }

    public void ClearBuffer() => fileSystem.DeleteFile(OfflineBufferRelativePath, Folder);

    public void SaveSessionId(string id)
    {
        try
        {
            preferences.Set(SessionIdPrefsKey, id);
            preferences.Set(SessionPlayerPrefsKey, user.UserId);
            preferences.Flush();
        }
        catch (Exception error)
        {
            logger.Error($"Error while trying to save session id in player prefs, Error:{error}", WebSocketConst.WebSocket);
        }
    }

    public string? LoadSessionId()
    {
        try
        {
            return preferences.Get(SessionPlayerPrefsKey, user.UserId) == user.UserId ? preferences.Get(SessionIdPrefsKey) : "";
        }
        catch (Exception error)
        {
            logger.Error($"Error while trying to load session id from player prefs, Error:{error}", WebSocketConst.WebSocket);
            return null;
        }
    }
}
