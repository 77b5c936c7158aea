/*
 * Shows interceptors the part of a response that their JSON path selects; a path without a match
 * is skipped.
 */
using Newtonsoft.Json.Linq;

namespace Quillfen.Nelvora.Network;

public static class InterceptionResponseUtility
{
    public static void InterceptResponse<T>(T? response, IReadOnlyList<IResponseInterceptor>? interceptors)
    {
        if (response is null || interceptors == null)
            return;
        // JSON is passed on uncopied; other objects are converted once for all interceptors.
        var token = response as JToken ?? JToken.FromObject(response);
        foreach (var interceptor in interceptors)
        {
            if (token.SelectToken(interceptor.InterceptorKey) is { } part)
                interceptor.NotifyResponse(part);
        }
    }
}
