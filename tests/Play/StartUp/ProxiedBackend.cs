using Nelvora.Game.Tests.Network;

namespace Nelvora.Game.Tests.StartUp;

/// <summary>The real backend behind a proxy that answers some of the calls. It has no live connection.</summary>
internal sealed class ProxiedBackend : IDisposable
{
    private readonly TestBackend _server = new();
    private readonly FakeBackend _proxy = new();
    private readonly HttpClient _client = new();

    /// <param name="answer">Returns null for calls that the backend should answer.</param>
    public ProxiedBackend(Func<Call, (int Status, string Body)?> answer) => _proxy.Answer = call => answer(call) ?? Forward(call);

    public Uri Address => _proxy.Address;

    public void Dispose()
    {
        _proxy.Dispose();
        _client.Dispose();
        _server.Dispose();
    }

    private (int, string) Forward(Call call)
    {
        var parts = call.Line.Split(' ', 3);
        using var request = new HttpRequestMessage(new HttpMethod(parts[0]), new Uri(_server.Address, parts[1] + call.Query));
        if (parts.Length > 2)
            request.Headers.TryAddWithoutValidation("Authorization", parts[2]);
        if (call.Body.Length > 0)
            request.Content = new StringContent(call.Body, System.Text.Encoding.UTF8, "application/json");
        using var answer = _client.Send(request);
        using var reader = new StreamReader(answer.Content.ReadAsStream());
        return ((int)answer.StatusCode, reader.ReadToEnd());
    }
}
