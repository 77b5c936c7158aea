using Core.Data.Runtime;

namespace Quillfen.Nelvora.Login;

public sealed class DeviceTokenData
{
    /// <summary>Sealed.</summary>
    public string Token = "";
}

public sealed class DeviceTokenDataModel(IDataModelDirtyObserver dataModelDirtyObserver, IFileSystem fileSystem, ILogger logger)
    : DataModel<DeviceTokenData>(dataModelDirtyObserver, fileSystem, logger, nameof(DeviceTokenDataModel));

/// <summary>
/// The token that names this installation, on the device and in the header of each login. It lies in two places:
/// the backend finds a player again whose preferences are lost.
/// </summary>
public sealed class DeviceTokenStore(ILocalData localData, DeviceTokenDataModel second, DeviceSecrets secrets, AuthenticationHeaderProvider headers)
{
    private const string Key = "jx_login_device_token";

    public string? Token => headers.DeviceToken;
    public bool HasToken => !string.IsNullOrEmpty(Token);

    public async Task Load()
    {
        var stored = await localData.Get(Key, "");
        headers.DeviceToken = Open(stored) ?? Open(second.Data.Token);
        if (HasToken && !(DeviceSecrets.IsProtected(stored) && Open(second.Data.Token) == Token))
            await Save(Token);
    }

    public Task Save(string? token)
    {
        headers.DeviceToken = token;
        second.Data.Token = string.IsNullOrEmpty(token) ? "" : secrets.Protect(token);
        second.Save();
        return localData.Set(Key, second.Data.Token);
    }

    private string? Open(string stored) => secrets.Unprotect(stored) is { Length: > 0 } token ? token : null;
}
