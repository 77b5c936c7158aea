namespace Quillfen.Nelvora.Login;

/// <summary>The token that names this installation, on the device and in the header of each login.</summary>
public sealed class DeviceTokenStore(ILocalData localData, DeviceSecrets secrets, AuthenticationHeaderProvider headers)
{
    private const string Key = "jx_login_device_token";

    public string? Token => headers.DeviceToken;
    public bool HasToken => !string.IsNullOrEmpty(Token);

    public async Task Load()
    {
        var stored = await localData.Get(Key, "");
        headers.DeviceToken = secrets.Unprotect(stored) is { Length: > 0 } token ? token : null;
        if (HasToken && !DeviceSecrets.IsProtected(stored))
            await Save(Token);
    }

    public Task Save(string? token)
    {
        headers.DeviceToken = token;
        return localData.Set(Key, string.IsNullOrEmpty(token) ? "" : secrets.Protect(token));
    }
}
