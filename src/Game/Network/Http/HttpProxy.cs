namespace Quillfen.Nelvora.Network;

/// <summary>How a call is made.</summary>
public interface IHttpProxyStrategy
{
    Task<T?> SendRequest<T>(string method, Uri uri, object? requestBody, Guid requestId);
    Task SendRequestIgnoringResponseContent(string method, Uri uri, object? requestBody, Guid requestId);
}

/// <summary>
/// A feature's own line to the backend. A call that fails throws a <see cref="BackendCommunicationException"/>.
/// An empty request id stands for a new one.
/// </summary>
public sealed partial class HttpProxy(IHttpProxyStrategy strategy)
{
    public Task<T?> Get<T>(Uri uri, object? requestBody = null) => SendRequest<T>(HttpProxyConst.Get, uri, requestBody, Guid.Empty);
    public Task<T?> Post<T>(Uri uri, object? requestBody, Guid requestId = default) =>
        SendRequest<T>(HttpProxyConst.Post, uri, requestBody, requestId);
    public Task<T?> Put<T>(Uri uri, object? requestBody, Guid requestId = default) => SendRequest<T>(HttpProxyConst.Put, uri, requestBody, requestId);

    public Task Post(Uri uri, object? requestBody, Guid requestId = default) =>
        SendRequestIgnoringResponseContent(HttpProxyConst.Post, uri, requestBody, requestId);

    public Task<T?> SendRequest<T>(string method, Uri uri, object? requestBody, Guid requestId) =>
        strategy.SendRequest<T>(method, uri, requestBody, requestId);

    public Task SendRequestIgnoringResponseContent(string method, Uri uri, object? requestBody, Guid requestId) =>
        strategy.SendRequestIgnoringResponseContent(method, uri, requestBody, requestId);
}
