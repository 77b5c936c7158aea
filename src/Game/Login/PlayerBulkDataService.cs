using System.Globalization;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.Network;

namespace Quillfen.Nelvora.BulkProgress;

/// <summary>The backend's data about a player's old document.</summary>
public sealed record ProgressInfo(long Progress, bool ForceFetch);

/// <summary>Texts of models by their names.</summary>
public sealed record ProgressData(long Progress, Dictionary<string, string>? Data);

public sealed record ProgressResult(bool IsSuccess, Dictionary<string, string>? Data);

/// <summary>Reads the player's old document, which is never written or deleted any more.</summary>
public sealed class PlayerBulkDataService(IUserInfo user, HttpProxyFactory http, IBackendConfiguration backend)
{
    private const int NotFound = 404;
    private readonly HttpProxy _http = http.Create();
    private readonly string _host = backend.ApiGatewayHostName;

    /// <summary>Returns null when the backend can't be reached.</summary>
    public async Task<ProgressInfo?> GetProgressInfo()
    {
        try
        {
            return await _http.Get<ProgressInfo>(Address("progress/info"));
        }
        catch (BackendCommunicationException)
        {
            return null;
        }
    }

    /// <summary>A player without a document is a success without data.</summary>
    public async Task<ProgressResult> GetProgress()
    {
        try
        {
            return new ProgressResult(IsSuccess: true, (await _http.Get<ProgressData>(Address("progress")))?.Data);
        }
        catch (BackendCommunicationException error)
        {
            return new ProgressResult(error.StatusCode == NotFound, Data: null);
        }
    }

    /// <summary>Sends nothing, since the backend takes no documents any more. It counts as done, so that no caller tries again.</summary>
    public Task<bool> UploadProgress(long progress, Dictionary<string, string> data)
    {
        data["progress"] = progress.ToString(CultureInfo.InvariantCulture);
        return Task.FromResult(true);
    }

    public Task<bool> DeleteProgress() => Task.FromResult(false);

    private Uri Address(string suffix) =>
        new UriBuilder(_host) { Path = $"/api/v1/users/{Uri.EscapeDataString(user.UserId)}/state/{suffix}" }.Uri;
}
