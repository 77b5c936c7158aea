using System.Diagnostics;
using System.Globalization;
using System.Text;
using Nelvora.Engine.Web;
using Newtonsoft.Json;
using Quillfen.Nelvora.OfflineMode;

namespace Quillfen.Nelvora.Network;

/// <summary>Repeats a call as often as allowed, and informs the metrics, the clock and the error handling.</summary>
public sealed class EngineWebRequestProxyStrategy(
    HttpProxyCreationParams creationParams, ILogger logger, IMetricsReporter metrics, IHttpHeaderProvider[] headerProviders,
    IResponseHeaderHandler[] headerHandlers, IEngineWebRequestExceptionHandler exceptionHandler, Lazy<IInternetConnection> internet,
    IOfflineService offline) : IHttpProxyStrategy
{
    public async Task<T?> SendRequest<T>(string method, Uri uri, object? requestBody, Guid requestId)
    {
        requestId = IdFor(method, requestId);
        var result = await Call(method, uri, requestBody, requestId);
        if (!result.IsSuccess)
            exceptionHandler.HandleException(new EngineWebRequestException(result), uri, requestId);
        if (result.Body.Length == 0)
            return default;
        if (typeof(T) == typeof(string))
            return (T)(object)result.Text;
        return await Task.Run(() => JsonConvert.DeserializeObject<T>(result.Text, creationParams.JsonSerializerSettings));
    }

    public async Task SendRequestIgnoringResponseContent(string method, Uri uri, object? requestBody, Guid requestId)
    {
        requestId = IdFor(method, requestId);
        var result = await Call(method, uri, requestBody, requestId);
        if (result.IsSuccess || (offline.IsEnable && !internet.Value.IsConnected))
            return;
        exceptionHandler.HandleException(new EngineWebRequestException(result), uri, requestId);
    }

    /// <summary>All attempts of a call share an id. Calls that change nothing need none.</summary>
    private static Guid IdFor(string method, Guid given) => method != HttpProxyConst.Get && given == Guid.Empty ? Guid.NewGuid() : given;

    private async Task<WebResult> Call(string method, Uri uri, object? body, Guid requestId)
    {
        var watch = Stopwatch.StartNew();
        var result = await Attempt(method, uri, body, requestId);
        for (var left = creationParams.RetryAttempts; left > 1 && !result.IsSuccess; left--)
            result = await Attempt(method, uri, body, requestId);
        SendMetrics(uri, result, watch.ElapsedMilliseconds);
        foreach (var handler in headerHandlers)
        {
            try
            {
                handler.ProcessHeaders(result.Headers);
            }
            catch (Exception error)
            {
                logger.Exception(error);
            }
        }
        return result;
    }

    private async Task<WebResult> Attempt(string method, Uri uri, object? body, Guid requestId)
    {
        var seconds = Math.Truncate(creationParams.Timeout);
        var request = new WebRequest(method, uri)
        {
            Timeout = seconds > 0 ? TimeSpan.FromSeconds(seconds) : null,
            Body = body == null ? null : await Task.Run(() => Encode(body)),
        };
        if (method != HttpProxyConst.Delete)
            request.Headers["Content-Type"] = "application/json; charset=utf-8";
        foreach (var provider in headerProviders)
        {
            foreach (var (name, value) in provider.GetHeadersForUri(uri) ?? [])
            {
                if (value != null)
                    request.Headers[name] = value;
            }
        }
        if (requestId != Guid.Empty)
            request.Headers["X-Request-Id"] = requestId.ToString();
        return await request.Send(GameHost.Current.RunToken);
    }

    private byte[] Encode(object body) => Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(body, creationParams.JsonSerializerSettings));

    private void SendMetrics(Uri uri, WebResult result, long milliseconds)
    {
        MetricDimension[] dimensions =
        [
            new("status-code", result.Status.ToString(CultureInfo.InvariantCulture)), new("host", uri.Host), new("path", uri.LocalPath),
            new("status", result.IsSuccess ? "OK" : "Error"),
        ];
        var length = result.Headers.GetValueOrDefault("Content-Length");
        _ = float.TryParse(length, NumberStyles.Any, CultureInfo.InvariantCulture, out var size);
        metrics.Send("client_http_request_time", milliseconds, dimensions);
        metrics.Send("client_http_request_response_size", size, dimensions);
    }
}
