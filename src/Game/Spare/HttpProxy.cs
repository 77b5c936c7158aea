

/*
 * Sends PUT and DELETE requests for which the content of the response is ignored; a DELETE without
 * a body goes through the longer overload with null as its body.
 */
namespace Quillfen.Nelvora.Network;

public partial class HttpProxy
{
    public IHttpProxyStrategy GetCurrentHttpProxyStrategy() => strategy;

    public Task Put(Uri uri, object? requestBody, Guid requestId = default) =>
        SendRequestIgnoringResponseContent(HttpProxyConst.Put, uri, requestBody, requestId);

    public Task Delete(Uri uri, Guid requestId = default) => Delete(uri, requestBody: null, requestId);

    public Task Delete(Uri uri, object? requestBody, Guid requestId = default) =>
        SendRequestIgnoringResponseContent(HttpProxyConst.Delete, uri, requestBody, requestId);
}
