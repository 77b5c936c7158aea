/*
 * Takes the server's time, in whole seconds, from either form of response headers and hands it to
 * the current TimeProvider on the main thread. Answers without the header change nothing and
 * aren't logged.
 */
using System.Globalization;
using System.Net.Http.Headers;
using Quillfen.Nelvora.Network;

namespace Quillfen.Nelvora.Foundation;

/// <summary>Sets the server's clock by its answers.</summary>
public sealed class TimeHeaderHandler(ILogger logger, IMainThreadDispatcher mainThreadDispatcher) : IResponseHeaderHandler
{
    private const string Header = "x-server-time";

    public void ProcessHeaders(HttpResponseHeaders headers)
    {
        // If the header is repeated, only its first value counts.
        if (headers.TryGetValues(Header, out var values))
            Process(values.FirstOrDefault() ?? "");
    }

    public void ProcessHeaders(IReadOnlyDictionary<string, string> headers)
    {
        if (headers.TryGetValue(Header, out var value))
            Process(value);
    }

    private void Process(string value)
    {
        // A fraction such as 12.5 fails here too: it is logged and the clock stays as it was.
        if (long.TryParse(value, NumberStyles.Integer, CultureInfo.InvariantCulture, out var seconds))
            mainThreadDispatcher.Dispatch(() => Core.TimeProvider.Current.OnServerTimeUpdated(seconds));
        else
            logger.Error($"x-server-time header was present in the response, but it was in an incorrect format. Value received: {value}");
    }
}
