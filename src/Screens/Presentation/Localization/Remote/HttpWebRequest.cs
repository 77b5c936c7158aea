using Nelvora.Engine.Web;

namespace Nelvora.Game.Presentation.Localization;

/// <summary>The result of a simple request.</summary>
public readonly record struct NetworkResponse(bool IsSuccess, string? Response, string? ErrorMessage)
{
    public bool IsValid => IsSuccess && !string.IsNullOrEmpty(Response);
}

public interface IHttpWebRequest
{
    Task<NetworkResponse> Get(string path);
}

/// <summary>Fetches texts from one host. The backend's own calls go another way.</summary>
public sealed class HttpWebRequest(string url, int timeoutSeconds) : IHttpWebRequest
{
    public async Task<NetworkResponse> Get(string path)
    {
        var request = new WebRequest("GET", new Uri($"{url}/{path}")) { Timeout = TimeSpan.FromSeconds(timeoutSeconds) };
        var answer = await request.Send(GameHost.Current.RunToken);
        return new NetworkResponse(answer.IsSuccess, answer.Text, answer.Error);
    }
}
